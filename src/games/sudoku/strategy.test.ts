/*
 * Tests the bot's choices on grids made by emptying named cells, where "04" means row 0, column 4.
 * The endgame scores are compared with a plain recursive search, and the full strategy is checked
 * on a position with one clearly best move.
 */
import { expect, it } from "vitest";
import { createBudget } from "@/runtime/bots/budget";
import type { BotLevel } from "@/runtime/bots/strategy";
import { endgameScores } from "./endgame";
import { strategy } from "./strategy";
import { gridWithout, position, SOLUTION } from "./testPosition";

/**
 * The constant `random` keeps the bot's choices repeatable.
 */
const budget = (nodes = 2_000_000) => ({ ...createBudget(60_000, nodes), random: () => 0.5 });

function decide(level: BotLevel, cells: string[]) {
  const context = { state: position(cells), playerId: 1, seat: 0, level };
  return strategy.choose(context, strategy.actions(context), budget());
}

/**
 * Nine empty cells, some of them in pairs: the player who fills the first of a pair lets the rival
 * complete the unit.
 */
const LAST_CELLS = ["00", "04", "13", "17", "26", "40", "44", "53", "88"];

it("plays the last cells perfectly", () => {
  const scored = endgameScores(gridWithout(...LAST_CELLS), budget())!;
  /** A reference search without caching. */
  const lead = (left: readonly string[]): number =>
    left.length === 0 ? 0 : Math.max(...left.map((cell) => worth(left, cell)));
  // The points for this cell minus the best lead the rival can then get. For "88" as the last
  // cell, that is 1 + 3 - 0 = 4.
  const worth = (left: readonly string[], cell: string): number => {
    // `left` still contains the cell itself, so a count of 1 means that it completes the unit.
    const isAlone = (unitOf: (name: string) => string) =>
      left.filter((other) => unitOf(other) === unitOf(cell)).length === 1;
    const box = (name: string) => `${Math.floor(+name[0]! / 3)}${Math.floor(+name[1]! / 3)}`;
    const closed = [(n: string) => n[0]!, (n: string) => n[1]!, box].filter(isAlone).length;
    return 1 + closed - lead(left.filter((other) => other !== cell));
  };
  // Without caching, seven cells already mean 7! = 5040 orders of play; nine would mean 362,880.
  const few = LAST_CELLS.slice(0, 7);
  const short = endgameScores(gridWithout(...few), budget())!;
  for (const { candidate, score } of short) {
    expect(score).toBe(worth(few, `${candidate.row}${candidate.col}`));
  }
  for (const { candidate } of scored) {
    expect(candidate.digit).toBe(Number(SOLUTION[candidate.row * 9 + candidate.col]));
  }
  // Too small a budget must give null, not partial scores.
  expect(endgameScores(gridWithout(...LAST_CELLS), budget(20))).toBeNull();
});

it.each<BotLevel>(["medium", "expert"])(
  "chooses the digit that completes most units: %s",
  (level) => {
    // Only "88" is alone in its row, column and box; no other cell here completes a unit.
    const open = ["00", "01", "02", "10", "11", "12", "20", "21", "33", "34", "43", "44", "88"];
    expect(decide(level, open)).toMatchObject({ row: 8, col: 8, digit: 9 });
  },
);
