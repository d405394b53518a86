import { SIZE, type Spot } from "./board";

/** The board as it is drawn, in board units. */
export const BOARD_SIZE = 520;
const MARGIN = 20;
const GAP = 10;
export const CELL_SIZE = (BOARD_SIZE - 2 * MARGIN - (SIZE - 1) * GAP) / SIZE;
export const CELL_RADIUS = 12;
/** From one cell to the next. */
const PITCH = CELL_SIZE + GAP;

export interface Point {
  x: number;
  y: number;
}

export function cellRect({ row, col }: Spot): Point & { width: number; height: number } {
  const [x, y] = [MARGIN + col * PITCH, MARGIN + row * PITCH];
  return { x, y, width: CELL_SIZE, height: CELL_SIZE };
}

export function cellCentre(spot: Spot): Point {
  const { x, y } = cellRect(spot);
  return { x: x + CELL_SIZE / 2, y: y + CELL_SIZE / 2 };
}

/** The name of a cell in sets and maps. */
export function cellKey({ row, col }: Spot): string {
  return `${row},${col}`;
}

/** The nearest cell to a point of the board: gaps and margins belong to their neighbours. */
export function cellAtPoint({ x, y }: Point): Spot | null {
  if (Math.min(x, y) < 0 || Math.max(x, y) > BOARD_SIZE) return null;
  const band = (p: number) =>
    Math.min(Math.max(Math.floor((p - MARGIN + GAP / 2) / PITCH), 0), SIZE - 1);
  return { row: band(y), col: band(x) };
}
