import { cellMeant, type GridLayout, type Point } from "@/runtime/grid/gridLayout";
import { isOnBoard, type Spot } from "@/runtime/grid/spots";
import { ANCHORS, cellOf, colOf, rowOf, SIZE } from "../board";

/** The playing field with a goal strip above and below it. Sizes are in board units. */
export const BOARD = { width: 540, height: 584 };
export const PITCH = 52;
export const FIELD = { left: 36, top: 58, size: SIZE * PITCH };
/** Vertical centres of the goal strips, by seat. */
export const GOAL_BANDS = [37, 547] as const;
const GRID: GridLayout = {
  rows: SIZE,
  cols: SIZE,
  x: FIELD.left,
  y: FIELD.top,
  cell: PITCH,
  gap: 0,
  reach: 0,
};

export function centreOf(cell: number): Point {
  return {
    x: FIELD.left + PITCH * (colOf(cell) + 0.5),
    y: FIELD.top + PITCH * (rowOf(cell) + 0.5),
  };
}

/** The centre of a wall. */
export function anchorPoint({ row, col }: Spot): Point {
  return { x: FIELD.left + PITCH * (col + 1), y: FIELD.top + PITCH * (row + 1) };
}

export function boxAround({ x, y }: Point) {
  return { x: x - PITCH / 2, y: y - PITCH / 2, width: PITCH, height: PITCH };
}

/** Returns the wall position nearest to `point`, or null outside the field. */
export function anchorAt({ x, y }: Point): Spot | null {
  const row = Math.round((y - FIELD.top) / PITCH) - 1;
  const col = Math.round((x - FIELD.left) / PITCH) - 1;
  return isOnBoard(ANCHORS, ANCHORS, row, col) ? { row, col } : null;
}

/** Returns the cell for a tap. Taps near a playable cell select that cell. */
export function cellAt(point: Point, playable: readonly number[]): number | null {
  const spot = cellMeant(GRID, point, ({ row, col }) => playable.includes(cellOf(row, col)));
  return spot && cellOf(spot.row, spot.col);
}
