import type { TableLocale } from "../../contract";

/** Notices about missed turns. A game's own texts with these keys, under `ui`, override them. */
export const MISSED_TURN_TEXTS: Record<TableLocale, Readonly<Record<string, string>>> = {
  fa: {
    turnPlayed: "وقت {{name}} تمام شد؛ میز به جایش بازی کرد.",
    turnPlayedYou: "وقتت تمام شد؛ میز به جایت بازی کرد.",
    lastChance: "وقت {{name}} باز تمام شد؛ یک نوبت دیگر از دست بدهد می‌بازد.",
    lastChanceYou: "وقتت باز تمام شد؛ یک نوبت دیگر از دست بدهی می‌بازی!",
  },
  en: {
    turnPlayed: "{{name}} ran out of time, so the table played for them.",
    turnPlayedYou: "You ran out of time, so the table played for you.",
    lastChance: "{{name}} ran out of time again. One more missed turn loses the game.",
    lastChanceYou: "You ran out of time again. One more missed turn and you lose!",
  },
};
