import type { PlayerId } from "@/runtime/rules/state";

/** The grid that rules, bot and board share: 5 by 5, four in a line wins. */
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

/** Whether both are whole numbers of the grid; takes whatever a move may carry. */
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

/** Whether the mark on this cell stands in a line of four or more. */
export function completesLine(board: Board, row: number, col: number, player: PlayerId): boolean {
  if (cellAt(board, row, col) !== player) return false;
  return LINE_DIRECTIONS.some(([down, right]) => {
    const ahead = runFrom(board, { row, col }, [down, right], player).length;
    const behind = runFrom(board, { row, col }, [-down, -right], player).length;
    return 1 + ahead + behind >= LINE_LENGTH;
  });
}

/** Whether the player has a line of four or more anywhere. */
export function hasLine(board: Board, player: PlayerId): boolean {
  return board.some((cells, row) => cells.some((_, col) => startsLine(board, row, col, player)));
}

/** Runs are counted only from their first cell, so that each is walked once. */
function startsLine(board: Board, row: number, col: number, player: PlayerId): boolean {
  if (cellAt(board, row, col) !== player) return false;
  return LINE_DIRECTIONS.some(
    ([down, right]) =>
      cellAt(board, row - down, col - right) !== player &&
      1 + runFrom(board, { row, col }, [down, right], player).length >= LINE_LENGTH,
  );
}

export function isBoardFull(board: Board): boolean {
  return board.every((cells) => cells.every((cell) => cell !== null));
}
