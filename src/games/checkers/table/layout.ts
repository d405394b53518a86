import { squareGrid } from "@/runtime/grid/gridLayout";
import type { Spot } from "@/runtime/grid/spots";
import { SIZE } from "../board";

/** All lengths are in board units. */
export const BOARD_SIZE = 572;
export const CELL_SIZE = 64;
export const PIECE_SIZE = 64;

export const GRID = squareGrid({ board: BOARD_SIZE, count: SIZE, cell: CELL_SIZE });

/** Converts between board and screen squares, in either direction. */
export function turned({ row, col }: Spot, isTurned: boolean): Spot {
  return isTurned ? { row: SIZE - 1 - row, col: SIZE - 1 - col } : { row, col };
}
