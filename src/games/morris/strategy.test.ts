/*
 * Tests the Morris bot on fixed positions and in one random game. The fixed positions go through
 * `decide`, which passes the same context to each call because `choose` leaves its scores there
 * for `effort`. The random game compares the bot's own move generator with the rules at every
 * step.
 */
import { expect, it } from "vitest";
import { createBudget } from "@/runtime/bots/budget";
import { BOT_LEVELS } from "@/runtime/bots/levels";
import type { BotLevel } from "@/runtime/bots/strategy";
import { openRandomStream } from "@/runtime/random";
import { morrisEval } from "./evaluation";
import rules, { type MorrisState } from "./rules";
import { strategy } from "./strategy";
import { position } from "./testPosition";

/**
 * `random` returns the constant `draw`, which makes the choice repeatable: 0.999 for attentive
 * play, 0 for lapses.
 */
function decide(state: MorrisState, level: BotLevel, draw = 0.999, nodes = 2_000_000) {
  const context = { state, playerId: 1, seat: 0, level };
  const budget = { ...createBudget(60_000, nodes), random: () => draw };
  const actions = strategy.actions(context);
  const move = strategy.choose(context, actions, budget);
  return {
    move,
    effort: strategy.effort?.(context, actions, move),
    assessment: strategy.assess?.(context, move),
  };
}

it.each(BOT_LEVELS)("closes a winning mill at %s level", (level) => {
  // Moving 4 to 1 completes 0-1-2, and the removal leaves the rival with two men.
  const state = position([0, 2, 4, 9], [12, 13, 21]);
  const { move, effort, assessment } = decide(state, level);
  expect(move).toEqual({ type: "move", from: 4, to: 1 });
  expect([effort, assessment?.gain]).toEqual([0.2, true]);
});

/**
 * The rival holds 2 and 14 and needs only 23 to complete that side.
 */
const THREAT = position([0, 10], [2, 14], { phase: "placing", hands: { w: 7, b: 7 } });

it.each(BOT_LEVELS)("blocks a mill at %s level", (level) => {
  expect(decide(THREAT, level).move).toEqual({ type: "place", point: 23 });
});

it("an easy bot can overlook both", () => {
  const state = position([0, 1, 10], [12, 13, 20], { phase: "placing", hands: { w: 6, b: 6 } });
  expect(decide(state, "easy", 0).move).not.toEqual({ type: "place", point: 2 });
  expect(decide(THREAT, "easy", 0).move).not.toEqual({ type: "place", point: 23 });
});

it("returns the first candidate if there is no time", () => {
  // Point 0 is taken and no placement closes a mill, so point 1 comes first.
  expect(decide(THREAT, "expert", 0.999, 0).move).toEqual({ type: "place", point: 1 });
});

it("finds the same moves as the rules, in every phase", () => {
  const stream = openRandomStream({ algorithm: "xoshiro128**", words: [1, 2, 3, 4] });
  let state = rules.initialState([1, 2], {}, stream.random);
  // Sorted because the bot lists mill-closing moves first.
  const order = (moves: readonly object[]) => moves.map((move) => JSON.stringify(move)).sort();
  const phases = new Set<string>();
  while (state.turn !== null) {
    const { turn, legalMoves } = state;
    phases.add(state.phase);
    const found = strategy.actions({ state, playerId: turn, seat: 0 });
    expect(order(found)).toEqual(order(legalMoves));
    const [white, black] = (["w", "b"] as const).map((color) =>
      morrisEval(state.board, state.hands, color),
    );
    // Negamax negates scores between the sides, so the evaluation must be symmetric.
    expect(white! + black!).toBe(0);
    const move = legalMoves[stream.random.intBetween(0, legalMoves.length - 1)]!;
    state = rules.applyMove(state, turn, move, stream.random);
  }
  // Makes sure the random game covered all three phases.
  expect([...phases].sort()).toEqual(["moving", "placing", "removing"]);
});
