/*
 * Exercises the rules through their public functions: wins, draws and resignation, the refusal of
 * moves, and the reading of saved states. Positions are written as five groups of five characters,
 * top row first, in which X belongs to player 1 and O to player 2. `position` turns them into a
 * state, and its second argument overrides single fields.
 */
import { describe, expect, it } from "vitest";
import { openRandomStream } from "@/runtime/random";
import type { GameMove } from "@/runtime/rules/state";
import rules from "./rules";
import { position } from "./testPosition";

/**
 * Fixed seed words make every run draw the same numbers.
 */
const { random } = openRandomStream({ algorithm: "xoshiro128**", words: [1, 2, 3, 4] });

/**
 * The `unknown` parameters let the refusal cases pass fractions, strings and missing values as a
 * cell.
 */
const place = (row: unknown, col: unknown): GameMove => ({ type: "move", row, col });
const EMPTY = "..... ..... ..... ..... .....";

describe("winning", () => {
  // Each case fills one cell as player 1. The first joins two pairs and must record all five
  // cells; the second completes a row and a column at once and keeps the row; the third is played
  // at the bottom of its line; the fourth fills the board and must still count as a win, not a
  // draw.
  it.each([
    ["five in a row", "XX.XX OO.OO ..... ..... .....", [0, 2], ["00", "01", "02", "03", "04"]],
    ["a row before a column", ".XXX. X.... X.... X.... .....", [0, 0], ["00", "01", "02", "03"]],
    ["an anti-diagonal", "....X ...X. ..X.. ..... .....", [3, 1], ["04", "13", "22", "31"]],
    ["the last empty cell", "XXX.O OOXOX XXOOX OOXXO XOOXO", [0, 3], ["00", "01", "02", "03"]],
  ])("records %s", (_name, rows, [row, col], line) => {
    const won = rules.applyMove(position(rows), 1, place(row, col), random);
    expect(won).toMatchObject({ winner: 1, endReason: "connect", turn: null, legalMoves: [] });
    // Cells become strings such as "04", compared in order, so the sorting of the line is tested
    // too.
    expect(won.winningCells.map((cell) => `${cell.row}${cell.col}`)).toEqual(line);
    expect(rules.checkResult(won).rankings).toEqual([1, 2]);
  });

  it("is a draw if the board is full without a line", () => {
    // One cell is still empty here, so the game must not count as finished before that cell is
    // filled.
    const nearly = position("XXOO. OOXXO XXOOX OOXXO XXOOX");
    expect(rules.checkResult(nearly).finished).toBe(false);
    const full = rules.applyMove(nearly, 1, place(0, 4), random);
    expect(rules.checkResult(full)).toMatchObject({ finished: true, draw: true });
  });

  it("a player can resign out of turn, which doesn't change the position", () => {
    const before = position("X.... ..... ..... ..... .....", { turn: 2 });
    const after = rules.applyMove(before, 1, { type: "resign" }, random);
    expect(after).toMatchObject({ winner: 2, endReason: "resign", board: before.board });
    // `moveSeq` must stay as it was, because a resignation places no mark.
    expect(after.moveSeq).toBe(before.moveSeq);
  });
});

describe("refusals", () => {
  // The first and third cases break two rules at once and so fix the order of the checks: a
  // finished game is reported before a stranger, and the wrong turn before a cell off the board.
  const over = position(EMPTY, { phase: "finished", turn: null, winner: 1 });
  it.each([
    ["game_over", over, 3, place(0, 0)],
    ["not_in_match", position(EMPTY), 3, place(0, 0)],
    ["not_your_turn", position(EMPTY), 2, place(9, 9)],
    ["out_of_bounds", position(EMPTY), 1, place(1.5, 0)],
    ["out_of_bounds", position(EMPTY), 1, place("2", 0)],
    ["out_of_bounds", position(EMPTY), 1, place(0, undefined)],
    ["out_of_bounds", position(EMPTY), 1, place(5, 0)],
    ["cell_occupied", position("O.... ..... ..... ..... ....."), 1, place(0, 0)],
    ["unknown_move", position(EMPTY), 1, { type: "jump" }],
  ])("%s", (code, state, player, move) => {
    const refusal = `tictactoe.errors.${code}`;
    // Both entry points must refuse with the same code, so `applyMove` cannot be used to skip
    // validation.
    expect(() => rules.validateMove(state, player, move as GameMove)).toThrow(refusal);
    expect(() => rules.applyMove(state, player, move as GameMove, random)).toThrow(refusal);
  });
});

describe("saved positions", () => {
  it("recalculates derived fields", () => {
    // The overrides are deliberately false: one X stands on the board, not 9, and 25 - 2 = 23
    // cells are empty. The first legal move is column 2, since columns 0 and 1 of the top row are
    // taken.
    const state = position("XO... ..... ..... ..... .....", { xCount: 9, legalMoves: [] });
    expect(state).toMatchObject({ xCount: 1, oCount: 1, emptyCount: 23, counts: { 1: 1, 2: 1 } });
    expect(state.legalMoves[0]).toEqual({ row: 0, col: 2 });
  });

  it.each([
    ["a full board with a player to move", { board: Array(5).fill(Array(5).fill(1)) }],
    ["a sixth row", { board: Array(6).fill(Array(5).fill(null)) }],
    ["a stranger's mark", { board: Array(5).fill([3, null, null, null, null]) }],
    ["a stranger as winner", { winner: 3 }],
  ])("refuses %s", (_name, damage) => {
    // The damage replaces one field of an otherwise sound position, so the refusal comes from that
    // field.
    expect(rules.readState({ ...position(EMPTY), ...damage })).toBeNull();
  });
});
