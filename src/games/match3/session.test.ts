/*
 * Checks solo runs on prepared boards: which goals a swap newly reaches, what a restart keeps, and
 * which saves are refused. The scripted dice decide whether a cascade goes on after its first
 * step, so points and goals are known in advance.
 */
import { expect, it } from "vitest";
import { openRandomStream, type RulesRandom } from "@/runtime/random";
import type { SoloSession } from "@/runtime/solo/soloGame";
import { createMatch3Session, type Match3SoloSnapshot, restartMatch3Session } from "./session";
import type { Match3State } from "./state";
import { boardOf } from "./testPosition";

const { random } = openRandomStream({ algorithm: "xoshiro128**", words: [1, 2, 3, 4] });
/** `allAlike` makes new gems match at once, `noneAlike` never. */
const allAlike: RulesRandom = { ...random, rollDie: () => 5 };
const noneAlike = (): RulesRandom => {
  let next = 0;
  // The rolls run from 1 to 5 and start over, so no two in a row are equal.
  return { ...random, rollDie: () => (next++ % 5) + 1 };
};

const stateOf = (session: SoloSession) => session.state() as Match3State;
/**
 * The 0 stops the line at exactly five gems.
 */
const FIVE = { board: boardOf("55.550", "..5"), from: 2, to: 9 };
const THREE = { board: boardOf("525", ".5."), from: 1, to: 8 };
const TWICE_FOUR = { board: boardOf("5255", "2522"), from: 1, to: 8 };
const run = (changes: Partial<Match3SoloSnapshot> = {}): Match3SoloSnapshot => ({
  board: FIVE.board,
  points: 0,
  moves: 0,
  goals: [],
  ...changes,
});

// The limits are inclusive: 470 + 30 reaches 500 on swap 15 and counts, while the same points on
// swap 16 come too late. The long cascade of `allAlike` brings 630 points, hence `swift500` beside
// `tripleChain`. Two lines of four remove eight gems, but neither line is five long.
it.each([
  ["five in a line", FIVE, {}, noneAlike(), ["fiveInLine"]],
  ["a third step", THREE, {}, allAlike, ["tripleChain", "swift500"]],
  ["500 points in time", THREE, { points: 470, moves: 14 }, noneAlike(), ["swift500"]],
  ["500 points too late", THREE, { points: 470, moves: 15 }, noneAlike(), []],
  ["1000 points", THREE, { points: 970, moves: 99 }, noneAlike(), ["points1000"]],
  ["a goal that was reached before", FIVE, { goals: ["fiveInLine" as const] }, noneAlike(), []],
  ["two lines of four", TWICE_FOUR, {}, noneAlike(), []],
])("goals: %s", (_, { board, ...swap }, before, chance, fresh) => {
  const session = createMatch3Session(run({ board, ...before }), chance)!;
  session.dispatch({ type: "swap", ...swap });
  expect(stateOf(session).goals!.fresh).toEqual(fresh);
});

it("a new run keeps only the goals", () => {
  const session = createMatch3Session(run({ goals: ["swift500", "tripleChain"] }), noneAlike())!;
  session.dispatch({ type: "swap", from: 2, to: 9 });
  // Cells 0 and 8 touch only diagonally, so this swap is ignored and the move count stays at 1.
  session.dispatch({ type: "swap", from: 0, to: 8 });
  expect(stateOf(session)).toMatchObject({ moveSeq: 1, scores: { 1: session.score() } });
  const next = restartMatch3Session(session.snapshot(), random)!;
  expect(next.score()).toBe(0);
  // In the order of `SOLO_GOALS`, not in the order of the save.
  const done = ["tripleChain", "fiveInLine", "swift500"];
  expect(stateOf(next)).toMatchObject({ moveSeq: 0, lastMove: null, goals: { done, fresh: [] } });
});

// Plain objects inherit a `toString`, so looking goal names up in one would wrongly accept it.
it.each([
  ["a line", { board: boardOf("555") }],
  ["no legal swap", { board: boardOf() }],
  ["an unknown goal", { goals: ["toString"] }],
  ["a goal twice", { goals: ["swift500", "swift500"] }],
])("refuses a save with %s", (_, damage) => {
  expect(createMatch3Session({ ...run(), ...damage })).toBeNull();
});
