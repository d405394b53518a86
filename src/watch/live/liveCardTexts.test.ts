/*
 * Checks the texts of a card in two languages, by building a matchup from plain names and
 * comparing the joined summary.
 */
import { expect, it } from "vitest";
import { loadTexts } from "@/i18n/texts";
import { setLanguage, translation } from "@/i18n/translation";
import type { LivePlayer } from "@/social/watching/liveMatch";
import { liveCardTexts } from "./liveCardTexts";
import { liveMatchup } from "./liveMatches";

/**
 * The position in the list becomes the seat, so the first name is also the first side.
 */
const players = (...names: string[]): LivePlayer[] => names.map((name, seat) => ({ name, seat }));
/**
 * Epoch seconds, unlike the milliseconds that `liveCardTexts` takes as the current time.
 */
const startedAt = 1_000_000;
/**
 * Removes the invisible Unicode marks that isolate the direction of a name, so that the expected
 * texts can be written plainly.
 */
const plain = (text: string) => text.replace(/[\u2068\u2069]/g, "");

// 90 minutes round down to 1 hour, and zero spectators leave no trace in the summary.
it.each([
  ["en", ["Sara", "Omid"], 90, 12_400, "Sara vs Omid · 1 hour in · 12.4K watching"],
  ["en", ["Sara", "Omid", "Ali"], 1, 1, "Sara and 2 other players · 1 minute in · 1 watching"],
  ["en", ["Sara"], 0, 0, "Sara · Just started"],
  ["fa", ["سارا", "امید"], 59, 3, "سارا مقابل امید؛ ۵۹ دقیقه؛ ۳ تماشاگر"],
] as const)("describes in %s the players, the duration and the spectators", async (...row) => {
  const [language, names, minutes, spectators, text] = row;
  setLanguage(language);
  // The texts must be loaded before `translation.get()` is used below.
  await loadTexts("live");
  const now = (startedAt + minutes * 60) * 1000;
  const matchup = liveMatchup(players(...names))!;
  const { summary } = liveCardTexts({ startedAt, spectators }, matchup, now, translation.get());
  expect(plain(summary)).toBe(text);
});

it("omits an unknown start", () => {
  const matchup = liveMatchup(players("Sara", "Omid"))!;
  const match = { startedAt: null, spectators: 0 };
  expect(liveCardTexts(match, matchup, 0, translation.get()).elapsed).toBeUndefined();
});
