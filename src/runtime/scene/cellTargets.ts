import { cellRect, type GridLayout } from "../grid/gridLayout";
import { type Spot, spotsOf } from "../grid/spots";
import type { BoardTarget } from "./boardTargets";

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
