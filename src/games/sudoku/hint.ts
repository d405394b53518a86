import { candidateGrid, type Fill, type Grid, UNITS, type UnitKind } from "./board";
import { hiddenSingles, nakedSingles } from "./deduction";

/**
 * A digit that can be found in one step. `single`: the only possible digit for the cell. `only`:
 * the only possible cell for the digit in `unit`.
 */
export type SoloHint = Fill & { technique: "single" | "only"; unit: UnitKind | null };

/** Returns the simplest next step, or null if the grid needs advanced techniques. */
export function findHint(board: Grid): SoloHint | null {
  const grid = candidateGrid(board);
  const [single] = nakedSingles(grid);
  if (single) return { ...single, technique: "single", unit: null };
  for (const unit of UNITS) {
    const [only] = hiddenSingles(grid, unit);
    if (only) return { ...only, technique: "only", unit: unit.kind };
  }
  return null;
}
