/*
 * Checks the duel rules on small hand-drawn boards: what a swap is worth, how a cascade runs, how
 * boards are dealt, when the game ends, and which moves and saves are refused. Cells are numbered
 * row by row, seven to a row, so cell 8 lies below cell 1. `falling` scripts the die that picks
 * new gems, which makes cascades predictable, while other draws come from a seeded stream.
 */
import { describe, expect, it } from "vitest";
import { openRandomStream, type RulesRandom } from "@/runtime/random";
import type { GameMove } from "@/runtime/rules/state";
import { boardMatches, legalSwaps, swapValue } from "./board";
import { freshBoard } from "./cascade";
import rules from "./rules";
import { boardOf, position } from "./testPosition";

const { random } = openRandomStream({ algorithm: "xoshiro128**", words: [1, 2, 3, 4] });
const swap = (from: unknown, to: unknown): GameMove => ({ type: "swap", from, to });

/** New gems repeat this sequence of kinds. */
function falling(...kinds: number[]): RulesRandom {
  let next = 0;
  // Kinds count from 0 but a die counts from 1, hence the + 1. The counter wraps, so a short list
  // can feed a long cascade.
  return { ...random, rollDie: () => kinds[next++ % kinds.length]! + 1 };
}

/** The only legal swap is cell 1 with the cell below it, which makes a line of three. */
const THREE = boardOf("525", ".5.");
const QUIET = boardOf();

// Each removed gem counts 10 and longer lines add a bonus: four give 40 + 20 = 60, five give 50 +
// 50 = 100. In the corner both lines share cell 2, so five gems are removed, not six, for 50
// points.
it.each([
  ["three", boardOf("525", ".5."), [1, 8], 30],
  ["four", boardOf("5.55", ".5."), [1, 8], 60],
  ["five", boardOf("55.550", "..5"), [2, 9], 100],
  ["two lines of four", boardOf("5255", "2522"), [1, 8], 120],
  ["a corner of two lines", boardOf("00.0", "..0", "..0"), [2, 3], 50],
  ["the same gem twice", boardOf("55."), [0, 1], 0],
  ["only two", boardOf("52.", ".5."), [1, 8], 0],
  ["the ends of two rows", boardOf("......5", "5"), [6, 7], 0],
] as const)("gives the points for %s", (_, board, [from, to], value) => {
  expect(swapValue(board, from, to)).toBe(value);
});

describe("a cascade", () => {
  it("multiplies the points of each step, and after the eighth deals a new board", () => {
    // With kind 4 falling every time, the top row matches again after each step. The multiplier
    // grows to 3 and stays there: 30 + 60 + 6 × 90 = 630.
    const after = rules.applyMove(position(THREE), 1, swap(1, 8), falling(4));
    const { steps, ...move } = after.lastMove!;
    expect(steps.map(({ points }) => points)).toEqual([30, 60, 90, 90, 90, 90, 90, 90]);
    // Even the eighth step leaves a line, so the limit ends the cascade, not a lack of matches.
    expect(steps[7]!.board.slice(0, 3)).toEqual([4, 4, 4]);
    expect(move).toEqual({ from: 1, to: 8, player: 1, points: 630, refreshed: true });
    expect(after).toMatchObject({ turn: 2, scores: { 1: 630, 2: 0 }, turnsLeft: { 1: 11, 2: 12 } });
    expect(boardMatches(after.board).removed).toEqual([]);
  });

  it("gems fall, and each column is filled from below", () => {
    const board = boardOf(".......", ".......", "..505..", "...5...");
    // The swap lifts the 5 from cell 24 into row 2 and completes cells 16 to 18. The 0 it
    // displaces ends up at the bottom of column 3.
    const { lastMove } = rules.applyMove(position(board), 1, swap(17, 24), falling(0, 1, 2));
    const [first] = lastMove!.steps;
    expect(first!.removed).toEqual([16, 17, 18]);
    // Read from top to bottom: the new gem, two gems that fell by one row, and the gem of the
    // bottom row, which stays.
    const columns = [2, 3, 4].map((col) => [0, 1, 2, 3].map((row) => first!.board[7 * row + col]));
    expect(columns).toEqual([
      [0, 2, 3, 5],
      [1, 3, 4, 0],
      [2, 4, 5, 1],
    ]);
  });

  it("deals a new board if no swap is possible", () => {
    // The kinds 0, 1, 2 that refill the first three cells turn the board into `QUIET`, so the
    // cascade stops after one step and no legal swap is left.
    const { lastMove, board } = rules.applyMove(position(THREE), 1, swap(1, 8), falling(0, 1, 2));
    expect(lastMove).toMatchObject({ refreshed: true, points: 30 });
    expect(lastMove!.steps[0]!.board).toEqual(QUIET);
    expect(legalSwaps(board).length).toBeGreaterThan(0);
  });
});

it("deals boards without complete lines but with a possible swap, and has a fixed one as a fallback", () => {
  for (let deal = 0; deal < 200; deal++) {
    const board = freshBoard(random);
    expect(boardMatches(board).removed).toEqual([]);
    expect(legalSwaps(board).length).toBeGreaterThan(0);
  }
  let drawn = 0;
  // Steers each deal towards `QUIET`, which has no lines but no legal swap either, so the attempts
  // fail.
  const unlucky = <Kind>(kinds: readonly Kind[]) => {
    const kind = QUIET[drawn++ % 49] as Kind;
    return kinds.includes(kind) ? kind : kinds[0]!;
  };
  const board = freshBoard({ ...random, oneOf: unlucky });
  // Eight full boards of 49 draws fail, then the fallback takes 45 draws, four fewer than it has
  // cells: 437 in all.
  expect(drawn).toBe(8 * 49 + 45);
  expect(swapValue(board, 1, 8)).toBeGreaterThan(0);
});

it.each([
  [30, "draw"],
  [29, 1],
  [31, 2],
] as const)("ends with the last swap: 30 points against %i", (rival, winner) => {
  // After 23 swaps this one is the 24th and last. It brings exactly 30 points, as the refill
  // matches nothing.
  const last = { moveNumber: 23, turnsLeft: { 1: 1, 2: 0 }, scores: { 1: 0, 2: rival } };
  const over = rules.applyMove(position(THREE, last), 1, swap(1, 8), falling(0, 1, 2));
  expect(over).toMatchObject({ winner, endReason: "complete", turn: null, moveNumber: 24 });
});

// Consecutive numbers aren't enough: cell 6 ends the first row and 7 starts the second, while 1
// and 9 touch only diagonally. Cell 48 is the last one, so 49 is out of bounds.
it.each([
  ["not_in_match", 3, swap(1, 8)],
  ["not_your_turn", 2, swap(1, 8)],
  ["unknown_move", 1, { type: "jump" }],
  ["out_of_bounds", 1, swap(-1, 0)],
  ["out_of_bounds", 1, swap(48, 49)],
  ["out_of_bounds", 1, swap(1.5, "2")],
  ["not_adjacent", 1, swap(6, 7)],
  ["not_adjacent", 1, swap(1, 9)],
  ["no_match", 1, swap(0, 1)],
])("refuses %s", (code, player, move) => {
  const refusal = `match3.errors.${code}`;
  const state = position(THREE);
  expect(() => rules.validateMove(state, player, move)).toThrow(refusal);
  expect(() => rules.applyMove(state, player, move, random)).toThrow(refusal);
});

it.each([
  ["a seventh kind", { board: boardOf("6") }],
  ["a missing gem", { board: QUIET.slice(1) }],
  ["a stranger's points", { scores: { 1: 0, 2: 0, 3: 0 } }],
  ["too many swaps", { turnsLeft: { 1: 13, 2: 12 } }],
  ["a turn of a player without swaps left", { turnsLeft: { 1: 0, 2: 12 } }],
  ["a running game without a turn", { turn: null }],
  ["a move without steps", { lastMove: { from: 1, to: 8, player: 1, points: 30 } as never }],
])("refuses a save with %s", (_, damage) => {
  // Each row overrides one field, so a single bad value has to be enough for null.
  expect(rules.readState({ ...position(THREE), ...damage })).toBeNull();
});
