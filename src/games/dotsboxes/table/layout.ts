import type { Spot } from "@/runtime/grid/spots";
import type { Line } from "../board";

/** All lengths are in board units. */
export const BOARD_SIZE = 564;
export const PITCH = 96;
const MARGIN = 42;
const LINE_WIDTH = 9;
/** Maximum distance of a tap from its line. */
const PICK_RADIUS = 0.46 * PITCH;

interface Point {
  x: number;
  y: number;
}

export function dotAt({ row, col }: Spot): Point {
  return { x: MARGIN + PITCH * col, y: MARGIN + PITCH * row };
}

export function boxCentre(box: Spot): Point {
  const { x, y } = dotAt(box);
  return { x: x + PITCH / 2, y: y + PITCH / 2 };
}

/** `x` and `y` are the centre. */
export function edgeRect(line: Line, length = PITCH, breadth = LINE_WIDTH) {
  const { x, y } = dotAt(line);
  return line.orientation === "h"
    ? { x: x + PITCH / 2, y, width: length, height: breadth }
    : { x, y: y + PITCH / 2, width: breadth, height: length };
}

/**
 * The box of the line's button for keyboards and screen readers; `x` and `y` are its upper left
 * corner.
 */
export function edgeHitRect(line: Line) {
  const { x, y, width, height } = edgeRect(line, 0.72 * PITCH, 0.34 * PITCH);
  return { x: x - width / 2, y: y - height / 2, width, height };
}

/** Null when no line is near enough. */
export function nearestLine(lines: readonly Line[], point: Point): Line | null {
  let nearest: Line | null = null;
  let least = PICK_RADIUS;
  for (const line of lines) {
    const distance = distanceTo(line, point);
    if (distance >= least) continue;
    nearest = line;
    least = distance;
  }
  return nearest;
}

function distanceTo(line: Line, { x, y }: Point): number {
  const from = dotAt(line);
  const [along, aside] =
    line.orientation === "h" ? [x - from.x, y - from.y] : [y - from.y, x - from.x];
  return Math.hypot(Math.max(-along, along - PITCH, 0), aside);
}
