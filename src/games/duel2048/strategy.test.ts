/*
 * Checks the bot's choices, board ratings and thinking time on fixed boards. Contexts are built by
 * hand with only the fields the strategy reads. Where chance plays a part, the seeds or draws are
 * fixed, so the results are repeatable.
 */
import { expect, it } from "vitest";
import { createBudget } from "@/runtime/bots/budget";
import type { BotLevel } from "@/runtime/bots/strategy";
import type { Board } from "./board";
import type { Duel2048State } from "./state";
import { boardValue, strategy } from "./strategy";

const racer = { score: 0, moves: 10, largest: 64, finished: false };

function contextOf(privateBoard: Board, level: BotLevel, rivalDone = false) {
  const racers = { 1: racer, 2: { ...racer, finished: rivalDone } };
  const state = { players: [1, 2], phase: "race", privateBoard, racers };
  return { state: state as unknown as Duel2048State, playerId: 1, seat: 0, level };
}

/**
 * Counts the chosen directions over 200 seeds, which shows how often a level strays from the best
 * slide.
 */
function shares(board: Board, level: BotLevel) {
  const counts = { up: 0, right: 0, down: 0, left: 0 };
  for (let seed = 1; seed <= 200; seed++) {
    const context = contextOf(board, level);
    const budget = createBudget(1000, 1000, () => 0, seed);
    counts[strategy.choose(context, strategy.actions(context), budget).direction] += 1;
  }
  return counts;
}

/** The largest tile stays in its corner, unless the player slides down. */
const ORDERED = [64, 32, 8, 2, 4, 2, 0, 0, 0, 0, 0, 0, 2, 0, 0, 0];

it("keeps the largest tile in its corner, more reliably at higher levels", () => {
  const astray = (["easy", "medium", "expert"] as const).map(
    (level) => shares(ORDERED, level).down,
  );
  // Sliding down would move the 64 out of the top left corner.
  expect(astray[2]).toBe(0);
  expect(astray[0]).toBeGreaterThan(astray[1]!);
});

it("avoids slides after which the next tile can block the board", () => {
  // Only one cell would be left, and neither a 2 nor a 4 could merge there.
  const last = [8, 16, 8, 16, 16, 8, 16, 8, 8, 16, 8, 16, 16, 8, 16, 0];
  // Both possible tiles block the board, so the full cost of 10,000 applies.
  expect(boardValue(last, 0)).toBeLessThan(-9000);
  // Cell 11 is above the free cell. With a 2 there, a new 2 can merge and only a 4 blocks, which
  // costs a tenth: 1,000.
  expect(boardValue(last.with(11, 2), 0)).toBeGreaterThan(-2000);
});

it("decides faster when its rival has finished, and reads only its own board", () => {
  const think = (rivalDone: boolean) => {
    const context = contextOf(ORDERED, "medium", rivalDone);
    const actions = strategy.actions(context);
    return strategy.thinkMs!(context, actions, actions[0]!, () => 0.5, 0);
  };
  // 160 + 120 * 0.5 = 220.
  expect(think(true)).toBe(220);
  // Seven of 16 cells are filled, so the time is at least 450 + 650 * 0.4375, about 734.
  expect(think(false)).toBeGreaterThan(500);
  expect(strategy.readState({ players: [1, 2], privateBoard: [] })).toBeNull();
});
