import { FINAL_SQUARE, type LinkKind } from "../board";

/** The board as it is drawn, in board units: ten rows of ten, and the start below the first square. */
export const BOARD = { width: 620, height: 630 };
export const CELL_SIZE = 54;
const SIDE = 10;
const GRID = { x: 40, y: 34 };
const START: Point = { x: 67, y: 604 };
/** Pawns that share a square stand towards the corners of it. */
const SHARED_OFFSET = 10;

export interface Point {
  x: number;
  y: number;
}

/** Square 1 lies at the lower left; the rows run to and fro, and never mirror. */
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

/** Where a pawn stands; 0 is the start, off the board. */
export function pawnSpot(position: number, seat: number, pawnsThere: number): Point {
  const { x, y } = position === 0 ? START : squareCentre(position);
  if (pawnsThere < 2) return { x, y };
  const [right, down] = [seat % 2 === 0 ? -1 : 1, seat < 2 ? -1 : 1];
  return { x: x + right * SHARED_OFFSET, y: y + down * SHARED_OFFSET };
}

const MOST_SWAY = 58;
const SWAY_SHARE = 0.2;
/** Half waves of a snake's body. */
const BENDS = 2.5;

/** Points from the centre of one square to another's: a ladder is straight, a snake winds. */
export function linkPath(from: number, to: number, kind: LinkKind, segments = 16): Point[] {
  const [start, end] = [squareCentre(from), squareCentre(to)];
  const [dx, dy] = [end.x - start.x, end.y - start.y];
  const length = Math.hypot(dx, dy) || 1;
  const sway = kind === "snake" ? Math.min(MOST_SWAY, SWAY_SHARE * length) : 0;
  return Array.from({ length: segments + 1 }, (_, index) => {
    const share = index / segments;
    const aside = Math.sin(BENDS * Math.PI * share) * Math.sin(Math.PI * share) * sway;
    return {
      x: start.x + dx * share - (dy / length) * aside,
      y: start.y + dy * share + (dx / length) * aside,
    };
  });
}
