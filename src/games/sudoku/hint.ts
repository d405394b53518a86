import { candidateGrid, type Fill, type Grid, UNITS, type UnitKind } from "./board";
import { hiddenSingles, nakedSingles } from "./deduction";

/**
 * A digit that one thought finds. `single`: nothing else fits the cell. `only`: it fits nowhere else in
 * that unit.
 */
export type SoloHint = Fill & { technique: "single" | "only"; unit: UnitKind | null };

/** The simplest step that the grid allows; null when it takes more than one thought. */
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
