import type { BoardTarget } from "../scene/boardTargets";
import { cellRect, type GridLayout } from "./gridLayout";
import { type Spot, spotsOf } from "./spots";

/** The cells of a board for the table's `targets`, with what keyboard and screen reader are told. */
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
