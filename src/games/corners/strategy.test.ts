/*
 * Checks the bot on an opening position for two players, from the value of a single placement to
 * the final choice. The context carries results from choose to weighed and effort, so each test
 * makes its own.
 */
import { expect, it } from "vitest";
import { createBudget } from "@/runtime/bots/budget";
import { openRandomStream } from "@/runtime/random";
import type { Placement } from "./board";
import { rankPlacements } from "./ranking";
import rules from "./rules";
import { strategy } from "./strategy";

const { random } = openRandomStream({ algorithm: "xoshiro128**", words: [1, 2, 3, 4] });
/**
 * Player 1 is put on turn whichever seat was drawn.
 */
const opening = { ...rules.initialState([1, 2], {}, random), turn: 1, openingSeat: 0 };
const budget = () => createBudget(60_000, 2_000_000);

it("values squares, new corners and the way to the middle", () => {
  const cells: Placement["cells"] = [
    [4, 0],
    [4, 1],
    [4, 2],
    [4, 3],
    [4, 4],
  ];
  const [ranked] = rankPlacements(opening, 0, [{ piece: "I5", cells }], budget());
  // Five squares give 500 and two new corners 24, less 27 for the distance to the middle: 497.
  expect(ranked?.value).toBe(500 + 12 * 2 - Math.round(6 * 4.5));
});

it("considers the largest pieces first, and compares a few of them", () => {
  const context = { state: opening, playerId: 1, seat: 0, level: "expert" as const };
  const actions = strategy.actions(context);
  expect(actions).toHaveLength(414);
  const chosen = strategy.choose(context, actions, budget());
  expect(chosen.cells).toHaveLength(5);
  // 16 is the expert's beam against a single rival, and 0.25 the upper limit of effort in an
  // opening.
  expect(strategy.weighed?.(context, actions)).toBe(16);
  expect(strategy.effort?.(context, actions, chosen)).toBeLessThanOrEqual(0.25);
});

it("returns the best move found so far when time runs out", () => {
  const context = { state: opening, playerId: 1, seat: 0, level: "expert" as const };
  const actions = strategy.actions(context);
  // This budget is used up at once, yet one candidate is still scored.
  strategy.choose(context, actions, createBudget(60_000, 1));
  expect(strategy.weighed?.(context, actions)).toBe(1);
});
