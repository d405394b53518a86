import type { SeatMark } from "@/runtime/contract";
import { GAME_COLORS } from "@/runtime/tokens";

/** Digit colours, by seat. */
export const SEAT_INKS = [
  { color: "#f0b64a", dark: "#8a6b25" },
  { color: "#9d8cff", dark: "#494099" },
] as const;

export const WRONG_INK = "#e0705e";

/** Styles for givens, the players' digits, wrong digits, and digits that aren't checked yet. */
export const DIGIT_INKS = {
  given: { color: "#c8d0e4", weight: 400 },
  seat0: { color: SEAT_INKS[0].color, weight: 700 },
  seat1: { color: SEAT_INKS[1].color, weight: 700 },
  wrong: { color: WRONG_INK, weight: 700 },
  pending: { color: GAME_COLORS.textLo, weight: 400 },
  note: { color: "#a7b1c8", weight: 700 },
} as const;

export type DigitInk = keyof typeof DIGIT_INKS;

/** The symbol beside a player's picture. */
export const PEN: SeatMark = {
  kind: "vector",
  viewBox: "0 0 64 64",
  paths: [
    "M45 5a6 6 0 0 1 8.5 0l5.5 5.5a6 6 0 0 1 0 8.5l-5 5-14-14Z",
    "M36.5 13.5l14 14-27 27-14-14Z",
    "M6.5 44l13.5 13.5-14.5 3.5a2 2 0 0 1-2.5-2.5Z",
  ],
};
