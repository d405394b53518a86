import { oneOf } from "@/core/checks";

/** The four ways over a board of rows and columns, clockwise. Boards never mirror. */
export type Direction = "up" | "right" | "down" | "left";

export const DIRECTIONS: readonly Direction[] = ["up", "right", "down", "left"];

export const isDirection = oneOf(...DIRECTIONS);

/** Columns to the right and rows down that one step takes. */
export const STEPS: Readonly<Record<Direction, { x: number; y: number }>> = {
  up: { x: 0, y: -1 },
  right: { x: 1, y: 0 },
  down: { x: 0, y: 1 },
  left: { x: -1, y: 0 },
};
