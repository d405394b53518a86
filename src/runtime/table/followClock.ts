import { lateModule } from "@/core/defer/lateModule";
import type { Table } from "./table";
import { NO_PHASE } from "./tableState";

/** Paints the time that is left, and warns of its end: many tables have no such time. */
const lateCountdown = lateModule(() => import("./countdown"));

/** Follows the clock of the turn or phase, as it is now. */
export function paintClock(table: Table): void {
  table.cancelPaint();
  if (!table.host) return;
  if (table.deadline !== null || table.phaseDeadline) {
    lateCountdown.use(({ paintCountdown }) => paintCountdown(table));
  } else if (table.phaseClockPaint !== NO_PHASE) {
    table.phaseClockPaint = NO_PHASE;
    table.onPhaseClockTick(null, null);
  }
}

/** Arms the warning when the turn has just become this device's. */
export function settleUrgency(table: Table): void {
  if (table.isMoving()) return;
  if (table.deadline === null && !table.phaseDeadline) table.urgencyMine = false;
  else lateCountdown.use((countdown) => countdown.settleUrgency(table));
}
