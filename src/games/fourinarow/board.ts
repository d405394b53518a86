import {
  cellAt,
  type Direction,
  isOnBoard,
  LINE_DIRECTIONS,
  type Marks,
  runFrom,
  spotsOf,
  withMark,
} from "@/runtime/grid/spots";
import type { PlayerId } from "@/runtime/rules/state";

/** The upright board that rules, bot and scene share: row 0 is at the top, discs fall to row 5. */
export const ROWS = 6;
export const COLUMNS = 7;
export const LINE_LENGTH = 4;

export type Board = Marks<PlayerId>;

/** A cell as this game names it, in states and moves. */
export type Place = { row: number; column: number };

export const FOUR_DIRECTIONS: readonly Direction[] = LINE_DIRECTIONS;

export const EMPTY_BOARD: Board = Array.from({ length: ROWS }, () =>
  Array.from({ length: COLUMNS }, () => null),
);

/** Whether both are whole numbers of the board; takes whatever a move may carry. */
export function fourInBounds(row: unknown, column: unknown): boolean {
  return isOnBoard(ROWS, COLUMNS, row, column);
}

export const fourCellAt: typeof cellAt<PlayerId> = cellAt;

/** Where a disc comes to rest; null for a full column, or none of the board's. */
export function fourLandingRow(board: Board, column: number): number | null {
  if (!fourInBounds(0, column)) return null;
  for (let row = ROWS - 1; row >= 0; row--) if (cellAt(board, row, column) === null) return row;
  return null;
}

/** The board with the disc dropped; a full column leaves it as it is. */
export function fourDrop(board: Board, column: number, player: PlayerId): Board {
  const row = fourLandingRow(board, column);
  return row === null ? board : withMark(board, row, column, player);
}

/** The columns with room, left to right, each with its landing row. */
export function fourLegalColumns(board: Board): Place[] {
  const places: Place[] = [];
  for (let column = 0; column < COLUMNS; column++) {
    const row = fourLandingRow(board, column);
    if (row !== null) places.push({ column, row });
  }
  return places;
}

/** The lines of four or more through a disc, each by row and then column. */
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

/** The disc on this cell stands in a line of four. */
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
