/** A sheet is dragged down, a drawer toward the physical left. */
export type DismissDirection = "down" | "left";

export interface DismissDrag {
  pointerId: number;
  startX: number;
  startY: number;
  /** How far the panel has followed the pointer, in pixels. */
  distance: number;
  /** The panel's length along the drag. */
  size: number;
}

const LEAST_PX = 48;
const MOST_PX = 120;
const SHARE_OF_PANEL = 0.25;

/** How far the panel follows a pointer that has come to this point. */
export function followDistance(
  drag: DismissDrag,
  direction: DismissDirection,
  point: { clientX: number; clientY: number },
): number {
  const travel = direction === "down" ? point.clientY - drag.startY : drag.startX - point.clientX;
  return Math.min(Math.max(travel, 0), drag.size);
}

/** Whether a panel let go here leaves; otherwise it springs back. */
export function leavesOnRelease({ distance, size }: DismissDrag): boolean {
  return distance >= Math.min(MOST_PX, Math.max(LEAST_PX, SHARE_OF_PANEL * size));
}
