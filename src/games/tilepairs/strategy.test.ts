/*
 * Checks which pairs the bot picks at each level, how long it thinks and which views it accepts.
 * The choices are repeated over fixed seeds, so the comparison between levels gives the same
 * result on each run.
 */
import { expect, it } from "vitest";
import { createBudget } from "@/runtime/bots/budget";
import type { BotLevel } from "@/runtime/bots/strategy";
import { freePairs, withoutPair } from "./board";
import type { TilePairsState } from "./state";
import { strategy } from "./strategy";

// biome-ignore format: a board, row by row. Only the pair of ones opens another pair.
const TILES = [
  1, 2, 3, 3, 2, 1,
  4, 5, 6, 6, 7, 4,
  8, 9, 10, 10, 11, 8,
  5, 12, 7, 9, 11, 12,
];

/**
 * Builds only the fields that the bot reads, seen by player 1 during a race.
 */
function contextOf(privateBoard: readonly (number | null)[], level: BotLevel) {
  const clock = { key: "race:0", opensAtMs: 0, closesAtMs: 1 };
  const phase: TilePairsState["phase"] = "race";
  const racers = { 1: { pairs: 0 }, 2: { pairs: 0 } };
  const state = { players: [1, 2], phase, myPlayer: 1, privateBoard, clock, racers };
  return { state, playerId: 1, seat: 0, level };
}

function openedBy(level: BotLevel): number[] {
  const context = contextOf(TILES, level);
  const actions = strategy.actions(context);
  // Seeds 1 to 100 give one choice each. The result lists how many pairs are free after each
  // choice.
  return Array.from({ length: 100 }, (_, seed) => {
    const { pair } = strategy.choose(
      context,
      actions,
      createBudget(1000, 1000, () => 0, seed + 1),
    );
    return freePairs(withoutPair(TILES, pair)).length;
  });
}

it("takes the pair that frees the most others, more reliably at higher levels", () => {
  // Tries each free pair to find the highest count that one move can leave.
  const best = Math.max(
    ...freePairs(TILES).map((pair) => freePairs(withoutPair(TILES, pair)).length),
  );
  const missed = (["easy", "medium", "expert"] as const).map(
    (level) => openedBy(level).filter((count) => count < best).length,
  );
  // The expert's tolerance is 0, so not one of its 100 choices may fall short.
  expect(missed[2]).toBe(0);
  expect(missed[0]).toBeGreaterThan(missed[1]!);
});

it("takes longer to find the only pair, and sees nothing before the start", () => {
  // Only the two ones remain, so there is a single action.
  const context = contextOf(
    TILES.map((kind) => (kind === 1 ? kind : null)),
    "easy",
  );
  const actions = strategy.actions(context);
  // 3300 base, nothing from the random span, and 3 missing pairs at 500 each: 3300 + 1500 = 4800.
  expect(strategy.thinkMs!(context, actions, actions[0]!, () => 0, 0)).toBe(4800);
  const { state } = context;
  // A race with an empty board is refused, while the same board is fine in the starting phase
  // below.
  expect(strategy.readState({ ...state, privateBoard: [] })).toBeNull();
  const starting = { ...state, phase: "starting" as const, privateBoard: [], clock: null };
  expect(strategy.readState(starting)).toBe(starting);
  expect(strategy.actions({ ...context, state: starting })).toEqual([]);
});
