import { type Cell, COLS, ROWS } from "../arena";

/** In board units. The real height depends on the screen. */
export const BOARD = { width: 400, height: 720 };

/** Position of the grid, in board units. */
export interface BoardLayout {
  cell: number;
  x: number;
  y: number;
}

/** Space that the HUD and the pad cover on each side, in board units. */
export interface Margins {
  top: number;
  bottom: number;
  side: number;
}

/** The largest grid that fits between the margins. */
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
