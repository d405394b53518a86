import { type Spot, spotsOf } from "./spots";

/** Where the cells of a board with rows and columns lie, in board units. */
export interface GridLayout {
  rows: number;
  cols: number;
  /** The upper left corner of the first cell. */
  x: number;
  y: number;
  /** The side of a cell. */
  cell: number;
  /** Between two cells. */
  gap: number;
  /** How far beside the outer cells a tap still means them. */
  reach: number;
}

export interface Point {
  x: number;
  y: number;
}

/** Squares without gaps in the middle of a square board; what is left around them is its frame. */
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

/** The nearest cell to a point of the board; null farther away than the reach. */
export function cellAtPoint(grid: GridLayout, point: Point): Spot | null {
  const row = indexAt(grid, point.y - grid.y, grid.rows);
  const col = indexAt(grid, point.x - grid.x, grid.cols);
  return row === null || col === null ? null : { row, col };
}

/** How far from the middle of the only playable cell nearby a tap still means it, in cells. */
const FINGER_REACH = 0.75;

/** The cell that a tap means: fingers are wide, so the only playable cell nearby also counts. */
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

/** Half a gap belongs to the cell on either side. */
function indexAt({ cell, gap, reach }: GridLayout, at: number, count: number): number | null {
  const pitch = cell + gap;
  if (at < -reach || at >= count * pitch - gap + reach) return null;
  return Math.min(Math.max(Math.floor((at + gap / 2) / pitch), 0), count - 1);
}
