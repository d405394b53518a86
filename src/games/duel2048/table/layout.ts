import { SIDE } from "../board";

export const BOARD_SIZE = 520;
export const CELL = 106;
const MARGIN = 30;
const PITCH = 118;
/** A tile is as wide as its cell. Its edge and shadow extend below it. */
export const TILE = { width: CELL, height: 112 };

export interface Point {
  x: number;
  y: number;
}

export function cellCentre(cell: number): Point {
  const [row, col] = [Math.floor(cell / SIDE), cell % SIDE];
  return { x: MARGIN + PITCH * col + CELL / 2, y: MARGIN + PITCH * row + CELL / 2 };
}
