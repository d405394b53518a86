/*
 * Plays solo sessions through `dispatch` and checks what `state()`, `snapshot()` and restoring
 * report. The scripted helper finds a solution for whatever hand was dealt, so the tests don't
 * depend on particular numbers. The later tests take a snapshot, change it and feed it back to
 * `Math24Session`, which must either continue from it or return null.
 */
import { expect, it } from "vitest";
import { seededRandom } from "@/runtime/bots/budget";
import type { SoloSession } from "@/runtime/solo/soloGame";
import { firstSolution } from "./arithmetic";
import type { Math24Run } from "./run";
import { Math24Session, type Math24SoloState, restartMath24 } from "./session";

const stateOf = (session: SoloSession) => session.state() as Math24SoloState;
const runOf = (session: SoloSession) => session.snapshot() as Math24Run;

/** Plays a script: `+` solves a puzzle, `.` skips it. Each continues with the next puzzle. */
function play(session: SoloSession, puzzles: string): void {
  // Both intents carry the same round number, because the session moves to the next round only
  // when it handles `next`.
  for (const kind of puzzles) {
    const { round, numbers } = stateOf(session);
    const program = firstSolution(numbers);
    session.dispatch(kind === "+" ? { type: "answer", round, program } : { type: "pass", round });
    session.dispatch({ type: "next", round });
  }
}

it("counts solved puzzles, and keeps the number in a new game", () => {
  const session = Math24Session()!;
  play(session, "++.+");
  // The streak runs 1, 2, 0, 1, so the best is 2. Four puzzles take two actions each, which gives
  // `moveSeq` 8 and leaves round 5 open.
  expect(stateOf(session)).toMatchObject({
    round: 5,
    moveSeq: 8,
    scores: { 1: 3 },
    submitted: { 1: false },
    soloRecords: { unassisted: 3, assisted: 1, streak: 1, bestStreak: 2 },
  });
  const next = restartMath24(session.snapshot())!;
  expect(stateOf(next)).toMatchObject({
    round: 1,
    moveSeq: 0,
    rounds: [],
    scores: { 1: 0 },
    soloRecords: { unassisted: 3, assisted: 1, streak: 0, bestStreak: 2 },
  });
});

it("keeps the last twenty puzzles, and can be restored at any moment", () => {
  const session = Math24Session(undefined, seededRandom(7))!;
  play(session, ".+".repeat(10));
  session.dispatch({ type: "pass", round: 21 });
  // Twenty scripted puzzles and the skip in round 21 make 21 records, so round 1 has dropped out
  // and rounds 2 to 21 remain.
  expect(stateOf(session).rounds.map(({ round }) => round)).toEqual(
    Array.from({ length: 20 }, (_, index) => index + 2),
  );
  const saved = runOf(session);
  expect(Math24Session(JSON.parse(JSON.stringify(saved)))!.state()).toEqual(session.state());
  // A snapshot without `records` must still load. Every solved puzzle here follows a skip and the
  // last action is a skip, hence a best streak of 1 and a current one of 0.
  const { records: _, ...older } = saved;
  expect(runOf(Math24Session(older)!).records).toMatchObject({ streak: 0, bestStreak: 1 });
});

it("accepts only a correct answer, a skip or a possible draft", () => {
  const session = Math24Session({ ...runOf(Math24Session()!), numbers: [4, 4, 4, 4] })!;
  const fresh = session.snapshot();
  for (const intent of [
    { type: "answer", program: 0 },
    { type: "next" },
    { type: "draft", steps: [{ a: 0, b: 0, op: "+" }] },
    { type: "pass", round: 2 },
  ]) {
    // The spread comes last, so an intent with its own `round` replaces the 1. That is how the
    // last case sends a wrong round.
    session.dispatch({ round: 1, ...intent });
    expect(session.snapshot()).toEqual(fresh);
  }
  const steps = [{ a: 2, b: 0, op: "-" }];
  session.dispatch({ type: "draft", round: 1, steps });
  // The first step leaves 4 - 4 = 0 on card 2, so the added step would divide by zero. The whole
  // draft is refused and the earlier one stays.
  session.dispatch({ type: "draft", round: 1, steps: [...steps, { a: 1, b: 2, op: "/" }] });
  expect(stateOf(session).soloSteps).toEqual(steps);
  session.dispatch({ type: "pass", round: 1 });
  session.dispatch({ type: "draft", round: 1, steps: [] });
  // The empty draft came after the skip and changed nothing. `seq` is 1 because drafts don't count
  // as actions.
  expect(runOf(session)).toMatchObject({ submitted: true, steps, seq: 1 });
});

it.each<[string, (run: Math24Run) => object]>([
  ["a hand that is never dealt", () => ({ numbers: [1, 1, 1, 1] })],
  ["more actions than puzzles", ({ seq }) => ({ seq: seq + 1 })],
  ["a gap in its puzzles", ({ rounds }) => ({ rounds: rounds.toReversed() })],
  ["a puzzle too many", ({ rounds }) => ({ rounds: [...rounds, rounds[0]] })],
  ["more solved puzzles than finished ones", () => ({ solved: 3 })],
  ["a streak longer than the best one", ({ records }) => ({ records: { ...records, streak: 9 } })],
  [
    "an answer that is wrong",
    ({ rounds }) => ({ rounds: [{ ...rounds[0], solution: 0 }, rounds[1]] }),
  ],
])("refuses a run with %s", (_name, damage) => {
  const session = Math24Session(undefined, seededRandom(3))!;
  play(session, "+.");
  const run = runOf(session);
  // The undamaged run must load first. Otherwise the null below could have a cause other than the
  // damage.
  expect(Math24Session(run)).not.toBeNull();
  expect(Math24Session({ ...run, ...damage(run) })).toBeNull();
});
