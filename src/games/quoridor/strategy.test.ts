/*
 * Checks single decisions of the bot on set positions at its three levels. `decide` builds a
 * state, replaces the budget's random source with a constant and returns the chosen move.
 */
import { expect, it } from "vitest";
import { createBudget } from "@/runtime/bots/budget";
import type { BotLevel } from "@/runtime/bots/strategy";
import { openRandomStream } from "@/runtime/random";
import { cellOf } from "./board";
import rules, { type QuoridorState } from "./rules";
import { strategy } from "./strategy";

const LEVELS: BotLevel[] = ["easy", "medium", "expert"];
const { random } = openRandomStream({ algorithm: "xoshiro128**", words: [1, 2, 3, 4] });

/**
 * A `draw` near 1 keeps lapses from happening, while 0 triggers those with a chance above zero.
 */
function decide(changes: Partial<QuoridorState>, level: BotLevel, draw = 0.999, nodes = 2_000_000) {
  const fresh = { ...rules.initialState([1, 2], {}, random), openingSeat: 0, turn: 1 };
  const state = rules.readState({ ...fresh, ...changes })!;
  const context = { state, playerId: 1, seat: 0, level };
  const budget = { ...createBudget(60_000, nodes), random: () => draw };
  return strategy.choose(context, strategy.actions(context), budget);
}

it("walks to the goal if it can, which only an easy bot misses", () => {
  const pawns = [cellOf(1, 2), cellOf(4, 4)];
  const home = { type: "move", row: 0, col: 2 };
  for (const level of LEVELS) expect(decide({ pawns }, level)).toEqual(home);
  expect(decide({ pawns }, "easy", 0)).not.toEqual(home);
  expect(decide({ pawns }, "medium", 0)).toEqual(home);
});

it("builds a wall in front of a rival who is about to arrive", () => {
  // The rival stands on row 7 with row 8 as its goal; a wall at anchor row 7 lies between the two.
  const pawns = [cellOf(8, 0), cellOf(7, 5)];
  for (const level of LEVELS)
    expect(decide({ pawns }, level)).toMatchObject({ type: "wall", row: 7 });
});

it("walks on if there is no time", () => {
  // With 0 nodes no search result is kept, so the first listed action is played.
  expect(decide({}, "expert", 0.5, 0)).toEqual({ type: "move", row: 7, col: 4 });
});
