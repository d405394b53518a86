import type { BoardTarget } from "../scene/boardTargets";
import { cellRect, type GridLayout } from "./gridLayout";
import { type Spot, spotsOf } from "./spots";

/**
 * The buttons of a grid board for the table's `targets`, which keyboard and screen reader users
 * play with.
 */
export function cellTargets(
  grid: GridLayout,
  factsOf: (spot: Spot) => Pick<BoardTarget, "label" | "available">,
): BoardTarget[] {
  return spotsOf(grid.rows, grid.cols).map((spot) => ({
    ...spot,
    ...cellRect(grid, spot),
    ...factsOf(spot),
  }));
}
