import {
  cellAt,
  type GridDirection,
  isOnBoard,
  LINE_DIRECTIONS,
  type Marks,
  runFrom,
  spotsOf,
  withMark,
} from "@/runtime/grid/spots";
import type { PlayerId } from "@/runtime/rules/state";

/** Row 0 is at the top; discs fall towards row 5. */
export const ROWS = 6;
export const COLUMNS = 7;
export const LINE_LENGTH = 4;

export type Board = Marks<PlayerId>;

/** A cell in states and moves. It uses `column`, unlike `Spot`. */
export type Place = { row: number; column: number };

export const FOUR_DIRECTIONS: readonly GridDirection[] = LINE_DIRECTIONS;

export const EMPTY_BOARD: Board = Array.from({ length: ROWS }, () =>
  Array.from({ length: COLUMNS }, () => null),
);

/** Accepts any value, because moves come from outside. */
export function fourInBounds(row: unknown, column: unknown): boolean {
  return isOnBoard(ROWS, COLUMNS, row, column);
}

export const fourCellAt: typeof cellAt<PlayerId> = cellAt;

/** Null for a full or invalid column. */
export function fourLandingRow(board: Board, column: number): number | null {
  if (!fourInBounds(0, column)) return null;
  for (let row = ROWS - 1; row >= 0; row--) if (cellAt(board, row, column) === null) return row;
  return null;
}

/** Returns a new board; a full column changes nothing. */
export function fourDrop(board: Board, column: number, player: PlayerId): Board {
  const row = fourLandingRow(board, column);
  return row === null ? board : withMark(board, row, column, player);
}

/** Landing cells of all columns that aren't full, from left to right. */
export function fourLegalColumns(board: Board): Place[] {
  const places: Place[] = [];
  for (let column = 0; column < COLUMNS; column++) {
    const row = fourLandingRow(board, column);
    if (row !== null) places.push({ column, row });
  }
  return places;
}

/** All lines of four or more through this disc, each sorted by row, then column. */
export function linesThrough(board: Board, { row, column }: Place, player: PlayerId): Place[][] {
  if (cellAt(board, row, column) !== player) return [];
  const spot = { row, col: column };
  return FOUR_DIRECTIONS.map(([down, right]) => [
    spot,
    ...runFrom(board, spot, [down, right], player),
    ...runFrom(board, spot, [-down, -right], player),
  ])
    .filter((line) => line.length >= LINE_LENGTH)
    .map((line) =>
      line
        .sort((a, b) => a.row - b.row || a.col - b.col)
        .map((cell) => ({ row: cell.row, column: cell.col })),
    );
}

/** Whether this disc is part of a line of four. */
export function fourWinsAt(board: Board, row: number, column: number, player: PlayerId): boolean {
  return linesThrough(board, { row, column }, player).length > 0;
}

export function fourHasFour(board: Board, player: PlayerId): boolean {
  return spotsOf(ROWS, COLUMNS).some(({ row, col }) => fourWinsAt(board, row, col, player));
}

export function fourBoardFull(board: Board): boolean {
  return board.every((cells) => cells.every((cell) => cell !== null));
}

export function fourDiscCount(board: Board): number {
  return board.flat().filter((cell) => cell !== null).length;
}
