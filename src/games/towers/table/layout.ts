import type { Point } from "@/runtime/grid/gridLayout";
import { hexCorners, nearestCell } from "@/runtime/grid/hexagons";
import { CELLS, type Cell, type Seat } from "../board";

/** Sizes are in board units. The board is a hexagon with a flat top. */
export const BOARD = { width: 720, height: 656 };
export const MIDDLE: Point = { x: 360, y: 320 };
/** Distance from a cell's centre to its corners. Cells have a corner at the top. */
export const RADIUS = 55;
const CELL_WIDTH = RADIUS * Math.sqrt(3);
const ROW_PITCH = 1.5 * RADIUS;

/** Distance from the board's centre to its sides. */
export const APOTHEM = 5.5 * RADIUS + 14;

/** The seat that owns each side of the board, or null; clockwise from the lower right side. */
export const SIDE_OWNERS: readonly (Seat | null)[] = [null, 1, 0, null, 1, 0];

/** Returns lines along the seat's two sides, its first edge first. */
export function sideLines(seat: Seat): [from: Point, to: Point][] {
  const corners = hexCorners(MIDDLE, (APOTHEM - 6) / Math.cos(Math.PI / 6));
  // Shorten the lines, because the board's corners are round.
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

/** `size` scales the outline around the cell's centre. */
export function cellCorners(cell: Cell, size = 1): Point[] {
  return hexCorners(cellCentre(cell), RADIUS * size, 30);
}

export function cellAt(point: Point): Cell | null {
  return nearestCell(CELLS, cellCentre, point, RADIUS);
}

/**
 * Grid position of the cell's keyboard target. Rows are offset by half a cell, so each cell counts
 * as two columns.
 */
export function targetPlace({ q, r }: Cell) {
  const { x, y } = cellCentre({ q, r });
  const [width, height] = [CELL_WIDTH, ROW_PITCH];
  return { row: r, col: 2 * q + r, x: x - width / 2, y: y - height / 2, width, height };
}

export function cellOfTarget(row: number, col: number): Cell {
  return { q: (col - row) / 2, r: row };
}
