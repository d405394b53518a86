/*
 * Tests the pool bot against the real rules. `decide` builds a position, lets the strategy choose
 * a move and returns both, and the tests apply that move to see what comes of it. The random
 * stream has a fixed seed and the bot's draw is constant, so neither varies between runs.
 */
import { expect, it } from "vitest";
import { createBudget } from "@/runtime/bots/budget";
import type { BotLevel } from "@/runtime/bots/strategy";
import { openRandomStream } from "@/runtime/random";
import { potPlans } from "../cue/planning";
import type { BallPosition } from "../cue/tablePhysics";
import { poolTable } from "./poolTable";
import rules, { applyPoolMove } from "./rules";
import { type PoolState, targetsOf } from "./state";
import { strategy } from "./strategy";

const { random } = openRandomStream({ algorithm: "xoshiro128**", words: [1, 2, 3, 4] });

function decide(changes: Partial<PoolState>, level: BotLevel = "medium", draw = 0.5) {
  // The starting player is drawn at random, so the turn is set to player 1, for whom the bot
  // decides. `changes` comes last and can override it.
  const state = { ...rules.initialState([1, 2], {}, random), turn: 1, ...changes } as PoolState;
  const context = {
    state: { ...state, targets: targetsOf(state) },
    playerId: 1,
    seat: 0,
    level,
  };
  const actions = strategy.actions(context);
  const budget = { ...createBudget(60_000, 100_000), random: () => draw };
  const move = strategy.choose(context, actions, budget);
  return { state: context.state, actions, move };
}

const PLAYING = { phase: "play", breaking: false, hand: null } as const;
const WHITE: BallPosition = [0, 20000, 50000];

it("finds strikes that pot the ball, from any position into any pocket", () => {
  for (const target of [2, 5, 7]) {
    // Gives (8000, 52000) for ball 2, (20000, 25000) for 5 and (28000, 7000) for 7.
    const ball: BallPosition = [target, 4000 * target, 70000 - 9000 * target];
    const [plan] = potPlans(poolTable, [WHITE, ball], [target]);
    const state = { ...decide({ ...PLAYING, balls: [WHITE, ball, [8, 900, 20000]] }).state };
    const strike = { aim: plan!.aim, power: plan!.power, follow: 0, side: 0, pocket: null };
    const { lastShot } = applyPoolMove(state, 1, { type: "shot", ...strike });
    expect(lastShot!.pots).toEqual([[target, plan!.pocket, expect.any(Number)]]);
  }
});

it("calls the pocket for the eight, and wins with it", () => {
  // Player 1 has group 1 and none of its balls are left, so the eight is the target.
  const balls: BallPosition[] = [WHITE, [8, 27000, 61000], [11, 900, 20000]];
  const { state, move } = decide({ ...PLAYING, balls, groups: { 1: 1, 2: 2 } });
  expect(applyPoolMove(state, 1, move)).toMatchObject({ winner: 1, endReason: "called_eight" });
});

it("places the cue ball legally, and plays the break", () => {
  const placing = decide({});
  // One placement for each entry of `BREAK_SPOTS`; a spot that became illegal would be filtered
  // out and fail here.
  expect(placing.actions).toHaveLength(6);
  const placed = applyPoolMove(placing.state, 1, placing.move);
  const { move } = decide({ ...placed, turn: 1 });
  expect(applyPoolMove({ ...placed, turn: 1 }, 1, move).lastShot!.reason).not.toBe("illegal_break");
  const inHand = decide({
    ...PLAYING,
    phase: "place",
    hand: "any",
    balls: [
      [3, 9000, 9000],
      [8, 9000, 30000],
    ],
  });
  expect(inHand.actions).toHaveLength(1);
  // Throws if the placement is illegal, so no `expect` is needed.
  rules.validateMove(inHand.state, 1, inHand.move);
});
