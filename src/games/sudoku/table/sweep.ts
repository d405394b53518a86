import { cellKey, type Spot } from "@/runtime/grid/spots";
import { boxOf, type UnitKind, unitCells } from "../board";

/** A cell that lights up when its row, column or box is full, so long after the others. */
export interface SweepCell extends Spot {
  at: number;
}

export const SWEEP = { delayMs: 150, riseMs: 110, fallMs: 420, stepMs: 45 };

/** The cells of the completed units, from the placed digit outwards. */
export function sweepCells(placed: Spot, units: readonly UnitKind[]): SweepCell[] {
  const cells = new Map<string, SweepCell>();
  const { row, col } = placed;
  for (const kind of units) {
    const index = { row, col, box: boxOf(row, col) }[kind];
    for (const spot of unitCells(kind, index)) {
      const steps = Math.max(Math.abs(spot.row - row), Math.abs(spot.col - col));
      const key = cellKey(spot);
      const at = Math.min(steps * SWEEP.stepMs, cells.get(key)?.at ?? Infinity);
      cells.set(key, { ...spot, at });
    }
  }
  return [...cells.values()];
}

/** Until the last of them is dark again. */
export function sweepSpan(cells: readonly SweepCell[]): number {
  return Math.max(...cells.map(({ at }) => at)) + SWEEP.riseMs + SWEEP.fallMs;
}

/** How brightly a cell shines so long after its turn has come, from 0 to 1. */
export function sweepLight(ms: number): number {
  if (ms <= 0) return 0;
  const { riseMs, fallMs } = SWEEP;
  return ms < riseMs ? ms / riseMs : Math.max(0, 1 - (ms - riseMs) / fallMs);
}
