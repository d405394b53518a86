/** Sheets are swiped down, drawers to the left. */
export type DismissDirection = "down" | "left";

export interface DismissDrag {
  pointerId: number;
  startX: number;
  startY: number;
  /** Distance in pixels that the panel has moved. */
  distance: number;
  /** The panel's length in the direction of the swipe. */
  size: number;
}

const MIN_PX = 48;
const MAX_PX = 120;
const SHARE_OF_PANEL = 0.25;

/** Returns how far the panel follows the pointer. */
export function followDistance(
  drag: DismissDrag,
  direction: DismissDirection,
  point: { clientX: number; clientY: number },
): number {
  const travel = direction === "down" ? point.clientY - drag.startY : drag.startX - point.clientX;
  return Math.min(Math.max(travel, 0), drag.size);
}

/** Whether the panel closes if it is released now. Otherwise it moves back. */
export function leavesOnRelease({ distance, size }: DismissDrag): boolean {
  return distance >= Math.min(MAX_PX, Math.max(MIN_PX, SHARE_OF_PANEL * size));
}
