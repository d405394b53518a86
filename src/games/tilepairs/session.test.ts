/*
 * Plays solo sessions through their public methods and checks the resulting states and saves. The
 * helpers open a session with a fixed deal, let time pass and take free pairs until the board is
 * empty. The tests cover records, what counts as help, odd time steps and damaged saves.
 */
import { expect, it } from "vitest";
import type { SoloSession } from "@/runtime/solo/soloGame";
import { freePairs } from "./board";
import { createTilePairsSession, restartTilePairsSession, type TilePairsSave } from "./session";
import type { TilePairsState } from "./state";

const stateOf = (session: SoloSession) => session.state() as TilePairsState;
const saveOf = (session: SoloSession) => session.snapshot() as TilePairsSave;
/**
 * A constant chance deals the same board each time, so one session's board can be compared with
 * another's.
 */
const open = (save?: unknown) => createTilePairsSession(save, () => 0)!;
const hint = (alternate = false) => ({ type: "hint", alternate });

function takeOne(session: SoloSession): void {
  const { privateBoard } = stateOf(session);
  // The positions are sent in descending order, so each pair taken also shows that the session
  // sorts them.
  session.dispatch({ type: "pair", pair: freePairs(privateBoard)[0]!.toReversed() });
}

function clear(session: SoloSession, seconds: number): void {
  // Time passes in steps of 0.1 seconds because the session ignores longer ones. No time passes
  // while the pairs are taken.
  for (let left = seconds; left > 0; left--)
    for (let step = 0; step < 10; step++) session.advance!(0.1);
  while (!session.completed!()) takeOne(session);
}

it("keeps separate best times with and without help", () => {
  let session = open();
  clear(session, 5);
  // Comes after the last pair, so it must not add to the 5 seconds.
  session.advance!(0.1);
  expect(stateOf(session)).toMatchObject({ phase: "finished", winner: 1, endReason: "cleared" });
  expect(saveOf(session).bestMs).toBeCloseTo(5000);

  session = restartTilePairsSession(saveOf(session))!;
  expect(stateOf(session).solo).toMatchObject({ undo: 0, elapsedMs: 0, assistedBestMs: null });
  session.dispatch(hint());
  clear(session, 3);
  session = restartTilePairsSession(saveOf(session))!;
  // 9 seconds without help is slower than the record of 5, so both records stay.
  clear(session, 9);
  const { bestMs, assistedBestMs } = saveOf(session);
  expect([bestMs, assistedBestMs].map((ms) => Math.round(ms!))).toEqual([5000, 3000]);
});

it("new hints and undone pairs count as help", () => {
  const session = open();
  // With no pair to put back, undo does nothing and doesn't count as help.
  session.dispatch({ type: "undo" });
  expect(stateOf(session).solo!.assisted).toBe(false);
  const dealt = stateOf(session).privateBoard;
  takeOne(session);
  session.dispatch({ type: "undo" });
  // The pair and the undo count as one action each, so moveSeq is 2 although the board is back to
  // the deal.
  expect(stateOf(session)).toMatchObject({ moveSeq: 2, privateBoard: dealt, lastMove: null });
  expect(stateOf(session).solo).toMatchObject({ assisted: true, undo: 0 });

  const other = open();
  other.dispatch(hint());
  expect(stateOf(other)).toMatchObject({ myHint: freePairs(dealt)[0], moveSeq: 1 });
  // Asking again gives the same hint, which isn't counted.
  other.dispatch(hint());
  expect(stateOf(other).moveSeq).toBe(1);
  takeOne(other);
  other.dispatch({ type: "undo" });
  expect(stateOf(other).myHint).toBeNull();
});

it("ignores impossible times", () => {
  const session = open();
  for (const seconds of [0.2, 0, -1, Number.NaN]) session.advance!(seconds);
  expect(saveOf(session).elapsedMs).toBe(0);
});

it.each<[string, (save: TilePairsSave) => object]>([
  [
    "a pair that wasn't free when it was taken",
    ({ removed }) => ({ removed: removed.toReversed() }),
  ],
  ["a hint in a run without help", () => ({ hint: [0, 5] })],
  ["fewer actions than pairs", () => ({ actions: 1 })],
  ["a gap in the dealt board", ({ initial }) => ({ initial: initial.map(() => null) })],
  ["an infinite time", () => ({ elapsedMs: Number.POSITIVE_INFINITY })],
])("refuses a save with %s", (_name, damage) => {
  const session = open();
  clear(session, 1);
  const save = saveOf(session);
  // The undamaged save must open, which shows that the damage alone causes the null below.
  expect(saveOf(open(save))).toEqual(save);
  expect(open({ ...save, ...damage(save) })).toBeNull();
});
