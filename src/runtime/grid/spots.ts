import { type Check, listOf, nullOr, whole } from "@/core/checks";

/** A cell of a board: row 0 is at the top, column 0 at the left, in every language. */
export type Spot = { row: number; col: number };

/** What stands on each cell, row by row; null where nothing does. */
export type Marks<Mark> = readonly (readonly (Mark | null)[])[];

/** Row and column steps: along a row, down a column, and the two diagonals. */
export const LINE_DIRECTIONS = [
  [0, 1],
  [1, 0],
  [1, 1],
  [1, -1],
] as const;

export type Direction = readonly [down: number, right: number];

/** Every cell, top to bottom and left to right. */
export function spotsOf(rows: number, cols: number): Spot[] {
  return Array.from({ length: rows * cols }, (_, index) => ({
    row: Math.floor(index / cols),
    col: index % cols,
  }));
}

/** Whether both are whole numbers of such a board; takes whatever a move may carry. */
export function isOnBoard(rows: number, cols: number, row: unknown, col: unknown): boolean {
  return whole(0, rows - 1)(row) && whole(0, cols - 1)(col);
}

/** The name of a cell in sets and maps. */
export function cellKey({ row, col }: Spot): string {
  return `${row},${col}`;
}

/** Null for an empty cell, and beside the board. */
export function cellAt<Mark>(board: Marks<Mark>, row: number, col: number): Mark | null {
  return board[row]?.[col] ?? null;
}

/** The check of a whole board of such cells; empty ones are null. */
export function boardOf<Mark>(rows: number, cols: number, isMark: Check<Mark>) {
  return listOf(listOf(nullOr(isMark), cols), rows);
}

/** The fields of a cell of such a board, for the table of a record that names one. */
export function spotFields(rows: number, cols: number) {
  return { row: whole(0, rows - 1), col: whole(0, cols - 1) };
}

/** A new board with the one cell set; the other rows are shared. */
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

/** The unbroken run of a mark from beside a cell in one direction, nearest first. */
export function runFrom<Mark>(
  board: Marks<Mark>,
  { row, col }: Spot,
  [down, right]: Direction,
  mark: Mark,
): Spot[] {
  const run: Spot[] = [];
  for (let r = row + down, c = col + right; cellAt(board, r, c) === mark; r += down, c += right) {
    run.push({ row: r, col: c });
  }
  return run;
}
