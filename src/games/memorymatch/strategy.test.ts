/*
 * Plays the bot through scripted positions and checks which cards it may pick, how sure it reports
 * to be and which states it accepts. A test builds its bot with `seat`, then calls `choose` on
 * intermediate states too, because the bot can only remember cards that it was shown there.
 * `chosen` repeats a choice with 60 seeds, so that a test compares the set of possible cards
 * instead of one random pick.
 */
import { expect, it } from "vitest";
import { seededRandom } from "@/runtime/bots/budget";
import type { BotBudget, BotLevel } from "@/runtime/bots/strategy";
import { CARDS, type MemoryMatchState } from "./board";
import rules from "./rules";
import { strategy } from "./strategy";
import { deal, flip } from "./testPosition";

/** Each test uses a new player id, because bots keep their memory per player. */
let lastPlayer = 10;

function seat(level: BotLevel) {
  const [bot, rival] = [++lastPlayer, ++lastPlayer];
  const start = (): MemoryMatchState => {
    const scores = { [bot]: 0, [rival]: 0 };
    return { ...deal(), players: [bot, rival], turn: bot, scores };
  };
  /** Lists all cards that the bot may choose, over many random seeds. */
  const choose = (state: MemoryMatchState, seed = 1) => {
    // One context object serves all the calls below, since `choose` leaves its analysis there for
    // `thinkMs` and `effort`.
    const context = { state: rules.forPlayer!(state, bot), playerId: bot, seat: 0, level };
    const actions = strategy.actions(context);
    const random = seededRandom(seed);
    const budget: BotBudget = {
      random,
      expired: () => false,
      spend: () => false,
      remainingMs: () => 1,
    };
    const move = strategy.choose(context, actions, budget);
    const ms = strategy.thinkMs!(context, actions, move, () => 0, 0);
    return { index: move.index, effort: strategy.effort!(context, actions, move), ms };
  };
  const chosen = (state: MemoryMatchState) =>
    new Set(Array.from({ length: 60 }, (_, seed) => choose(state, seed).index));
  return { start, choose, chosen };
}

it("completes a pair that it has seen, after a short pause", () => {
  const { start, choose } = seat("expert");
  let state = flip(start(), 0);
  choose(state);
  // Card 5 misses card 0, then the rival turns 8 and 6, so the match of card 0 is known when the
  // bot's turn returns.
  state = flip(state, 5, 8, 6);
  const { index, ...certainty } = choose(state);
  expect([0, 8]).toContain(index);
  expect(certainty).toEqual({ effort: 0.1, ms: 650 });
  state = flip(state, index);
  expect(choose(state).index).toBe(8 - index);
});

it("an expert shows no new card while many are unknown", () => {
  const { start, choose, chosen } = seat("expert");
  // Only 2 and 3 are still open when the bot first looks, so 0 and 1 remain unknown to it.
  const state = flip(start(), 0, 1, 2, 3);
  choose(state);
  expect(chosen(flip(state, 4))).toEqual(new Set([2, 3]));
  const medium = seat("medium");
  const same = flip(medium.start(), 0, 1, 2, 3);
  medium.choose(same);
  // The medium level's `blindAt` is never exceeded, so it still prefers a card that it hasn't
  // seen.
  const unseen = CARDS.filter((index) => ![2, 3, 4].includes(index));
  expect(medium.chosen(flip(same, 4))).toEqual(new Set(unseen));
});

it("forgets cards if it misses part of the game", () => {
  const { start, choose, chosen } = seat("expert");
  let state = flip(start(), 0);
  choose(state);
  state = flip(state, 5, 1, 2);
  // A remembered card without a known match scores 2 against 10 for a new one, so its absence
  // shows that the bot still knows it.
  expect(chosen(state)).not.toContain(0);
  // Both players turn two cards each, without the bot being asked for its own.
  state = flip(state, 3, 4, 6, 7);
  expect(chosen(state)).toContain(0);
});

it("refuses a state that contains hidden cards", () => {
  expect(strategy.readState(deal())).toBeNull();
  expect(strategy.readState(rules.forPublic!(deal()))).not.toBeNull();
});
