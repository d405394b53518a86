/*
 * Plays the bot from a fixed position and checks two things: that it takes a garden within reach,
 * and that its endgame is exact. `playOn` makes one complete turn, from the list of actions
 * through `strategy.choose` to `rules.applyMove`, and returns the new state, so the tests can
 * chain turns. The random stream has fixed seed words and the bot's own random values are
 * scripted, which keeps the results repeatable.
 */
import { expect, it } from "vitest";
import { createBudget } from "@/runtime/bots/budget";
import type { BotLevel } from "@/runtime/bots/strategy";
import { openRandomStream } from "@/runtime/random";
import type { GameMove } from "@/runtime/rules/state";
import rules, { type ZedadState } from "./rules";
import { strategy } from "./strategy";
import { position } from "./testPosition";

const LEVELS: BotLevel[] = ["easy", "medium", "expert"];
const { random } = openRandomStream({ algorithm: "xoshiro128**", words: [1, 2, 3, 4] });

/**
 * Applies the bot's move. `careless` makes it overlook gardens and threats; otherwise the random
 * values are constant.
 */
function playOn(state: ZedadState, level: BotLevel, careless = false) {
  const context = { state, playerId: state.turn!, seat: state.turn! - 1, level };
  // `choose` rolls its two lapses before anything else uses the random source, so two leading
  // zeros are meant for these rolls; later draws give 0.9.
  const lapses = careless ? [0, 0] : [];
  const budget = { ...createBudget(60_000, 2_000_000), random: () => lapses.pop() ?? 0.9 };
  const move = strategy.choose(context, strategy.actions(context), budget);
  return rules.applyMove(state, state.turn!, move, random);
}

const WATER_AT_THE_GATE = `
  .......
  .│.....
  .└─┓...
  ...┼...
  .......
  .......
  .......`;

it("waters a garden that it can reach, which only an easy bot can overlook", () => {
  const gardens = (careless: boolean) =>
    LEVELS.map((level) => {
      const after = playOn(position(WATER_AT_THE_GATE), level, careless);
      return after.lastMove!.claimedGardens.length;
    });
  expect(gardens(false)).toEqual([1, 1, 1]);
  expect(gardens(true)).toEqual([0, 1, 1]);
});

it("plays the last tiles perfectly", () => {
  let state = position(WATER_AT_THE_GATE);
  while (state.moveNumber < state.maxMoves - 3) state = playOn(state, "medium");
  // Plain minimax over the remaining tiles: player 1 maximises the final score difference and
  // player 2 minimises it.
  const outcomeOf = (after: ZedadState): number => {
    if (after.turn === null) return after.scores[1]! - after.scores[2]!;
    const actions = rules.legalActions(after, after.turn) as readonly GameMove[];
    const next = actions.map((move) =>
      outcomeOf(rules.applyMove(after, after.turn!, move, random)),
    );
    return after.turn === 1 ? Math.max(...next) : Math.min(...next);
  };
  // A perfect move keeps the value of the position, so both sides must be equal.
  expect(outcomeOf(playOn(state, "expert"))).toBe(outcomeOf(state));
});
