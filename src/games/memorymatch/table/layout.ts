import type { GridLayout } from "@/runtime/grid/gridLayout";
import type { Spot } from "@/runtime/grid/spots";
import { FACE_COUNT, SIDE } from "../board";

/** The table as it is drawn, in board units. */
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

/** A card is a little larger than its cell; its edge shows below it. */
export const CARD = { width: 104, height: 108, edge: 6, radius: 17 };

/** Above the cards, one lamp for each pair. */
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
