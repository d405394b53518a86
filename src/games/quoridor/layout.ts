import type { Spot } from "@/runtime/grid/spots";
import { ANCHORS, colOf, rowOf, SIZE } from "./board";

/** The board as it is drawn, in board units: the field with a goal band above and below it. */
export const BOARD = { width: 540, height: 584 };
export const PITCH = 52;
export const FIELD = { left: 36, top: 58, size: SIZE * PITCH };
/** The middles of the goal bands of seat 0 and seat 1. */
export const GOAL_BANDS = [37, 547] as const;
/** How far from the only playable cell nearby a tap still means it. */
const CELL_REACH = 0.75 * PITCH;

export interface Point {
  x: number;
  y: number;
}

export function centreOf(cell: number): Point {
  return {
    x: FIELD.left + PITCH * (colOf(cell) + 0.5),
    y: FIELD.top + PITCH * (rowOf(cell) + 0.5),
  };
}

/** The point where four cells meet, on which a wall has its middle. */
export function anchorPoint({ row, col }: Spot): Point {
  return { x: FIELD.left + PITCH * (col + 1), y: FIELD.top + PITCH * (row + 1) };
}

export function boxAround({ x, y }: Point) {
  return { x: x - PITCH / 2, y: y - PITCH / 2, width: PITCH, height: PITCH };
}

/** The nearest place for a wall; null beside the field. */
export function anchorAt({ x, y }: Point): Spot | null {
  return spotWithin(
    ANCHORS,
    Math.round((y - FIELD.top) / PITCH) - 1,
    Math.round((x - FIELD.left) / PITCH) - 1,
  );
}

/** The cell that a tap means: fingers are wide, so the only playable cell nearby also counts. */
export function cellAt(point: Point, playable: readonly number[]): number | null {
  const spot = spotWithin(
    SIZE,
    Math.floor((point.y - FIELD.top) / PITCH),
    Math.floor((point.x - FIELD.left) / PITCH),
  );
  const under = spot && spot.row * SIZE + spot.col;
  if (under !== null && playable.includes(under)) return under;
  const near = playable.filter((cell) => {
    const { x, y } = centreOf(cell);
    return Math.hypot(x - point.x, y - point.y) <= CELL_REACH;
  });
  return near.length === 1 ? near[0]! : under;
}

function spotWithin(size: number, row: number, col: number): Spot | null {
  return row >= 0 && row < size && col >= 0 && col < size ? { row, col } : null;
}
