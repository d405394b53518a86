import { FINAL_SQUARE, type LinkKind } from "../board";

/** Ten rows of ten squares, with the start area below the first one. Sizes are in board units. */
export const BOARD = { width: 620, height: 630 };
export const CELL_SIZE = 54;
const SIDE = 10;
const GRID = { x: 40, y: 34 };
const START: Point = { x: 67, y: 604 };
/** Offset from the centre for pawns that share a square. */
const SHARED_OFFSET = 10;

export interface Point {
  x: number;
  y: number;
}

/**
 * Square 1 is at the lower left, and the rows alternate in direction. Not mirrored in right-to-left
 * languages.
 */
export function squareCell(square: number): { row: number; col: number } {
  if (square < 1 || square > FINAL_SQUARE) {
    throw new RangeError(`Square ${square} is outside 1-${FINAL_SQUARE}.`);
  }
  const rowFromBottom = Math.floor((square - 1) / SIDE);
  const along = (square - 1) % SIDE;
  return {
    row: SIDE - 1 - rowFromBottom,
    col: rowFromBottom % 2 === 0 ? along : SIDE - 1 - along,
  };
}

export function squareCentre(square: number): Point {
  const { row, col } = squareCell(square);
  return { x: GRID.x + (col + 0.5) * CELL_SIZE, y: GRID.y + (row + 0.5) * CELL_SIZE };
}

/** Returns where a pawn is drawn. Position 0 is the start area. */
export function pawnSpot(position: number, seat: number, pawnsThere: number): Point {
  const { x, y } = position === 0 ? START : squareCentre(position);
  if (pawnsThere < 2) return { x, y };
  const [right, down] = [seat % 2 === 0 ? -1 : 1, seat < 2 ? -1 : 1];
  return { x: x + right * SHARED_OFFSET, y: y + down * SHARED_OFFSET };
}

const MAX_SWAY = 58;
const SWAY_SHARE = 0.2;
/** Number of half waves in a snake's body. */
const BENDS = 2.5;

/** Returns the points along a ladder (straight) or a snake (wavy). */
export function linkPath(from: number, to: number, kind: LinkKind, segments = 16): Point[] {
  const [start, end] = [squareCentre(from), squareCentre(to)];
  const [dx, dy] = [end.x - start.x, end.y - start.y];
  const length = Math.hypot(dx, dy) || 1;
  const sway = kind === "snake" ? Math.min(MAX_SWAY, SWAY_SHARE * length) : 0;
  return Array.from({ length: segments + 1 }, (_, index) => {
    const share = index / segments;
    const aside = Math.sin(BENDS * Math.PI * share) * Math.sin(Math.PI * share) * sway;
    return {
      x: start.x + dx * share - (dy / length) * aside,
      y: start.y + dy * share + (dx / length) * aside,
    };
  });
}
