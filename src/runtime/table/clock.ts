import { systemClock } from "@/core/clock";
import type { Table } from "./table";

/** What a table without a phase has painted of it. */
export const NO_PHASE = "none";

/** The time on the referee's clock. */
export function serverNow({ clockOffsetMs }: Table): number {
  return systemClock.now() + clockOffsetMs;
}

export function stopClock(table: Table): void {
  if (table.rafId !== null) cancelAnimationFrame(table.rafId);
  if (table.clockTimer !== null) clearTimeout(table.clockTimer);
  table.rafId = null;
  table.clockTimer = null;
}
