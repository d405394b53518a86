import type { Point } from "@/runtime/grid/gridLayout";
import { hexCorners, nearestCell } from "@/runtime/grid/hexagons";
import { CELLS, type Cell, type Seat } from "../board";

/** The board as it is drawn, in board units: a hexagonal slab that lies on a side. */
export const BOARD = { width: 720, height: 656 };
export const MIDDLE: Point = { x: 360, y: 320 };
/** From the centre of a cell to its corners, of which one is on top. */
export const RADIUS = 55;
const CELL_WIDTH = RADIUS * Math.sqrt(3);
const ROW_PITCH = 1.5 * RADIUS;

/** From the middle of the slab to its sides, beyond the outer cells. */
export const APOTHEM = 5.5 * RADIUS + 14;

/** Whose the sides of the slab are, if anybody's, clockwise from the lower right one. */
export const SIDE_OWNERS: readonly (Seat | null)[] = [null, 1, 0, null, 1, 0];

/** Along the two sides that a seat joins, the one where it starts first, just within the rim. */
export function sideLines(seat: Seat): [from: Point, to: Point][] {
  const corners = hexCorners(MIDDLE, (APOTHEM - 6) / Math.cos(Math.PI / 6));
  // A little short of the corners, which are round.
  const between = (a: Point, b: Point, share: number) => ({
    x: a.x + (b.x - a.x) * share,
    y: a.y + (b.y - a.y) * share,
  });
  const lines = SIDE_OWNERS.flatMap((owner, side): [Point, Point][] => {
    const [from, to] = [corners[side]!, corners[(side + 1) % 6]!];
    return owner === seat ? [[between(from, to, 0.12), between(from, to, 0.88)]] : [];
  });
  return seat === 0 ? lines : lines.reverse();
}

export function cellCentre({ q, r }: Cell): Point {
  return { x: MIDDLE.x + CELL_WIDTH * (q + r / 2), y: MIDDLE.y + ROW_PITCH * r };
}

/** The outline of a cell, or of a smaller one in its middle. */
export function cellCorners(cell: Cell, size = 1): Point[] {
  return hexCorners(cellCentre(cell), RADIUS * size, 30);
}

export function cellAt(point: Point): Cell | null {
  return nearestCell(CELLS, cellCentre, point, RADIUS);
}

/** Where the keyboard meets a cell: its rows lie half a cell apart, so two columns make one. */
export function targetPlace({ q, r }: Cell) {
  const { x, y } = cellCentre({ q, r });
  const [width, height] = [CELL_WIDTH, ROW_PITCH];
  return { row: r, col: 2 * q + r, x: x - width / 2, y: y - height / 2, width, height };
}

export function cellOfTarget(row: number, col: number): Cell {
  return { q: (col - row) / 2, r: row };
}
