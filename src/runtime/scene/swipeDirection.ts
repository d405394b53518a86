import type { Direction } from "../grid/directions";

/** For games in which the next swipe can correct a wrong one. */
export const CLEAR_SWIPE = { moving: 2, lifted: 1 };
/** In screen pixels. A shorter movement is a tap. */
const MIN_TRAVEL = 16;

/** Null if the movement is too short, or too diagonal for `ratio`. */
export function swipeDirection(dx: number, dy: number, ratio: number): Direction | null {
  const [across, down] = [Math.abs(dx), Math.abs(dy)];
  const longer = Math.max(across, down);
  if (longer < MIN_TRAVEL || longer < ratio * Math.min(across, down)) return null;
  if (across >= down) return dx > 0 ? "right" : "left";
  return dy > 0 ? "down" : "up";
}
