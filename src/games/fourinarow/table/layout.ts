import type { GridLayout } from "@/runtime/grid/gridLayout";
import { COLUMNS, ROWS } from "../board";

/** All lengths are in board units. Discs start to fall in the free strip above the grid. */
export const BOARD_WIDTH = 560;
export const BOARD_HEIGHT = 548;
export const CELL_SIZE = 76;
export const DISC_RADIUS = 29;
export const DROP_START_Y = 34;

export const GRID: GridLayout = {
  rows: ROWS,
  cols: COLUMNS,
  x: (BOARD_WIDTH - COLUMNS * CELL_SIZE) / 2,
  y: 72,
  cell: CELL_SIZE,
  gap: 0,
  reach: 0,
};

const FRAME_MARGIN = 12;
export const FRAME = {
  x: GRID.x - FRAME_MARGIN,
  y: GRID.y - FRAME_MARGIN,
  width: COLUMNS * CELL_SIZE + 2 * FRAME_MARGIN,
  height: ROWS * CELL_SIZE + 2 * FRAME_MARGIN,
  radius: 22,
};

/** Null beside the grid. Any height counts, so that a tap above a column works too. */
export function columnAt({ x, y }: { x: number; y: number }): number | null {
  const column = Math.floor((x - GRID.x) / CELL_SIZE);
  return column >= 0 && column < COLUMNS && y >= 0 && y <= BOARD_HEIGHT ? column : null;
}
