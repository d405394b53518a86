import { HOME, TRACK_LENGTH, YARD } from "../board";

/** The board as it is drawn, in board units: a cross of eleven cells by eleven. */
export const BOARD_SIZE = 620;
export const CELL_SIZE = 52;
const MARGIN = 24;
const LAST_CELL = 10;
const MIDDLE = LAST_CELL / 2;

export interface Point {
  x: number;
  y: number;
}

/** By column and row; pieces in a yard stand between cells. */
type Cell = readonly [col: number, row: number];

/** The first corner's quarter of the board; the others are the same, turned clockwise. */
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

/** Where a piece stands, by its owner's corner. */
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
 * The positions to draw a player's pieces at: those at home line up in the lane behind the first one,
 * where no other piece stands.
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
