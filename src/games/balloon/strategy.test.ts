/*
 * Checks the balloon bot through the tick it picks. The timing tests put made-up rounds into a
 * state from the real rules, fix the random draw, and allow a few ticks around the target.
 */
import { expect, it } from "vitest";
import { createBudget } from "@/runtime/bots/budget";
import type { BotLevel } from "@/runtime/bots/strategy";
import { openRandomStream } from "@/runtime/random";
import rules, { type RoundRecord } from "./rules";
import { strategy } from "./strategy";

const { random } = openRandomStream({ algorithm: "xoshiro128**", words: [1, 2, 3, 4] });

/**
 * The burst is fixed at 700, so an own stop of 700 counts as a burst. The constant draw sends the
 * bot down the same random branch in each run.
 */
function stopAt(level: BotLevel, draw: number, ...stops: [own: number, rival: number][]) {
  const rounds = stops.map(
    ([own, rival]): RoundRecord => ({ stops: { 1: own, 2: rival }, burst: 700, winner: 2 }),
  );
  const state = { ...rules.initialState([1, 2], {}, random), rounds };
  const context = { state, playerId: 1, seat: 0, level };
  const budget = { ...createBudget(1000, 1000), random: () => draw };
  return strategy.choose(context, strategy.actions(context), budget).tick;
}

it.each<[string, number, [number, number][]]>([
  ["somebody new", 505, []],
  [
    "whoever stops a little after its own last stop",
    475,
    [
      [400, 410],
      [450, 430],
      [420, 480],
    ],
  ],
  [
    "whoever always waits too long",
    300,
    [
      [400, 600],
      [400, 650],
      [400, 620],
    ],
  ],
  ["whoever always stops at the same time", 520, Array(5).fill([600, 480])],
])("an expert reads %s", (_, target, stops) => {
  // A draw of 0.39 stays below the expert's lowest reading chance of 0.4, so no gut stop comes up.
  // In the second case the rival twice stops 30 ticks after the bot's previous stop: 420 + 30
  // predicts 450, and about 475 beats that.
  expect(Math.abs(stopAt("expert", 0.39, ...stops) - target)).toBeLessThanOrEqual(10);
});

it("stops earlier after a burst, and later after the rival's later stop", () => {
  // With 0.5 the spread cancels out, leaving the mood as the target: 460 when calm, 420 after the
  // burst, 490 after the rival's later stop.
  const calm = stopAt("medium", 0.5);
  expect(stopAt("medium", 0.5, [700, 300])).toBeLessThan(calm - 20);
  expect(stopAt("medium", 0.5, [400, 500])).toBeGreaterThan(calm + 10);
});

it("refuses a state that contains the other player's hidden stop", () => {
  const state = { ...rules.initialState([1, 2], {}, random), secret: { 2: 333 } };
  expect(strategy.readState(state)).toMatchObject({ secret: {} });
  expect(strategy.readState({ ...state, phase: "finished" })).toBeNull();
});
