import type { Table } from "./table";

/** What a table without a phase has painted of it. */
export const NO_PHASE = "none";

export function stopClock(table: Table): void {
  if (table.rafId !== null) cancelAnimationFrame(table.rafId);
  if (table.clockTimer !== null) clearTimeout(table.clockTimer);
  table.rafId = null;
  table.clockTimer = null;
}
