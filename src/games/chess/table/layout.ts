import { squareGrid } from "@/runtime/grid/gridLayout";
import { SIZE } from "../board";

/** All lengths are in board units. */
export const BOARD_SIZE = 556;
export const CELL_SIZE = 64;
export const PIECE_SIZE = 1.02 * CELL_SIZE;

export const GRID = squareGrid({ board: BOARD_SIZE, count: SIZE, cell: CELL_SIZE });
