import { openRandomStream } from "@/runtime/random";
import { CHECKERS, diceToPlay, POINTS, type Seat, seatPoint } from "./board";
import rules from "./rules";
import type { BackgammonState, DicePair } from "./state";

/** Checkers per point in the side's own numbering; the rest of the 15 are borne off. */
export type Side = Readonly<Record<number, number>> & { bar?: number };

export const chance = (seed = 1) =>
  openRandomStream({ algorithm: "xoshiro128**", words: [seed, 2, 3, 4] }).random;

/** `sides` are players 1 and 2. Player 1 is on turn, and has yet to roll when `dice` is null. */
export function position(
  sides: readonly [Side, Side],
  dice: DicePair | null,
  changes: Partial<BackgammonState> = {},
): BackgammonState {
  const points: BackgammonState["points"] = Array.from({ length: POINTS }, () => ({
    owner: null,
    count: 0,
  }));
  const [bar, borneOff]: Record<string, number>[] = [{}, {}];
  for (const [seat, { bar: barred = 0, ...own }] of sides.entries()) {
    const player = seat + 1;
    for (const [point, count] of Object.entries(own)) {
      points[seatPoint(seat as Seat, Number(point)) - 1] = { owner: player, count };
    }
    bar![player] = barred;
    borneOff![player] = CHECKERS - barred - Object.values(own).reduce((sum, n) => sum + n, 0);
  }
  const state = {
    ...rules.initialState([1, 2], {}, chance()),
    points,
    bar,
    borneOff,
    turn: 1,
    dice,
    remainingDice: dice ? diceToPlay(dice) : [],
    phase: dice ? "move" : "roll",
    ...changes,
  };
  const read = rules.readState(state);
  if (!read) throw new Error(`No such position: ${JSON.stringify(state)}`);
  return read;
}
