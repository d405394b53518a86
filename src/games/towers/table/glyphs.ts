import type { PlacementKind } from "../board";

type Stroke = readonly [fromX: number, fromY: number, toX: number, toY: number];

/**
 * Symbols for the three kinds of moves (plus, three floors, crossed swords), as lines with
 * coordinates from −1 to 1.
 */
export const GLYPHS: Readonly<Record<PlacementKind, readonly Stroke[]>> = {
  expand: [
    [-1, 0, 1, 0],
    [0, -1, 0, 1],
  ],
  build: [
    [-0.45, -0.75, 0.45, -0.75],
    [-0.75, 0, 0.75, 0],
    [-1, 0.75, 1, 0.75],
  ],
  capture: [
    [-0.9, 0.9, 0.9, -0.9],
    [0.9, 0.9, -0.9, -0.9],
    [-0.95, 0.2, -0.2, 0.95],
    [0.95, 0.2, 0.2, 0.95],
  ],
};

export const KINDS = Object.keys(GLYPHS) as PlacementKind[];
