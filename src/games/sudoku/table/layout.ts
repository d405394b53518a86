/*
 * Splits the board into margins and cells: 540 - 2 * 18 leaves 504, so nine cells get 56 each.
 */
import type { GridLayout } from "@/runtime/grid/gridLayout";
import { SIZE } from "../board";

/** Sizes are in board units. */
export const BOARD_SIZE = 540;
export const MARGIN = 18;
export const CELL_SIZE = (BOARD_SIZE - 2 * MARGIN) / SIZE;

export const GRID: GridLayout = {
  rows: SIZE,
  cols: SIZE,
  x: MARGIN,
  y: MARGIN,
  cell: CELL_SIZE,
  gap: 0,
  reach: MARGIN,
};
