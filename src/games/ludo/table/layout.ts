import { HOME, TRACK_LENGTH, YARD } from "../board";

/** The board is drawn as a cross on a grid of 11 by 11 cells. Sizes are in board units. */
export const BOARD_SIZE = 620;
export const CELL_SIZE = 52;
const MARGIN = 24;
const LAST_CELL = 10;
const MIDDLE = LAST_CELL / 2;

export interface Point {
  x: number;
  y: number;
}

/** Can be fractional: pieces in a yard stand between cells. */
type Cell = readonly [col: number, row: number];

/**
 * The path through the first corner's quarter. The other quarters are the same, rotated clockwise.
 */
const SIDE: readonly Cell[] = [
  ...[0, 1, 2, 3, 4].map((col): Cell => [col, 4]),
  ...[3, 2, 1, 0].map((row): Cell => [4, row]),
  [5, 0],
];
const YARD_NEAR = 0.85;
const YARD_FAR = 2.15;
const YARD_CELLS: readonly Cell[] = [
  [YARD_NEAR, YARD_NEAR],
  [YARD_FAR, YARD_NEAR],
  [YARD_FAR, YARD_FAR],
  [YARD_NEAR, YARD_FAR],
];
const YARD_MIDDLE = (YARD_NEAR + YARD_FAR) / 2;

export function pieceSpot(corner: number, position: number, piece: number): Point {
  if (position === YARD) return centreOf(turned(YARD_CELLS[piece]!, corner));
  if (position >= TRACK_LENGTH) {
    return centreOf(turned([position - TRACK_LENGTH + 1, MIDDLE], corner));
  }
  const side = Math.floor(position / SIDE.length);
  return centreOf(turned(SIDE[position % SIDE.length]!, corner + side));
}

export function yardCentre(corner: number): Point {
  return centreOf(turned([YARD_MIDDLE, YARD_MIDDLE], corner));
}

/**
 * Pieces at home would overlap, so all but the first are drawn on free squares of the lane behind
 * it. Returns the positions to draw.
 */
export function shownPositions(positions: readonly number[]): number[] {
  const free = [HOME, HOME - 1, HOME - 2, HOME - 3].filter(
    (position) => position === HOME || !positions.includes(position),
  );
  return positions.map((position) => (position === HOME ? free.shift()! : position));
}

function turned([col, row]: Cell, quarters: number): Cell {
  let cell: Cell = [col, row];
  for (let turn = 0; turn < quarters % 4; turn++) cell = [LAST_CELL - cell[1], cell[0]];
  return cell;
}

function centreOf([col, row]: Cell): Point {
  return { x: MARGIN + CELL_SIZE * (col + 0.5), y: MARGIN + CELL_SIZE * (row + 0.5) };
}
