/*
 * Tests the solo game through its session: moves are dispatched, then the state, score and
 * snapshot are read. A fixed chance function makes every die show the same face, so totals are
 * predictable. The cases cover a run of whole cards, ignored moves, resuming from a snapshot and
 * snapshots that must be refused.
 */
import { expect, it } from "vitest";
import type { SoloSession } from "@/runtime/solo/soloGame";
import { type Category, SCORE_CATEGORIES } from "./card";
import { type DiceScoreRun, DiceScoreSession, restartDiceScore } from "./session";
import type { DiceScoreState } from "./state";

const stateOf = (session: SoloSession) => session.state() as DiceScoreState;
const ROLL = { type: "roll", keepMask: 0 };
const score = (category: Category) => ({ type: "score", category });

/** Fills a whole card with dice that always show the same face. */
function playCard(session: SoloSession) {
  // Recorded last, because a further five of a kind would force the category.
  const last = ["fiveKind"] as const;
  for (const category of [...SCORE_CATEGORIES.filter((c) => c !== "fiveKind"), ...last]) {
    session.dispatch(ROLL);
    session.dispatch(score(category));
  }
}

it("plays a card to its end, and keeps the best and the latest total", () => {
  let face = 1;
  // Aims at the middle of the range for a face: 6 gives 5.5 / 6, which the session turns into 1 +
  // floor(5.5) = 6.
  const chance = () => (face - 0.5) / 6;
  let session = DiceScoreSession(undefined, chance)!;
  const totals: number[] = [];
  // More cards than the ten totals that are kept, so the oldest ones have to drop out.
  for (let card = 0; card < 15; card++) {
    // Cards 3 and 14 are all sixes and equal. By card 14 the earlier total has left the recent
    // list, so only the stored best can show that it isn't beaten.
    face = card === 3 || card === 14 ? 6 : 1 + (card % 2);
    playCard(session);
    expect(stateOf(session)).toMatchObject({ phase: "finished", winner: 1, turn: null });
    // Equalling the best total isn't enough, however long ago it was.
    const isBest = session.score() > Math.max(0, ...totals);
    // The flag has to survive a snapshot as well.
    for (const shown of [session, DiceScoreSession(session.snapshot())!]) {
      expect(stateOf(shown).soloIsBest).toBe(isBest);
    }
    totals.push(session.score());
    // A roll on a finished card is ignored, so the dice stay empty.
    session.dispatch(ROLL);
    expect(stateOf(session).dice).toEqual([]);
    session = restartDiceScore(session.snapshot(), chance)!;
  }
  expect(stateOf(session)).toMatchObject({ moveSeq: 0, scores: { 1: 0 }, phase: "roll" });
  expect(stateOf(session).soloBest).toBe(totals[3]);
  expect(stateOf(session).soloRecent).toEqual(totals.slice(-10));
});

it("ignores illegal moves, and requires an additional five of a kind to be recorded", () => {
  // A chance of 0.5 gives 1 + floor(3) = 4, so each roll is five fours.
  const session = DiceScoreSession(undefined, () => 0.5)!;
  session.dispatch(score("ones"));
  session.dispatch({ type: "roll", keepMask: 3 });
  // Neither move counts: nothing has been rolled to score, and no dice can be held before the
  // first roll.
  expect(stateOf(session).moveSeq).toBe(0);
  session.dispatch(ROLL);
  session.dispatch(score("fiveKind"));
  session.dispatch(ROLL);
  session.dispatch(ROLL);
  session.dispatch(score("chance"));
  // The second roll and the chance entry were ignored, because the joker has to go to fours. The
  // three actions are roll, record and roll.
  expect(stateOf(session)).toMatchObject({ forcedScore: true, rolls: 1, moveSeq: 3 });
  session.dispatch(score("fours"));
  expect(session.score()).toBe(50 + 20 + 100);
});

it("resumes within a turn without the roll before it", () => {
  const session = DiceScoreSession(undefined, () => 0.2)!;
  session.dispatch(ROLL);
  const resumed = DiceScoreSession(session.snapshot())!;
  // lastRoll lives in the session and isn't part of the snapshot, while the dice and the roll
  // count are.
  expect(stateOf(resumed)).toMatchObject({ dice: [2, 2, 2, 2, 2], rolls: 1, lastRoll: null });
});

const TURN = { dice: [1, 1, 1, 1, 1], category: "ones" };
it.each<[string, object]>([
  ["a box filled twice", { turns: [TURN, TURN], actions: 4 }],
  ["fewer actions than turns need", { turns: [TURN], actions: 1 }],
  ["a best that no card reaches", { best: 1576 }],
  ["a total that no card can have", { recent: [4] }],
  ["dice that were not rolled", { dice: [1, 1, 1, 1, 1] }],
])("refuses a run with %s", (_name, damage) => {
  // A new run has no turns, rolls or actions, so dice added on their own contradict its roll
  // count.
  const fresh = DiceScoreSession()!.snapshot() as DiceScoreRun;
  expect(DiceScoreSession({ ...fresh, ...damage })).toBeNull();
});
