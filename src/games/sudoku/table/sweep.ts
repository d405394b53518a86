import { cellKey, type Spot } from "@/runtime/grid/spots";
import { boxOf, type UnitKind, unitCells } from "../board";

/** A cell of a completed unit; its highlight starts `at` milliseconds after the first one. */
export interface SweepCell extends Spot {
  at: number;
}

export const SWEEP = { delayMs: 150, riseMs: 110, fallMs: 420, stepMs: 45 };

/**
 * Returns the cells of the completed units; the delay grows with the distance from the placed
 * digit.
 */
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

/** Duration of the whole animation. */
export function sweepSpan(cells: readonly SweepCell[]): number {
  return Math.max(...cells.map(({ at }) => at)) + SWEEP.riseMs + SWEEP.fallMs;
}

/** Brightness from 0 to 1, `ms` after the cell's highlight started. */
export function sweepLight(ms: number): number {
  if (ms <= 0) return 0;
  const { riseMs, fallMs } = SWEEP;
  return ms < riseMs ? ms / riseMs : Math.max(0, 1 - (ms - riseMs) / fallMs);
}
