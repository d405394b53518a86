import { deedPrice, SPACES } from "../board";

/*
 * The geometry of the board, in board units: forty spaces around a picture. Play runs clockwise
 * from the bottom right corner, in both languages.
 */

export const BOARD_SIZE = 768;
export const BOARD_EDGE = 8;
/** The side of a corner space, and the depth of all others. */
export const CORNER_SIZE = 100;
/** The width of a space along its side of the board. */
export const TILE_SPAN = (BOARD_SIZE - 2 * BOARD_EDGE - 2 * CORNER_SIZE) / 9;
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
/** The depth of the band with the district's colour, on the inner side of a space. */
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

/** Row and column in a grid of 11 × 11, for keyboard navigation. */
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

/** The space at a point of the board, or null. */
export function spaceAt({ x, y }: Point): number | null {
  for (let position = 0; position < SPACES; position++) {
    const box = spaceRect(position);
    if (x >= box.x && x < box.x + box.w && y >= box.y && y < box.y + box.h) return position;
  }
  return null;
}

/** The areas of a space in its own coordinates. Spaces with a deed have a band. */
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

const APART = 20;
/** The space left free below the tokens, for the rent. */
const VALUE_ROOM = 32;

/** The place of a token on its space. `rank` is its index among the `count` tokens there. */
export function tokenSpot(position: number, rank = 0, count = 1): Point {
  const { x, y } = spaceRect(position);
  const { band, body } = partsOf(position);
  const apart = Math.min(APART, body.w / Math.max(2, count));
  return {
    x: x + body.x + body.w / 2 + (rank - (count - 1) / 2) * apart,
    y: y + body.y + (body.h - (band ? VALUE_ROOM : 0)) / 2,
  };
}
