import { type Check, integer, listOf, nullOr } from "@/core/checks";

/** Row 0 is at the top and column 0 at the left, in every language. */
export type Spot = { row: number; col: number };

/** What is on each cell, row by row; null for empty cells. */
export type Marks<Mark> = readonly (readonly (Mark | null)[])[];

/** Row and column steps: along a row, down a column, and the two diagonals. */
export const LINE_DIRECTIONS = [
  [0, 1],
  [1, 0],
  [1, 1],
  [1, -1],
] as const;

export type GridDirection = readonly [down: number, right: number];

/** Row by row. */
export function spotsOf(rows: number, cols: number): Spot[] {
  return Array.from({ length: rows * cols }, (_, index) => ({
    row: Math.floor(index / cols),
    col: index % cols,
  }));
}

/** Accepts unvalidated fields of a move. */
export function isOnBoard(rows: number, cols: number, row: unknown, col: unknown): boolean {
  return integer(0, rows - 1)(row) && integer(0, cols - 1)(col);
}

/** Identifies a cell in sets and maps. */
export function cellKey({ row, col }: Spot): string {
  return `${row},${col}`;
}

/** Null for empty cells and outside the board. */
export function cellAt<Mark>(board: Marks<Mark>, row: number, col: number): Mark | null {
  return board[row]?.[col] ?? null;
}

/** Checks a whole board; empty cells are null. */
export function boardOf<Mark>(rows: number, cols: number, isMark: Check<Mark>) {
  return listOf(listOf(nullOr(isMark), cols), rows);
}

/** Checks for `row` and `col`, to spread into the fields of a record. */
export function spotFields(rows: number, cols: number) {
  return { row: integer(0, rows - 1), col: integer(0, cols - 1) };
}

/** Returns a new board, which shares the other rows. */
export function withMark<Mark>(
  board: Marks<Mark>,
  row: number,
  col: number,
  mark: Mark | null,
): Marks<Mark> {
  return board.map((cells, r) =>
    r === row ? cells.map((cell, c) => (c === col ? mark : cell)) : cells,
  );
}

/**
 * The cells in one direction from a cell that all hold the mark, nearest first; the cell itself
 * isn't included.
 */
export function runFrom<Mark>(
  board: Marks<Mark>,
  { row, col }: Spot,
  [down, right]: GridDirection,
  mark: Mark,
): Spot[] {
  const run: Spot[] = [];
  for (let r = row + down, c = col + right; cellAt(board, r, c) === mark; r += down, c += right) {
    run.push({ row: r, col: c });
  }
  return run;
}
