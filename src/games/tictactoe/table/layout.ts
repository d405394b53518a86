/*
 * Holds the measures that painting, hit testing and image placement share.
 */
import type { GridLayout } from "@/runtime/grid/gridLayout";
import { SIZE } from "../board";

/** Sizes are in board units. */
export const BOARD_SIZE = 520;
const MARGIN = 20;
const GAP = 10;
/**
 * With five cells a side this is (520 - 40 - 40) / 5 = 88.
 */
export const CELL_SIZE = (BOARD_SIZE - 2 * MARGIN - (SIZE - 1) * GAP) / SIZE;
export const CELL_RADIUS = 12;

export const GRID: GridLayout = {
  rows: SIZE,
  cols: SIZE,
  x: MARGIN,
  y: MARGIN,
  cell: CELL_SIZE,
  gap: GAP,
  reach: MARGIN,
};
