import type { GridLayout } from "@/runtime/grid/gridLayout";
import { SIZE } from "../board";

/** The board as it is drawn, in board units: the squares, and a frame with their names. */
export const BOARD_SIZE = 556;
export const CELL_SIZE = 64;
export const PIECE_SIZE = 1.02 * CELL_SIZE;

const FRAME = (BOARD_SIZE - SIZE * CELL_SIZE) / 2;

export const GRID: GridLayout = {
  rows: SIZE,
  cols: SIZE,
  x: FRAME,
  y: FRAME,
  cell: CELL_SIZE,
  gap: 0,
  reach: 0,
};
