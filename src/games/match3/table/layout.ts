import { cellCentre, type GridLayout, type Point } from "@/runtime/grid/gridLayout";
import { SIDE, spotOf } from "../board";

/** The board as it is drawn, in board units. */
export const BOARD_SIZE = 490;
export const CELL = BOARD_SIZE / SIDE;

export const GRID: GridLayout = {
  rows: SIDE,
  cols: SIDE,
  x: 0,
  y: 0,
  cell: CELL,
  gap: 0,
  reach: 0,
};

export const centreOf = (cell: number): Point => cellCentre(GRID, spotOf(cell));
