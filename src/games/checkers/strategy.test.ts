/*
 * Tests the bot by the moves it picks in small drawn positions, along with its effort and the
 * static evaluation. `decide` runs the strategy in its normal order: list the actions, choose,
 * then ask for effort and assessment.
 */
import { expect, it } from "vitest";
import { createBudget } from "@/runtime/bots/budget";
import type { BotLevel } from "@/runtime/bots/strategy";
import { squareName } from "./board";
import { checkersEval } from "./evaluation";
import { strategy } from "./strategy";
import { drawn, position } from "./testPosition";

function decide(rows: string, level: BotLevel, draw = 0.999, nodes = 2_000_000) {
  // Move 20 is past the opening, so the shorter thinking time for first moves doesn't apply.
  const context = { state: position(rows, { moveNumber: 20 }), playerId: 1, seat: 0, level };
  const budget = { ...createBudget(60_000, nodes), random: () => draw };
  const actions = strategy.actions(context);
  const move = strategy.choose(context, actions, budget);
  return {
    move: [move.from, ...move.path].map(squareName).join("-"),
    effort: strategy.effort?.(context, actions, move),
    assessment: strategy.assess?.(context, move),
  };
}

/** Moving c3 to b4 loses the man. */
const TRAP = ".w...... ........ ........ w....... ........ ..r..... .......r";

it.each(["medium", "expert"] as const)("doesn't give pieces away at %s level", (level) => {
  expect(decide(TRAP, level).move).not.toBe("c3-b4");
});

// White must take d4 and lands on c3; b2 then jumps c3 and c5.
it("sacrifices one man for two", () => {
  const rows = ".......w ........ ........ ..w.w... ........ ..r.r... .r...... r.......";
  expect(decide(rows, "expert").move).toBe("c3-d4");
});

it("plays the winning move at every level", () => {
  // The man on a3 stays blocked while b2 and c1 stand still, so any other move wins at once.
  const rows = "........ ........ ........ ........ ........ w....... .r...r.. ..r...R.";
  for (const level of ["easy", "medium", "expert"] as const) {
    const { move, effort } = decide(rows, level);
    expect(move).not.toMatch(/^(b2|c1)/);
    expect(effort).toBe(0.2);
  }
});

it("returns the first candidate if there is no time", () => {
  // c3-b4 sorts first by square number, even though it loses a man.
  expect(decide(TRAP, "expert", 0.999, 0).move).toBe("c3-b4");
});

it("evaluates both sides equally, and moves the leader's kings closer", () => {
  const far = drawn(".......w ........ ........ ........ ........ ........ ........ R.R.....");
  const near = drawn(".......w ......R. ........ ........ ........ ........ ........ R.......");
  expect(checkersEval(far, "r")).toBe(-checkersEval(far, "w"));
  // Material is equal, so distance decides: 160 - 5 * (7 + 7) = 90 for far, 160 - 5 * (1 + 7) =
  // 120 for near.
  expect(checkersEval(near, "r")).toBeGreaterThan(checkersEval(far, "r"));
});
