/*
 * Checks the bot's choices at all levels, and the search board and deepening search beneath them.
 * Choices go through `strategy` with a fixed random value, so they are repeatable. The lower tests
 * call `drop`, `undo` and `deepenFour` directly.
 */
import { expect, it } from "vitest";
import { createBudget } from "@/runtime/bots/budget";
import type { BotBudget, BotLevel } from "@/runtime/bots/strategy";
import { DECIDED_SCORE, deepenFour } from "./deepSearch";
import { drop, evaluate, searchBoardOf, undo } from "./searchBoard";
import { strategy } from "./strategy";
import { drawing, position } from "./testPosition";

const LEVELS: BotLevel[] = ["easy", "medium", "expert"];

/** `draw` replaces every random number. Below 1/6, the easy bot misses wins and threats. */
function chosenColumn(state: ReturnType<typeof position>, level: BotLevel, draw = 0.999): number {
  const context = { state, playerId: 1, seat: 0, level };
  // The large budget is meant to let depth, not time, end the search.
  const budget: BotBudget = { ...createBudget(60_000, 2_000_000), random: () => draw };
  return strategy.choose(context, strategy.actions(context), budget).column;
}

it.each([
  ["wins before it blocks", drawing("R.....G R.....G R.....G"), 0],
  ["blocks", drawing("......G R.....G R.....G"), 6],
])("%s at every level", (_name, state, column) => {
  expect(LEVELS.map((level) => chosenColumn(state, level))).toEqual([column, column, column]);
});

it("overlooks wins and threats only at the easy level", () => {
  // Column 0 wins for player 1 and column 6 would win for player 2. A draw of 0 triggers both
  // lapses at the easy level; the other levels have a chance of 0.
  const state = drawing("R.....G R.....G R.....G");
  const columns = LEVELS.map((level) => chosenColumn(state, level, 0));
  expect([0, 6]).not.toContain(columns[0]);
  expect(columns.slice(1)).toEqual([0, 0]);
});

it("the incrementally updated position equals a new one", () => {
  // These 13 drops reach all seven columns and stack column 3 five high.
  const drops = [3, 3, 2, 4, 4, 2, 5, 3, 3, 1, 0, 6, 3];
  const board = searchBoardOf(position("").board, 1, 2);
  const fresh = structuredClone(board);
  for (const [n, column] of drops.entries()) drop(board, column, n % 2 === 0 ? 1 : 2);
  expect(board).toEqual(searchBoardOf(position(drops.join("")).board, 1, 2));
  expect(evaluate(board, 1)).not.toBe(0);
  // `undo` removes the top disc, so the drops must be reversed in order and with the same sides.
  for (const [n, column] of [...drops.entries()].reverse())
    undo(board, column, n % 2 === 0 ? 1 : 2);
  expect(board).toEqual(fresh);
});

it("recognizes a line of three that will be open at both ends", () => {
  const board = searchBoardOf(drawing("..GG... ..RR...").board, 1, 2);
  // Column 4 comes last, so it must win by score and not by order. Column 1 is left out because it
  // would also make an open three, with ends at columns 0 and 4.
  const [best] = deepenFour(board, [3, 2, 5, 0, 6, 4], 9, 24, createBudget(60_000, 2_000_000));
  expect(best?.candidate).toBe(4);
  expect(best?.score).toBeGreaterThan(DECIDED_SCORE);
});
