import { squareGrid } from "@/runtime/grid/gridLayout";
import type { Spot } from "@/runtime/grid/spots";
import { SIZE } from "../board";

/** The board as it is drawn, in board units: the squares, and a frame with their names. */
export const BOARD_SIZE = 572;
export const CELL_SIZE = 64;
export const PIECE_SIZE = 64;

export const GRID = squareGrid({ board: BOARD_SIZE, count: SIZE, cell: CELL_SIZE });

/** Where a square is drawn on a board that may be turned for its player, and the other way round. */
export function turned({ row, col }: Spot, isTurned: boolean): Spot {
  return isTurned ? { row: SIZE - 1 - row, col: SIZE - 1 - col } : { row, col };
}
