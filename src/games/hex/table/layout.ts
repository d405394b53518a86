import type { Point } from "@/runtime/grid/gridLayout";
import { hexCorners, nearestCell } from "@/runtime/grid/hexagons";
import type { Spot } from "@/runtime/grid/spots";
import { EDGES, type Seat, SPOTS } from "../board";

/** All lengths are in board units. Each column is half a cell lower than the one before. */
export const RADIUS = 30;
const ROW_PITCH = RADIUS * Math.sqrt(3);
const COLUMN_PITCH = 1.5 * RADIUS;
const LEFT = 66;
const TOP = 36;
export const BOARD = { width: 582, height: Math.round(2 * TOP + 16 * ROW_PITCH) };
/** Maximum distance of a tap from the centre of its cell. */
export const CELL_REACH = 28.5;

export function cellCentre({ row, col }: Spot): Point {
  return { x: LEFT + COLUMN_PITCH * col, y: TOP + ROW_PITCH * (0.5 + row + col / 2) };
}

export function cellBox(spot: Spot) {
  const { x, y } = cellCentre(spot);
  const [width, height] = [COLUMN_PITCH, ROW_PITCH];
  return { x: x - width / 2, y: y - height / 2, width, height };
}

/** Null in the gaps between cells and outside the board. */
export function cellAt(point: Point): Spot | null {
  return nearestCell(SPOTS, cellCentre, point, CELL_REACH);
}

/**
 * Sides of the edge cells that face outwards, by the corner where they start: 0 is the lower right,
 * 1 the bottom, and so on.
 */
const SIDES: readonly { near: readonly number[]; far: readonly number[] }[] = [
  { near: [4, 5], far: [1, 2] },
  { near: [3, 2], far: [0, 5] },
];

/** Slightly outside the cells. */
const RAIL_RADIUS = RADIUS + 2;

/** The coloured lines along a seat's two edges. */
export function edgeLines(seat: Seat): [from: Point, to: Point][] {
  return (["near", "far"] as const).flatMap((edge) =>
    EDGES[seat]![edge].flatMap((cell) => {
      const corners = hexCorners(cellCentre(SPOTS[cell]!), RAIL_RADIUS);
      return SIDES[seat]![edge].map((side): [Point, Point] => [
        corners[side]!,
        corners[(side + 1) % 6]!,
      ]);
    }),
  );
}
