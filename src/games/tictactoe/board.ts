import type { PlayerId } from "@/runtime/rules/state";

/** The board that rules, bot and scene share: 5 by 5, four in a line wins. */
export const SIZE = 5;
export const LINE_LENGTH = 4;

export type Cell = PlayerId | null;
export type Board = readonly (readonly Cell[])[];
export type Spot = { row: number; col: number };

/** Every cell, top to bottom and left to right. */
export const SPOTS: readonly Spot[] = Array.from({ length: SIZE * SIZE }, (_, index) => ({
  row: Math.floor(index / SIZE),
  col: index % SIZE,
}));

/** Row and column steps: along a row, down a column, and the two diagonals. */
export const LINE_DIRECTIONS = [
  [0, 1],
  [1, 0],
  [1, 1],
  [1, -1],
] as const;

export type Direction = (typeof LINE_DIRECTIONS)[number];

/** Whether both are whole numbers of the board; takes whatever a move may carry. */
export function inBounds(row: unknown, col: unknown): boolean {
  return [row, col].every((n) => Number.isInteger(n) && (n as number) >= 0 && (n as number) < SIZE);
}

export function cellAt(board: Board, row: number, col: number): Cell {
  return board[row]?.[col] ?? null;
}

/** Every empty cell, top to bottom and left to right. */
export function emptyCells(board: Board): Spot[] {
  return SPOTS.filter(({ row, col }) => cellAt(board, row, col) === null);
}

/** A new board with the one cell set; the other rows are shared. */
export function withMark(board: Board, row: number, col: number, player: PlayerId): Board {
  return board.map((cells, r) =>
    r === row ? cells.map((cell, c) => (c === col ? player : cell)) : cells,
  );
}

/** The player's unbroken run from beside a cell in one direction, nearest first. */
export function runFrom(
  board: Board,
  { row, col }: Spot,
  [down, right]: readonly [number, number],
  player: PlayerId,
): Spot[] {
  const run: Spot[] = [];
  for (let r = row + down, c = col + right; cellAt(board, r, c) === player; r += down, c += right) {
    run.push({ row: r, col: c });
  }
  return run;
}

export function isBoardFull(board: Board): boolean {
  return board.every((cells) => cells.every((cell) => cell !== null));
}
