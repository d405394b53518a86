import { squareGrid } from "@/runtime/grid/gridLayout";
import { SIZE } from "../board";

/** The board with a frame for the square names. Sizes are in board units. */
export const BOARD_SIZE = 564;
export const CELL_SIZE = 64;
export const DISC_RADIUS = 0.4 * CELL_SIZE;

export const GRID = squareGrid({ board: BOARD_SIZE, count: SIZE, cell: CELL_SIZE });
