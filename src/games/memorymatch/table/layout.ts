import type { GridLayout } from "@/runtime/grid/gridLayout";
import type { Spot } from "@/runtime/grid/spots";
import { FACE_COUNT, SIDE } from "../board";

/** Sizes are in board units. */
export const BOARD_SIZE = 520;
const MARGIN = 39;
const CELL = 100;
const GAP = 14;

export const GRID: GridLayout = {
  rows: SIDE,
  cols: SIDE,
  x: MARGIN,
  y: MARGIN,
  cell: CELL,
  gap: GAP,
  reach: MARGIN / 2,
};

/** Slightly larger than a cell; `edge` is the visible side below the card. */
export const CARD = { width: 104, height: 108, edge: 6, radius: 17 };

/** One lamp per pair, in a row above the cards. */
export const LAMPS = Array.from({ length: FACE_COUNT }, (_, index) => ({
  x: 165.5 + index * 27,
  y: 20,
}));
export const LAMP_RADIUS = 6;

export const spotOf = (index: number): Spot => ({
  row: Math.floor(index / SIDE),
  col: index % SIDE,
});
export const indexOf = ({ row, col }: Spot): number => row * SIDE + col;
