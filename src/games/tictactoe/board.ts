import { cellAt, isOnBoard, type Marks, type Spot, spotsOf } from "@/runtime/grid/spots";
import type { PlayerId } from "@/runtime/rules/state";

/** The board that rules, bot and scene share: 5 by 5, four in a line wins. */
export const SIZE = 5;
export const LINE_LENGTH = 4;

export type Board = Marks<PlayerId>;

/** Every cell, top to bottom and left to right. */
export const SPOTS: readonly Spot[] = spotsOf(SIZE, SIZE);

/** Whether both are whole numbers of the board; takes whatever a move may carry. */
export function inBounds(row: unknown, col: unknown): boolean {
  return isOnBoard(SIZE, SIZE, row, col);
}

/** Every empty cell, top to bottom and left to right. */
export function emptyCells(board: Board): Spot[] {
  return SPOTS.filter(({ row, col }) => cellAt(board, row, col) === null);
}

export function isBoardFull(board: Board): boolean {
  return board.every((cells) => cells.every((cell) => cell !== null));
}
