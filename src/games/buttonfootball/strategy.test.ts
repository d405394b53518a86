/*
 * Checks the bot's choices in front of an open goal. Both tests go through `decide`, which lists
 * the actions and lets the strategy choose with a constant random draw, so that the result is
 * repeatable.
 */
import { expect, it } from "vitest";
import { createBudget } from "@/runtime/bots/budget";
import type { BotLevel } from "@/runtime/bots/strategy";
import { openRandomStream } from "@/runtime/random";
import { simulateFlick } from "./flick";
import { BALL, kickoffLayout } from "./pitch";
import rules, { type ButtonFootballState } from "./rules";
import { strategy } from "./strategy";

const { random } = openRandomStream({ algorithm: "xoshiro128**", words: [1, 2, 3, 4] });

/** A disc of the first player is right behind the ball, and the way to the goal is free. */
function openGoal(): ButtonFootballState {
  const bodies = kickoffLayout(0);
  // Disc and ball share x = 15000, and body 5 stands 11000 to the side of that line.
  bodies[4] = [15000, 12000];
  bodies[BALL] = [15000, 9000];
  bodies[5] = [4000, 12000];
  return { ...rules.initialState([1, 2], {}, random), openingSeat: 0, turn: 1, bodies };
}

function decide(level: BotLevel, draw: number) {
  const context = { state: openGoal(), playerId: 1, seat: 0, level };
  const actions = strategy.actions(context);
  // A constant draw of 0.5 also cancels the deviation, as (0.5 + 0.5 - 1) * 64 is 0.
  const budget = { ...createBudget(60_000, 100_000), random: () => draw };
  return { context, actions, move: strategy.choose(context, actions, budget) };
}

it("uses an open goal at every level, unless an easy bot overlooks it", () => {
  const scores = (level: BotLevel, draw: number) => {
    const { move, context } = decide(level, draw);
    return simulateFlick(context.state.bodies, move.piece, move.aim, move.power).goal === 0;
  };
  for (const level of ["easy", "medium", "expert"] as const) expect(scores(level, 0.5)).toBe(true);
  // 0.01 is below the easy level's chance of 1/6 to overlook goals.
  expect(scores("easy", 0.01)).toBe(false);
});

it("suggests only legal flicks, and none out of turn", () => {
  const { actions, context } = decide("easy", 0.5);
  const domain = strategy.actionDomain!(context) as ReturnType<typeof rules.legalActions> & {
    indexOf(move: object): number | null;
  };
  expect(actions.length % 7).toBe(0);
  // This includes the deviated flicks, whose aim or power was shifted after the candidate was
  // found.
  expect(actions.map(domain.indexOf)).not.toContain(null);
  expect(strategy.actions({ ...context, playerId: 2, seat: 1 })).toEqual([]);
});
