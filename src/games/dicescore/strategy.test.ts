/*
 * Checks how many results a number of dice can give and which moves the bot levels choose in fixed
 * positions. Decisions run on the strategy's own action list, with generous limits and a constant
 * random value, so chance can't change the pick between runs.
 */
import { expect, it } from "vitest";
import { createBudget } from "@/runtime/bots/budget";
import type { BotLevel } from "@/runtime/bots/strategy";
import type { ScoreCard } from "./card";
import { outcomesOf } from "./outcomes";
import { strategy } from "./strategy";
import { position } from "./testPosition";

/**
 * Both seats get the same card, and one roll is already made, so holding dice is still possible.
 */
function decide(level: BotLevel, dice: number[], card: Partial<ScoreCard> = {}, rolls = 1) {
  const state = position([card, card], dice, rolls);
  const context = { state, playerId: 1, seat: 0, level };
  const budget = { ...createBudget(60_000, 2_000_000), random: () => 0.5 };
  return strategy.choose(context, strategy.actions(context), budget);
}

// Results are counted without order: n dice give C(n + 5, 5), so three dice give C(8, 5) = 56 and
// not 216.
it.each([
  [1, 6],
  [3, 56],
  [5, 252],
])("enumerates all results of %i dice", (count, size) => {
  const outcomes = outcomesOf(count);
  expect(outcomes).toHaveLength(size);
  expect(outcomes.reduce((sum, { chance }) => sum + chance, 0)).toBeCloseTo(1);
});

const STRAIGHTS = { smallStraight: 30, largeStraight: 0 };

// The lowest bit of a mask is the first die: 0b01100 holds places 2 and 3, the two fives.
it.each<[BotLevel, number[], Partial<ScoreCard>, object]>([
  ["easy", [1, 2, 4, 5, 6], STRAIGHTS, { type: "roll", keepMask: 0b10000 }],
  ["easy", [2, 2, 5, 5, 6], {}, { type: "roll", keepMask: 0b01100 }],
  ["medium", [6, 6, 6, 6, 2], {}, { type: "roll", keepMask: 0b01111 }],
  ["expert", [6, 6, 6, 6, 2], {}, { type: "roll", keepMask: 0b01111 }],
  ["expert", [2, 3, 4, 5, 6], {}, { type: "score", category: "largeStraight" }],
])("plays %s with %j", (level, dice, card, move) => {
  expect(decide(level, dice, card)).toEqual(move);
});

it("records where it loses least when no roll is left", () => {
  expect(decide("expert", [1, 1, 2, 4, 6], { chance: 20 }, 3)).toMatchObject({ type: "score" });
});
