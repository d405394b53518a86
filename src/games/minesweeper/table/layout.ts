import type { GridLayout } from "@/runtime/grid/gridLayout";
import { SIDE } from "../board";

/** In board units. */
export const BOARD_SIZE = 594;
export const CELL_SIZE = 57;
const GAP = 3;
/** The offset of the first row and column. Cells are centred between the gaps. */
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

/** The panel behind the cells. */
export const PANEL = { x: 19, y: 19, size: 556, radius: 18 };
