import { describe, expect, it } from "vitest";
import { makeRulesRandom } from "@/runtime/random";
import type { GameMove } from "@/runtime/rules/state";
import { candidatesAt, conflicts, type Grid, gridOf, SPOTS } from "./board";
import { dealPuzzle, SUDOKU_PUZZLES } from "./puzzles";
import rules from "./rules";
import { solveGrid } from "./solver";
import { gridWithout, position, random } from "./testPosition";

const fill = (row: unknown, col: unknown, digit: unknown): GameMove => ({
  type: "fill",
  row,
  col,
  digit,
});

describe("the grid", () => {
  /** Counts the solutions, up to two, by brute force. */
  function countSolutions(board: (number | null)[][]): number {
    let tightest: { row: number; col: number; digits: number[] } | null = null;
    for (const { row, col } of SPOTS) {
      if (board[row]![col] !== null) continue;
      const digits = candidatesAt(board, row, col);
      if (!tightest || digits.length < tightest.digits.length) tightest = { row, col, digits };
    }
    if (!tightest) return 1;
    const { row, col, digits } = tightest;
    let found = 0;
    for (const digit of digits) {
      board[row]![col] = digit;
      found += countSolutions(board);
      if (found > 1) break;
    }
    board[row]![col] = null;
    return found;
  }
  const isValid = (board: Grid) =>
    SPOTS.every(({ row, col }) => !conflicts(board, row, col, board[row]![col]!));

  it("has exactly one solution, whichever puzzle is dealt and however it is rotated", () => {
    for (const [index, puzzle] of SUDOKU_PUZZLES.entries()) {
      let draws = 0;
      const source = makeRulesRandom((n) => (draws++ === 0 ? index : random.below(n)));
      const board = dealPuzzle(source);
      expect(board.flat().filter((cell) => cell !== null)).toHaveLength(30);
      expect(countSolutions(board.map((cells) => [...cells]))).toBe(1);
      const solved = solveGrid(board)!;
      expect(isValid(solved)).toBe(true);
      expect(board.flat().every((cell, at) => cell === null || cell === solved.flat()[at])).toBe(
        true,
      );
      expect(puzzle).toHaveLength(81);
    }
  });

  it("is unsolvable if a digit repeats or a cell has no possible digit", () => {
    const repeated = [...gridWithout("00", "01")];
    repeated[0] = [3, 3, ...repeated[0]!.slice(2)];
    expect(solveGrid(repeated)).toBeNull();
    const stuck = gridOf([...`12345678.${".".repeat(72)}`].map((c) => (c === "." ? null : +c)));
    stuck[4]![8] = 9;
    expect(solveGrid(stuck)).toBeNull();
  });
});

describe("a digit", () => {
  it("scores for itself and for every completed row, column and box", () => {
    const cases: [string[], GameMove, number, string[]][] = [
      [["00", "01", "10", "80"], fill(0, 0, 5), 1, []],
      [["00", "80"], fill(0, 0, 5), 3, ["row", "box"]],
      [["00", "88"], fill(0, 0, 5), 4, ["row", "col", "box"]],
    ];
    for (const [cells, move, points, units] of cases) {
      const next = rules.applyMove(position(cells), 1, move, random);
      expect(next).toMatchObject({ scores: { 1: points, 2: 0 }, filled: { 1: 1 }, turn: 2 });
      expect(next.lastMove).toMatchObject({ correct: true, units });
      expect(next.owners[0]![0]).toBe(1);
    }
  });

  // In these cells, two digits are possible without a visible conflict.
  const PAIRS = ["00", "03", "10", "13", "20", "23"];
  const wrongFill = () => {
    const state = position(PAIRS);
    const solved = solveGrid(state.board)!;
    const wrong = rules.legalActions(state, 1) as readonly GameMove[];
    return wrong.find(({ row, col, digit }) => solved[Number(row)]![Number(col)] !== digit)!;
  };

  it("that is wrong leaves the cell empty and counts as a mistake; the third one loses", () => {
    const move = wrongFill();
    const scores = { 1: 40, 2: 0 };
    const first = rules.applyMove(position(PAIRS, { scores }), 1, move, random);
    expect(first).toMatchObject({ mistakes: { 1: 1, 2: 0 }, turn: 2, moveSeq: 1, emptyCount: 6 });
    const last = position(PAIRS, { scores, mistakes: { 1: 2, 2: 0 } });
    const lost = rules.applyMove(last, 1, move, random);
    expect(lost).toMatchObject({ winner: 2, endReason: "mistakes", turn: null });
  });

  it("that the table plays for an absent player scores nothing", () => {
    const state = position(PAIRS, { mistakes: { 1: 2, 2: 0 } });
    const played = (move: GameMove) =>
      rules.applyMove(state, 1, rules.withStandIn!(move, true), random);
    expect(played(wrongFill())).toMatchObject({ phase: "move", mistakes: { 1: 2 }, turn: 2 });
    expect(played(fill(0, 0, 5))).toMatchObject({ scores: { 1: 0 }, filled: { 1: 0 }, turn: 2 });
    const claimed = rules.withStandIn!({ ...wrongFill(), standIn: true }, false);
    expect(rules.applyMove(state, 1, claimed, random).endReason).toBe("mistakes");
  });

  it("that fills the grid ends the game; the points decide", () => {
    const ends: [number, number, unknown][] = [
      [0, 4, "draw"],
      [0, 9, 2],
      [1, 4, 1],
    ];
    for (const [mine, theirs, winner] of ends) {
      const state = position(["44"], { scores: { 1: mine, 2: theirs } });
      const full = rules.applyMove(state, 1, fill(4, 4, 5), random);
      expect(full).toMatchObject({ winner, endReason: "filled", emptyCount: 0 });
    }
  });

  it.each<[string, GameMove]>([
    ["out_of_bounds", fill(9, 0, 10)],
    ["bad_digit", fill(0, 0, 0)],
    ["bad_digit", fill(0, 0, "5")],
    ["cell_filled", fill(1, 1, 5)],
    ["digit_conflict", fill(0, 0, 3)],
    ["unknown_move", { type: "note" }],
  ])("is refused: %s", (code, move) => {
    expect(() => rules.validateMove(position(["00"]), 1, move)).toThrow(`sudoku.errors.${code}`);
  });
});

it.each<[string, object]>([
  ["another mistake limit", { mistakeLimit: 5 }],
  ["a third player's points", { scores: { 1: 0, 2: 0, 3: 0 } }],
  [
    "a grid that can't be filled",
    { board: gridWithout("00").with(8, [3, 4, 5, 2, 8, 6, 1, 7, 1]) },
  ],
  ["nothing left to fill", { board: gridWithout() }],
  ["a last move outside the grid", { lastMove: { row: 9, col: 0, digit: 1, player: 1 } }],
])("refuses a save with %s", (_name, damage) => {
  const state = position(["00", "11"]);
  expect(rules.readState(state)).toEqual(state);
  expect(rules.readState({ ...state, ...damage })).toBeNull();
});
