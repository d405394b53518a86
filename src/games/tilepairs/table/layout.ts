/*
 * Converts between tile positions, numbered row by row, and points on the board, for drawing and
 * for taps.
 */
import { COLUMNS, columnOf, ROWS, rowOf } from "../board";

export const BOARD = { width: 576, height: 404 };
export const TILE = { width: 92, height: 96 };
const MARGIN = 3;
/**
 * Tile size plus a gap of 3: 92 + 3 and 96 + 3.
 */
const PITCH = { x: 95, y: 99 };

export interface Point {
  x: number;
  y: number;
}

export function tileRect(index: number) {
  const x = MARGIN + columnOf(index) * PITCH.x;
  return { x, y: MARGIN + rowOf(index) * PITCH.y, ...TILE };
}

export function tileCentre(index: number): Point {
  const { x, y, width, height } = tileRect(index);
  return { x: x + width / 2, y: y + height / 2 };
}

/** The position at a point. Between two tiles, the nearer one. */
export function positionAt({ x, y }: Point): number {
  // Clamping gives points outside the board to an edge tile: x = -4 leads to column 0.
  const nearest = (at: number, pitch: number, count: number) =>
    Math.min(count - 1, Math.max(0, Math.floor(at / pitch)));
  return nearest(y, PITCH.y, ROWS) * COLUMNS + nearest(x, PITCH.x, COLUMNS);
}
