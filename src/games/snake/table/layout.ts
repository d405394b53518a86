import { type Cell, COLS, ROWS } from "../arena";

/** The board's own width; its height follows the phone. */
export const BOARD = { width: 400, height: 720 };

/** Where the cells lie, in board units. */
export interface BoardLayout {
  cell: number;
  x: number;
  y: number;
}

/** What lies over the board on each side, in board units. */
export interface Margins {
  top: number;
  bottom: number;
  side: number;
}

/** As large as it fits between what stands above and below. */
export function boardLayout(
  width: number,
  height: number,
  { top, bottom, side }: Margins,
): BoardLayout {
  const [roomX, roomY] = [width - 2 * side, height - top - bottom];
  const cell = Math.max(1, Math.min(roomX / COLS, roomY / ROWS));
  return {
    cell,
    x: (width - COLS * cell) / 2,
    y: top + Math.max(0, (roomY - ROWS * cell) / 2),
  };
}

export function cellMiddle({ cell, x, y }: BoardLayout, at: Cell): Cell {
  return { x: x + (at.x + 0.5) * cell, y: y + (at.y + 0.5) * cell };
}
