import type { BoardTarget } from "../scene/boardTargets";
import type { BaseGameModule } from "../table/baseGameModule";
import { cellRect, type GridLayout } from "./gridLayout";
import { type Spot, spotsOf } from "./spots";

/** What keyboard and screen reader are told of a cell. */
export interface CellFacts {
  /** The values of the label's text; `row` and `col`, counted from one, are there already. */
  label: Readonly<Record<string, string>>;
  /** The cell can be played now. */
  available: boolean;
}

/** The cells of a board for the table's `targets`, each named by the text of that key. */
export function cellTargets(
  table: Pick<BaseGameModule, "requireHost" | "fmt">,
  grid: GridLayout,
  labelKey: string,
  factsOf: (spot: Spot) => CellFacts,
): BoardTarget[] {
  const host = table.requireHost("cellTargets");
  const number = table.fmt();
  return spotsOf(grid.rows, grid.cols).map((spot) => {
    const { label, available } = factsOf(spot);
    const place = { row: number(spot.row + 1), col: number(spot.col + 1) };
    const text = host.t(labelKey, { ...place, ...label });
    return { ...spot, ...cellRect(grid, spot), label: text, available };
  });
}
