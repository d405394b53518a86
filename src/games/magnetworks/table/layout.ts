/*
 * Computes where a room lies on the board and converts between cell numbers and board points.
 * Cells count row by row from the top left.
 */
import type { BoardMargins } from "@/runtime/solo/boardMargins";
import type { WorkshopRoom } from "../room";

export const BOARD = { width: 420, height: 820 };
const SIDE = 12;

/** Position of the room, in board units. */
export interface WorkshopLayout {
  x: number;
  y: number;
  cell: number;
}

/** The largest room that fits between the margins. */
export function workshopBoardLayout(
  { width, height }: WorkshopRoom,
  boardHeight: number,
  { top, bottom, unit }: BoardMargins,
): WorkshopLayout {
  // At least 1, so that the cell size stays positive when the margins use up the height.
  // `cellAtPoint` divides by it.
  const room = Math.max(1, boardHeight - top - bottom - 2 * SIDE * unit);
  // The tighter side decides. At height 820 with margins 60 and 180 and unit 1.2, a 6 by 8 room
  // gets min(391.2 / 6, 551.2 / 8) = 65.2.
  const cell = Math.min((BOARD.width - 2 * SIDE * unit) / width, room / height);
  return {
    cell,
    x: (BOARD.width - width * cell) / 2,
    y: top + SIDE * unit + Math.max(0, (room - height * cell) / 2),
  };
}

export function cellMiddle(
  { x, y, cell: side }: WorkshopLayout,
  { width }: WorkshopRoom,
  cell: number,
): { x: number; y: number } {
  return {
    x: x + ((cell % width) + 0.5) * side,
    y: y + (Math.floor(cell / width) + 0.5) * side,
  };
}

/** Null outside the room. */
export function cellAtPoint(
  { x, y, cell }: WorkshopLayout,
  { width, height }: WorkshopRoom,
  point: { x: number; y: number },
): number | null {
  const column = Math.floor((point.x - x) / cell);
  const row = Math.floor((point.y - y) / cell);
  // Without the column check, a point right of the room would count as a cell of the next row.
  return column < 0 || column >= width || row < 0 || row >= height ? null : row * width + column;
}
