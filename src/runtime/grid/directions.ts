import { oneOf } from "@/core/checks";

/**
 * Directions on the screen, clockwise. Boards are never mirrored, even in right-to-left languages.
 */
export type Direction = "up" | "right" | "down" | "left";

export const DIRECTIONS: readonly Direction[] = ["up", "right", "down", "left"];

export const isDirection = oneOf(...DIRECTIONS);

/** Change of column (`x`) and row (`y`) per step. */
export const STEPS: Readonly<Record<Direction, { x: number; y: number }>> = {
  up: { x: 0, y: -1 },
  right: { x: 1, y: 0 },
  down: { x: 0, y: 1 },
  left: { x: -1, y: 0 },
};
