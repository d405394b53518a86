import { POINTS, type Point } from "../board";

/** Sizes are in board units. */
export const BOARD_SIZE = 564;
export const MAN_RADIUS = 27.2;

const STEP = 80;
const MARGIN = 42;
/** Tap radius around a point, and half the size of its keyboard target. */
export const REACH = 36;

interface Place {
  x: number;
  y: number;
}

/** The columns that have a point, for each row of a 7 × 7 grid. */
const LATTICE = [
  [0, 3, 6],
  [1, 3, 5],
  [2, 3, 4],
  [0, 1, 2, 4, 5, 6],
  [2, 3, 4],
  [1, 3, 5],
  [0, 3, 6],
];

export const POINT_GRID: readonly { row: number; col: number }[] = LATTICE.flatMap((cols, row) =>
  cols.map((col) => ({ row, col })),
);

const CENTRES: readonly Place[] = POINT_GRID.map(({ row, col }) => ({
  x: MARGIN + STEP * col,
  y: MARGIN + STEP * row,
}));

export function pointCenter(point: Point): Place {
  return CENTRES[point]!;
}

export function pointAt({ x, y }: Place): Point | null {
  const isNear = (point: Point) => {
    const centre = pointCenter(point);
    return Math.abs(centre.x - x) <= REACH && Math.abs(centre.y - y) <= REACH;
  };
  return POINTS.find(isNear) ?? null;
}
