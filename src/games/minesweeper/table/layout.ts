import type { GridLayout } from "@/runtime/grid/gridLayout";
import { SIDE } from "../board";

/** In board units. */
export const BOARD_SIZE = 594;
export const CELL_SIZE = 57;
const GAP = 3;
/** The rows and columns begin here; half a gap lies on either side of a cell. */
const EDGE = 27;

export const GRID: GridLayout = {
  rows: SIDE,
  cols: SIDE,
  x: EDGE + GAP / 2,
  y: EDGE + GAP / 2,
  cell: CELL_SIZE,
  gap: GAP,
  reach: EDGE,
};

/** The plate under the cells. */
export const PANEL = { x: 19, y: 19, size: 556, radius: 18 };
