import type { GridLayout } from "@/runtime/grid/gridLayout";

/** All lengths are in board units. The board has 14 or 20 squares per side. */
export const BOARD_SIZE = 840;
const MARGIN = 24;

export function gridOf(size: number): GridLayout {
  const cell = (BOARD_SIZE - 2 * MARGIN) / size;
  return { rows: size, cols: size, x: MARGIN, y: MARGIN, cell, gap: 0, reach: 0 };
}
