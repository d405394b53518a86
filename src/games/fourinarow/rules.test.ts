/*
 * Checks the rules from outside, through `applyMove`, `validateMove`, `checkResult` and
 * `readState`. Positions come either from drawings, whose last group is the bottom row, or from a
 * string of columns played in turn. The cases cover wins, the draw, untouched input states,
 * refusal codes and damaged saves.
 */
import { describe, expect, it } from "vitest";
import { openRandomStream } from "@/runtime/random";
import type { GameMove } from "@/runtime/rules/state";
import rules from "./rules";
import { drawing, position } from "./testPosition";

/**
 * Fixed seed words make the stream repeatable; `dropDisc` itself takes no random source.
 */
const { random } = openRandomStream({ algorithm: "xoshiro128**", words: [1, 2, 3, 4] });

/**
 * `column` is unknown so that the refusal cases can send strings and undefined.
 */
const drop = (column: unknown): GameMove => ({ type: "drop", column });

describe("winning", () => {
  // Each expected line lists cells as row then column, so "23" is row 2, column 3. In the fourth
  // case the disc at row 5, column 3 also completes 20 31 42 53, but only the row is recorded.
  it.each([
    ["a row of six", "RRR.RRG", 3, "50 51 52 53 54 55"],
    ["a column", "R...... R...... R......", 0, "20 30 40 50"],
    ["an anti-diagonal", "..RG... .RGG... RGGG...", 3, "23 32 41 50"],
    [
      "the row alone where a diagonal is made too",
      "R...... GR..... GGR.... RRR.GGG",
      3,
      "50 51 52 53",
    ],
    ["the last disc", ".RRRGRG RGRGRGR RGRGRGR GRGRGRG GRGRGRG RGRGRGR", 0, "00 01 02 03"],
  ])("records %s", (_name, rows, column, line) => {
    const ended = rules.applyMove(drawing(rows), 1, drop(column), random);
    const cells = ended.winningCells.map((cell) => `${cell.row}${cell.column}`).join(" ");
    expect(cells).toBe(line);
    expect(ended).toMatchObject({ winner: 1, endReason: "connect", turn: null, legalMoves: [] });
  });

  it("is a draw if the board is full without a line", () => {
    const nearly = drawing(".GRGRGR RGRGRGR GRGRGRG GRGRGRG RGRGRGR RGRGRGR");
    // Column 0 has the one empty cell, so this drop fills the board.
    const full = rules.applyMove(nearly, 1, drop(0), random);
    expect(rules.checkResult(full)).toMatchObject({ finished: true, draw: true });
  });
});

it("drops a disc onto the others, and doesn't modify the previous state", () => {
  // Both earlier discs are in column 3, at rows 5 and 4, so the next one lands on row 3.
  const before = position("33");
  const after = rules.applyMove(before, 1, drop(3), random);
  expect(after.lastMove).toEqual({ row: 3, column: 3, player: 1 });
  expect(after).toMatchObject({ redCount: 2, goldCount: 1, emptyCount: 39, turn: 2, moveSeq: 1 });
  expect(before.board[3]![3]).toBeNull();
});

describe("refusals", () => {
  // Some cases break two rules at once to fix the order of the checks: player 3 in a finished game
  // gets "game_over", and player 2 out of turn gets "not_your_turn" although column 9 doesn't
  // exist.
  it.each([
    ["game_over", position("", { phase: "finished", turn: null, winner: 1 }), 3, drop(0)],
    ["not_in_match", position(""), 3, drop(0)],
    ["not_your_turn", position(""), 2, drop(9)],
    ["column_out_of_bounds", position(""), 1, drop("3")],
    ["column_out_of_bounds", position(""), 1, drop(7)],
    ["column_out_of_bounds", position(""), 1, drop(undefined)],
    ["column_full", position("000000"), 1, drop(0)],
    ["unknown_move", position(""), 1, { type: "jump" }],
  ])("%s", (code, state, player, move) => {
    const refusal = `fourinarow.errors.${code}`;
    expect(() => rules.validateMove(state, player, move as GameMove)).toThrow(refusal);
    expect(() => rules.applyMove(state, player, move as GameMove, random)).toThrow(refusal);
  });
});

it.each([
  [
    "a disc that hangs in the air",
    { board: [[1, ...Array(6).fill(null)], ...Array(5).fill(Array(7).fill(null))] },
  ],
  [
    "a running game with a line",
    { board: [...Array(5).fill(Array(7).fill(null)), [1, 1, 1, 1, null, null, null]] },
  ],
  ["a running game that nobody plays", { turn: null }],
  ["an end without an outcome", { phase: "finished", turn: null }],
  ["a stranger's turn", { turn: 3 }],
])("reads no save with %s", (_name, damage) => {
  // The damage overwrites fields of a valid state, so the refusal comes from that damage alone.
  expect(rules.readState({ ...position("33"), ...damage })).toBeNull();
});
