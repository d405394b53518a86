/*
 * Runs the bot strategy on small prepared positions and checks its moves, its lapses and what it
 * infers about hidden cards. Moves come from `choiceOf`, which shows the bot just the view of the
 * player on turn, while the last test calls the dealing of unseen cards directly. Seeds are given
 * explicitly, so results can be repeated.
 */
import { expect, it } from "vitest";
import { decide } from "@/runtime/bots/decide";
import { BOT_LEVELS } from "@/runtime/bots/levels";
import type { BotLevel, BotMoveDecision } from "@/runtime/bots/strategy";
import { cardIndex } from "../cards/cardIndex";
import { dealUnseen, knowledgeOf } from "./playouts";
import rules, { type HaftKhabisState } from "./rules";
import { strategy } from "./strategy";
import { moved, position } from "./testPosition";

/**
 * Players are numbered from 1 in these positions, hence `playerId - 1` as the seat.
 */
function choiceOf(state: HaftKhabisState, level: BotLevel, seed = 1): unknown {
  const playerId = state.turn!;
  const decision = decide(strategy, {
    gameId: "haftkhabis",
    matchId: "test",
    seq: 1,
    askedAt: 0,
    playerId,
    seat: playerId - 1,
    level,
    seed,
    state: rules.forPlayer!(state, playerId),
    budgetMs: 10_000,
    nodeBudget: 200,
  });
  return (decision as BotMoveDecision).move;
}

// In the last case the opponent holds two cards, so the seven is expected before the plain cards.
// The loop tries seeds 1 to 3 for both levels.
it.each<[string, string, object]>([
  ["goes out when it can", "S3", { type: "play", card: "S3" }],
  ["keeps the turn for its last card", "S8 S3", { type: "play", card: "S8", lastCard: true }],
  ["holds back who is nearly out", "S7 S3 H3 H4", { type: "play", card: "S7" }],
])("%s", (_, hand, move) => {
  const state = position({ hands: [hand, "D3 D4"] });
  for (const level of ["medium", "expert"] as const) {
    for (let seed = 1; seed < 4; seed++) expect(choiceOf(state, level, seed)).toEqual(move);
  }
});

it("catches a last card that wasn't called, which only an easy bot can overlook", () => {
  const missed = moved(position({ hands: ["S3 H4", "S5 S6 S12"] }), ["S3"]);
  // Easy misses a catch with a chance of 1/3, so about 20 of 30 are expected; the bounds leave
  // room for chance.
  const catches = (level: BotLevel) =>
    Array.from({ length: 30 }, (_, seed) => choiceOf(missed, level, seed + 1)).filter(
      (move) => (move as { type: string }).type === "catch_last_card",
    ).length;
  const [easy, medium, expert] = BOT_LEVELS.map(catches);
  expect([medium, expert]).toEqual([30, 30]);
  expect(easy).toBeGreaterThan(10);
  expect(easy).toBeLessThan(30);
});

it("assumes that a player who had to draw holds no card that would have fitted", () => {
  const state = position({ hands: ["H3 H4", "S3 S4 S5"], stock: "D5 D6 D13" });
  const after = moved(state, ["draw"]);
  const known = knowledgeOf(rules.forPlayer!(after, 2), 2)!;
  for (let deal = 0; deal < 50; deal++) {
    let draws = 0;
    // Fractions of multiples of 0.618 replace the random source, with a different sequence for
    // each deal.
    const { hands, stock } = dealUnseen(known, () => ((deal + 1) * 0.618 * ++draws) % 1);
    expect(hands[0]).toHaveLength(3);
    // No card may be lost or doubled: hands and stock together are the deck without the discard
    // pile.
    expect(new Set([...hands.flat(), ...stock]).size).toBe(52 - after.discard.length);
    const fitting = ["S2", "S12", "H11", "D11", "D9", "C9"].map(cardIndex);
    expect(hands[0]!.filter((card) => fitting.includes(card))).toEqual([]);
  }
});
