/*
 * Checks the bot's choices on small fixed positions, passing each through `forPlayer` and
 * `decide`, so that the strategy sees just what seat 0 may see. Fixed seeds make its random
 * choices repeatable.
 */
import { expect, it } from "vitest";
import { decide } from "@/runtime/bots/decide";
import { BOT_LEVELS } from "@/runtime/bots/levels";
import type { BotLevel, BotMoveDecision } from "@/runtime/bots/strategy";
import rules, { type ChaharBargState } from "./rules";
import { strategy } from "./strategy";
import { position } from "./testPosition";

function moveOf(state: ChaharBargState, level: BotLevel, seed = 1) {
  const decision = decide(strategy, {
    gameId: "chaharbarg",
    matchId: "test",
    seq: 1,
    askedAt: 0,
    playerId: 1,
    seat: 0,
    level,
    seed,
    state: rules.forPlayer!(state, 1),
    budgetMs: 10_000,
    nodeBudget: 1000,
  });
  // Must come before the cast below, which is valid only for a decision that holds a move.
  expect(decision.status).toBe("move");
  return (decision as BotMoveDecision).move;
}

const captured: [string, string] = ["D10 S14", "H14"];
const hands = ["S2 S7", "S3 S4"];

it("claims a match only if it has won", () => {
  const ahead = position({ hands, captured, stock: 40 }, { scores: [58, 20] });
  // With 58 against 61 a claim would hand over the match, so every level has to play on.
  const behind = position({ hands, captured, stock: 40 }, { scores: [58, 61] });
  for (const level of ["medium", "expert"] as const) {
    expect(moveOf(ahead, level)).toEqual({ type: "claim" });
  }
  for (const level of BOT_LEVELS) expect(moveOf(behind, level).type).toBe("play");
});

it("clears the table if that scores", () => {
  // S2 and H9 add up to 11, and taking H9 empties the table.
  const state = position({ hands, table: "H9", stock: 40 });
  for (const level of ["medium", "expert"] as const) {
    expect(moveOf(state, level)).toEqual({ type: "play", card: "S2", capture: ["H9"] });
  }
});

it("sometimes overlooks a capture when it plays easily", () => {
  const state = position({ hands, table: "H9", stock: 40 });
  // S2 has to take H9, so a missed capture shows up as S7; sixty seeds should produce both.
  const cards = Array.from({ length: 60 }, (_, seed) => moveOf(state, "easy", seed).card);
  expect(new Set(cards)).toEqual(new Set(["S2", "S7"]));
});

it("refuses a state that shows more than its own hand", () => {
  const state = position({ hands });
  // Two visible hands are refused first, then a proper view to which the stock was added.
  expect(strategy.readState(state)).toBeNull();
  expect(strategy.readState({ ...rules.forPlayer!(state, 1), deck: state.deck })).toBeNull();
});
