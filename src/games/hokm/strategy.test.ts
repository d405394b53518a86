/*
 * Asks the bot for decisions in small, fixed positions and compares the card or suit it picks.
 * `choiceOf` hides the other hands through `rules.forPlayer` before calling `decide`, so the bot
 * works from the same view a player gets. The rule-based choices are checked at the medium level;
 * the last test covers the memory of void suits and the fallback when that memory cannot be built.
 */
import { expect, it } from "vitest";
import { decide } from "@/runtime/bots/decide";
import { BOT_LEVELS } from "@/runtime/bots/levels";
import type { BotLevel, BotMoveDecision } from "@/runtime/bots/strategy";
import { openRandomStream } from "@/runtime/random";
import { rememberVoids } from "./memory";
import rules, { type HokmState } from "./rules";
import { strategy } from "./strategy";
import { position } from "./testPosition";

/**
 * Player ids run from 1 to 4 here, so the seat is the id minus one.
 */
function choiceOf(state: HokmState, level: BotLevel, seed = 1): unknown {
  const playerId = state.turn!;
  const decision = decide(strategy, {
    gameId: "hokm",
    matchId: "test",
    seq: 1,
    askedAt: 0,
    playerId,
    seat: playerId - 1,
    level,
    seed,
    state: rules.forPlayer!(state, playerId),
    budgetMs: 10_000,
    nodeBudget: 1000,
  });
  const { move } = decision as BotMoveDecision;
  // A card move has no suit field to return and a trump move has no card, so one expression serves
  // both.
  return move.card ?? move.suit;
}

it("chooses its longest suit as trump", () => {
  const { random } = openRandomStream({ algorithm: "xoshiro128**", words: [1, 2, 3, 4] });
  const opening = rules.initialState([1, 2, 3, 4], {}, random);
  // All seats get the same cards, so it does not matter who was drawn as hakem. Spades score 227
  // and the next best suit 104.
  const hands = opening.hands.map(() => ["S14", "S13", "H2", "D3", "C4"]);
  for (const level of BOT_LEVELS) expect(choiceOf({ ...opening, hands }, level)).toBe("S");
});

// The trick's last card was played just before the bot's turn, so with three cards down the middle
// one is the partner's. In the last row S12 already holds the trick and S9 cannot beat it, so the
// cheap D3 goes.
it.each([
  ["throws away under its partner's trick", "H4 H12 S2", "H6 H14 H5", "H4"],
  ["wastes no trump on its partner's trick", "C5 D9 S3", "H6 H14 H5", "C5"],
  ["takes as cheaply as it can", "H4 H11 H14", "H10", "H11"],
  ["trumps a rival's trick low", "S4 S9 C8", "H10", "S4"],
  ["keeps a trump that would not win", "S4 S9 D3 C8", "H10 D2 S12", "D3"],
])("%s", (_, hand, trick, card) => {
  expect(choiceOf(position({ hand, trick }), "medium")).toBe(card);
});

it("remembers players who couldn't follow a suit", () => {
  const state = position({ hand: "S14 H2 D4", trick: "H5 C3" });
  const voids = rememberVoids(state, state.hands[0]!);
  // Seat 3 answered a heart lead with C3, which proves that it has no hearts.
  expect(voids?.[3]?.has("H")).toBe(true);
  // Emptying the last trick contradicts the played cards. `rememberVoids` then gives null, and the
  // expert must choose as medium does for the same seed.
  const forged = { ...state, lastTrick: { ...state.lastTrick!, plays: [] } };
  expect(rememberVoids(forged, state.hands[0]!)).toBeNull();
  for (let seed = 1; seed < 6; seed++) {
    expect(choiceOf(forged, "expert", seed)).toBe(choiceOf(forged, "medium", seed));
  }
});
