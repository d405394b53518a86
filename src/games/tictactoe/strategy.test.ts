/*
 * Checks the bot's choices on drawn boards, with a fixed random draw and a counted budget so that
 * each run gives the same result. `decide` passes one context object through `actions`, `choose`
 * and `effort` in that order, because `choose` stores its analysis there and `effort` reads it.
 */
import { describe, expect, it } from "vitest";
import type { BotBudget, BotLevel } from "@/runtime/bots/strategy";
import { strategy } from "./strategy";
import { position } from "./testPosition";

const LEVELS: BotLevel[] = ["easy", "medium", "expert"];
/**
 * With this draw the easy bot still sees wins and threats; with `ABSENT` it overlooks both.
 */
const ATTENTIVE = 0.999;
const ABSENT = 0;

/** A budget of `nodes` positions; the random function always returns `draw`. */
function budgetOf(nodes: number, draw: number): BotBudget {
  let left = nodes;
  const expired = () => left <= 0;
  // `spend` reports true on the call that uses up the last position, so with `nodes` 1 the very
  // first call does.
  return { random: () => draw, expired, spend: () => --left <= 0, remainingMs: () => 1 };
}

function decide(rows: string, level: BotLevel, { draw = ATTENTIVE, nodes = 1e6 } = {}) {
  const context = { state: position(rows), playerId: 1, seat: 0, level };
  const actions = strategy.actions(context);
  const move = strategy.choose(context, actions, budgetOf(nodes, draw));
  return {
    cell: `${move.row}${move.col}`,
    effort: strategy.effort?.(context, actions, move),
    assessment: strategy.assess?.(context, move),
  };
}

describe.each(LEVELS)("a bot at level %s", (level) => {
  it.each([
    ["wins before it blocks", "XXX.. ..... ..... ..... OOO..", "03"],
    ["takes the win nearer the centre", "XXX.. XX.X. ..... ..... .....", "12"],
    ["blocks", "X..X. ..... ..... ..... OOO..", "43"],
    ["blocks one of two threats", "X.... ..... .OOO. ..... X....", "20"],
  ])("%s", (_name, rows, cell) => {
    expect(decide(rows, level)).toMatchObject({ cell, effort: 0 });
  });
});

it("overlooks wins and threats only at the easy level", () => {
  const rows = "XXX.. ..... ..... ..... OOO..";
  const cells = LEVELS.map((level) => decide(rows, level, { draw: ABSENT }).cell);
  expect(["03", "43"]).not.toContain(cells[0]);
  expect(cells.slice(1)).toEqual(["03", "03"]);
});

const FORK = "..... .O... .XX.. ...O. .....";

it("recognizes a line that will be open at both ends, and reports how hard the choice was", () => {
  const context = { state: position(FORK), playerId: 1, seat: 0 };
  expect(strategy.assess?.(context, { type: "move", row: 2, col: 3 })?.gain).toBe(true);
  // The effort is 0.2 once the best score reaches half of `WIN_SCORE`, so this also shows that the
  // search saw the win.
  expect(decide(FORK, "expert").effort).toBe(0.2);
  // On an empty board the effort, at most 1, is multiplied by 0.4.
  expect(decide("..... ..... ..... ..... .....", "expert").effort).toBeLessThanOrEqual(0.4);
});

it("returns the best move found so far when the budget runs out", () => {
  expect(decide(FORK, "expert", { nodes: 60 }).cell).toBe("23");
  // The budget ends within the first candidate, so nothing is scored and `choose` takes the first
  // action.
  expect(decide(FORK, "expert", { nodes: 1 }).cell).toBe("12");
});
