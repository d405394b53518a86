import { openRandomStream } from "@/runtime/random";
import type { Color } from "./board";
import rules, { type MorrisState } from "./rules";

/**
 * A test position with men on these points and none in hand. White is player 1 and moves next by
 * default.
 */
export function position(
  white: readonly number[],
  black: readonly number[],
  changes: Partial<MorrisState> = {},
): MorrisState {
  const { random } = openRandomStream({ algorithm: "xoshiro128**", words: [1, 2, 3, 4] });
  const fresh = rules.initialState([1, 2], {}, random);
  const manOn = (point: number): Color | null =>
    white.includes(point) ? "w" : black.includes(point) ? "b" : null;
  const board = fresh.board.map((_, point) => manOn(point));
  const state = { ...fresh, whiteSeat: 0, turn: 1, phase: "moving", hands: { w: 0, b: 0 }, board };
  const read = rules.readState({ ...state, ...changes });
  if (!read) throw new Error("The rules refuse this position");
  return read;
}
