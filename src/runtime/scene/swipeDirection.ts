import type { Direction } from "../grid/directions";

/** For games in which another swipe mends a wrong one. */
export const CLEAR_SWIPE = { moving: 2, lifted: 1 };
/** In screen pixels: less is a tap that has slipped. */
const LEAST_TRAVEL = 16;

/** Where a finger has gone; null while it is too near to tell, or between two ways. */
export function swipeDirection(dx: number, dy: number, ratio: number): Direction | null {
  const [across, down] = [Math.abs(dx), Math.abs(dy)];
  const longer = Math.max(across, down);
  if (longer < LEAST_TRAVEL || longer < ratio * Math.min(across, down)) return null;
  if (across >= down) return dx > 0 ? "right" : "left";
  return dy > 0 ? "down" : "up";
}
