/*
 * Plays solo runs from a fixed deck or a random one and checks state, score and saving. `begun`
 * builds a save, and `play` restores it and flips cards, so a case can start in the middle of a
 * run. The refused saves show which combinations of `flips`, `matched` and `open` cannot occur.
 */
import { expect, it } from "vitest";
import type { MemoryMatchState } from "./board";
import { createMemorySoloSession, type MemorySoloSnapshot } from "./session";

/** Each card's match is two rows below it. */
const DECK = [0, 1, 2, 3, 4, 5, 6, 7, 0, 1, 2, 3, 4, 5, 6, 7];
const begun = (changes: object = {}) => ({
  deck: DECK,
  matched: [],
  open: [],
  flips: 0,
  ...changes,
});

function play(saved: object, ...cards: number[]) {
  const session = createMemorySoloSession(saved)!;
  for (const index of cards) session.dispatch({ type: "flip", index });
  return { session, state: session.state() as MemoryMatchState };
}

it("takes sixteen flips with a perfect memory, and can be saved at any moment", () => {
  let session = createMemorySoloSession()!;
  // The faces are read from the snapshot, because `state()` returns an empty deck.
  const { deck } = session.snapshot() as MemorySoloSnapshot;
  for (let face = 0; face < 8; face++) {
    for (const index of [deck.indexOf(face), deck.lastIndexOf(face)]) {
      expect(session.completed!()).toBe(false);
      session.dispatch({ type: "flip", index });
      // Continues from a JSON copy after each flip, so half-finished turns are restored too.
      session = createMemorySoloSession(JSON.parse(JSON.stringify(session.snapshot())))!;
    }
  }
  expect([session.completed!(), session.score()]).toEqual([true, 16]);
  const end = { phase: "finished", turn: null, winner: 1, endReason: "complete", scores: { 1: 8 } };
  expect(session.state()).toMatchObject(end);
});

it("the next flip closes a missed pair, and can use one of its cards", () => {
  const missed = play(begun(), 0, 1);
  expect(missed.state).toMatchObject({
    open: [0, 1],
    first: null,
    turn: 1,
    moveSeq: 2,
    moveNumber: 1,
    lastMove: { index: 1, pair: [0, 1], matched: false },
  });
  expect(missed.state.cards.filter((face) => face !== null)).toEqual([0, 1]);
  expect(play(begun(), 0, 1, 1).state).toMatchObject({ open: [1], first: 1, moveSeq: 3 });
});

it("ignores cards that cannot be turned", () => {
  // Only the first 3 counts, raising `flips` from 2 to 3: the second is already open, 0 is matched
  // and the rest are not card indices.
  const { session, state } = play(begun({ matched: [0, 8], flips: 2 }), 3, 3, 0, 16, -1, 1.5);
  expect([session.score(), state.first]).toEqual([3, 3]);
});

// With [0, 8] matched, 0 open and 3 flips the counts fit, so the overlap alone causes the refusal.
it.each([
  ["an open card that nobody turned", { open: [3] }],
  ["an odd number of flips and nothing open", { flips: 3 }],
  ["more pairs than flips", { matched: [0, 8, 1, 9], flips: 2 }],
  ["two matched cards that differ", { matched: [0, 1], flips: 2 }],
  ["an open pair that matches", { open: [0, 8], flips: 2 }],
  ["a matched card that is open", { matched: [0, 8], open: [0], flips: 3 }],
  ["a face on four cards", { deck: DECK.map((face) => face % 4) }],
])("refuses a save with %s", (_name, changes) => {
  expect(createMemorySoloSession(begun(changes))).toBeNull();
});
