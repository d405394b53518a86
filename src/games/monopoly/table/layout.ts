import { deedPrice, SPACES } from "../board";

/*
 * The board as it is drawn, in board units: forty spaces around a picture. Play runs clockwise from the
 * corner at the bottom right, in both languages.
 */

export const BOARD_SIZE = 768;
/** From the outer edge of the board to the ring of spaces. */
export const BOARD_EDGE = 8;
/** The side of a corner, and the depth of every other space. */
export const CORNER_SIZE = 100;
/** How wide a space is along its side of the board. */
export const TILE_SPAN = (BOARD_SIZE - 2 * BOARD_EDGE - 2 * CORNER_SIZE) / 9;
/** Where the picture in the middle begins. */
export const CENTRE_START = BOARD_EDGE + CORNER_SIZE;
export const CENTRE_SIZE = BOARD_SIZE - 2 * CENTRE_START;

export interface Point {
  x: number;
  y: number;
}

export interface Box extends Point {
  w: number;
  h: number;
}

const SIDE = SPACES / 4;
const FAR = BOARD_SIZE - CENTRE_START;
/** The band with the colour of the district lies along the picture. */
const BAND = 24;

export function spaceRect(position: number): Box {
  const side = Math.floor(position / SIDE);
  const index = position % SIDE;
  if (index === 0) {
    const x = side === 0 || side === 3 ? FAR : BOARD_EDGE;
    const y = side < 2 ? FAR : BOARD_EDGE;
    return { x, y, w: CORNER_SIZE, h: CORNER_SIZE };
  }
  const near = CENTRE_START + (index - 1) * TILE_SPAN;
  const mirrored = BOARD_SIZE - near - TILE_SPAN;
  switch (side) {
    case 0:
      return { x: mirrored, y: FAR, w: TILE_SPAN, h: CORNER_SIZE };
    case 1:
      return { x: BOARD_EDGE, y: mirrored, w: CORNER_SIZE, h: TILE_SPAN };
    case 2:
      return { x: near, y: BOARD_EDGE, w: TILE_SPAN, h: CORNER_SIZE };
    default:
      return { x: FAR, y: near, w: CORNER_SIZE, h: TILE_SPAN };
  }
}

/** Row and column on a grid of eleven by eleven, for the arrow keys. */
export function gridCell(position: number): readonly [row: number, col: number] {
  const index = position % SIDE;
  const last = SIDE;
  switch (Math.floor(position / SIDE)) {
    case 0:
      return [last, last - index];
    case 1:
      return [last - index, 0];
    case 2:
      return [0, index];
    default:
      return [index, last];
  }
}

/** The space under a point of the board; null between and beside them. */
export function spaceAt({ x, y }: Point): number | null {
  for (let position = 0; position < SPACES; position++) {
    const box = spaceRect(position);
    if (x >= box.x && x < box.x + box.w && y >= box.y && y < box.y + box.h) return position;
  }
  return null;
}

/** A space without its band, within a box that begins at 0,0, and the band that every deed has. */
export function partsOf(position: number): { band: Box | null; body: Box } {
  const { w, h } = spaceRect(position);
  const whole = { x: 0, y: 0, w, h };
  if (deedPrice(position) === 0) return { band: null, body: whole };
  switch (Math.floor(position / SIDE)) {
    case 0:
      return { band: { ...whole, h: BAND }, body: { x: 0, y: BAND, w, h: h - BAND } };
    case 1:
      return { band: { ...whole, x: w - BAND, w: BAND }, body: { ...whole, w: w - BAND } };
    case 2:
      return { band: { ...whole, y: h - BAND, h: BAND }, body: { ...whole, h: h - BAND } };
    default:
      return { band: { ...whole, w: BAND }, body: { x: BAND, y: 0, w: w - BAND, h } };
  }
}

/** Players who stand on one space stand side by side, no further apart than this. */
const APART = 20;
/** Below the tokens there is room for a line with the rent. */
const VALUE_ROOM = 37;

/** Where the token stands that is number `rank` of `count` on its space. */
export function tokenSpot(position: number, rank = 0, count = 1): Point {
  const { x, y } = spaceRect(position);
  const { band, body } = partsOf(position);
  const apart = Math.min(APART, body.w / Math.max(2, count));
  return {
    x: x + body.x + body.w / 2 + (rank - (count - 1) / 2) * apart,
    y: y + body.y + (body.h - (band ? VALUE_ROOM : 0)) / 2,
  };
}
