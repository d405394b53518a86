import { type Spot, spotsOf } from "./spots";

/** In board units. */
export interface GridLayout {
  rows: number;
  cols: number;
  /** Upper left corner of the first cell. */
  x: number;
  y: number;
  /** Side length of a cell. */
  cell: number;
  /** Distance between two cells. */
  gap: number;
  /** How far outside the grid a tap still counts. */
  reach: number;
}

export interface Point {
  x: number;
  y: number;
}

/** Centres square cells without gaps on a square board. */
export function squareGrid({
  board,
  count,
  cell,
}: Record<"board" | "count" | "cell", number>): GridLayout {
  const frame = (board - count * cell) / 2;
  return { rows: count, cols: count, x: frame, y: frame, cell, gap: 0, reach: 0 };
}

export function cellRect(
  { x, y, cell, gap }: GridLayout,
  { row, col }: Spot,
): Point & { width: number; height: number } {
  const pitch = cell + gap;
  return { x: x + col * pitch, y: y + row * pitch, width: cell, height: cell };
}

export function cellCentre(grid: GridLayout, spot: Spot): Point {
  const { x, y } = cellRect(grid, spot);
  return { x: x + grid.cell / 2, y: y + grid.cell / 2 };
}

/** The cell nearest to the point; null if the point is farther outside than `reach`. */
export function cellAtPoint(grid: GridLayout, point: Point): Spot | null {
  const row = indexAt(grid, point.y - grid.y, grid.rows);
  const col = indexAt(grid, point.x - grid.x, grid.cols);
  return row === null || col === null ? null : { row, col };
}

/** Largest distance, in cells, between a tap and the centre of a playable cell nearby. */
const FINGER_REACH = 0.75;

/**
 * The tapped cell, or the only playable cell nearby if the tapped one isn't playable, because
 * fingers are wide.
 */
export function cellMeant(
  grid: GridLayout,
  point: Point,
  isPlayable: (spot: Spot) => boolean,
): Spot | null {
  const under = cellAtPoint(grid, point);
  if (under && isPlayable(under)) return under;
  const near = spotsOf(grid.rows, grid.cols).filter((spot) => {
    const { x, y } = cellCentre(grid, spot);
    const isNear = Math.hypot(x - point.x, y - point.y) <= FINGER_REACH * (grid.cell + grid.gap);
    return isNear && isPlayable(spot);
  });
  return near.length === 1 ? near[0]! : under;
}

/** Each half of a gap belongs to the cell beside it. */
function indexAt({ cell, gap, reach }: GridLayout, at: number, count: number): number | null {
  const pitch = cell + gap;
  if (at < -reach || at >= count * pitch - gap + reach) return null;
  return Math.min(Math.max(Math.floor((at + gap / 2) / pitch), 0), count - 1);
}
