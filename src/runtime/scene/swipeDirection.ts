export type SwipeDirection = "up" | "right" | "down" | "left";

/** In screen pixels: less is a tap that has slipped. */
const LEAST_TRAVEL = 16;
/** A finger on its way is taken at its word only when it clearly goes along one axis. */
const CLEAR_RATIO = 2;

/** Where a finger has gone; null while it is too near to tell. */
export function swipeDirection(dx: number, dy: number): SwipeDirection | null {
  if (Math.max(Math.abs(dx), Math.abs(dy)) < LEAST_TRAVEL) return null;
  if (Math.abs(dx) >= Math.abs(dy)) return dx > 0 ? "right" : "left";
  return dy > 0 ? "down" : "up";
}

/** The same before the finger lifts: only what can no longer be meant otherwise. */
export function clearDirection(dx: number, dy: number): SwipeDirection | null {
  const [shorter, longer] = [Math.abs(dx), Math.abs(dy)].sort((a, b) => a - b) as [number, number];
  return longer >= CLEAR_RATIO * shorter ? swipeDirection(dx, dy) : null;
}
