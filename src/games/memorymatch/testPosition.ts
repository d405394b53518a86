import { openRandomStream } from "@/runtime/random";
import type { MemoryMatchState } from "./board";
import rules from "./rules";

export const { random } = openRandomStream({ algorithm: "xoshiro128**", words: [1, 2, 3, 4] });

/** A test state: player 1 begins, and each card's match is two rows below it. */
export function deal(changes: Partial<MemoryMatchState> = {}): MemoryMatchState {
  const fresh = rules.initialState([1, 2], {}, random);
  const deck = [0, 1, 2, 3, 4, 5, 6, 7, 0, 1, 2, 3, 4, 5, 6, 7];
  return rules.readState({ ...fresh, turn: 1, openingSeat: 0, deck, ...changes })!;
}

/** Turns these cards for whichever player is on turn. */
export function flip(state: MemoryMatchState, ...cards: number[]): MemoryMatchState {
  return cards.reduce((before, index) => {
    const player = before.turn ?? 1;
    rules.validateMove(before, player, { type: "flip", index });
    return rules.applyMove(before, player, { type: "flip", index }, random);
  }, state);
}
