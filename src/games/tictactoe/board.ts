import { cellAt, isOnBoard, type Marks, type Spot, spotsOf } from "@/runtime/grid/spots";
import type { PlayerId } from "@/runtime/rules/state";

/** A 5 × 5 board; four in a row win. */
export const SIZE = 5;
export const LINE_LENGTH = 4;

export type Board = Marks<PlayerId>;

/** Row by row from the top left. */
export const SPOTS: readonly Spot[] = spotsOf(SIZE, SIZE);

/** Accepts unchecked values from a move. */
export function inBounds(row: unknown, col: unknown): boolean {
  return isOnBoard(SIZE, SIZE, row, col);
}

export function emptyCells(board: Board): Spot[] {
  return SPOTS.filter(({ row, col }) => cellAt(board, row, col) === null);
}

export function isBoardFull(board: Board): boolean {
  return board.every((cells) => cells.every((cell) => cell !== null));
}
