import { lateModule } from "@/core/defer/lateModule";
import type { Table } from "./table";
import { NO_PHASE } from "./tableState";

/** Loaded separately, because many tables have no time limit. */
const lateCountdown = lateModule(() => import("./countdown"));

/** Starts or stops the countdown for the current turn or phase. */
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

/** Enables the warning when a player of this device has to act. */
export function settleUrgency(table: Table): void {
  if (table.isMoving()) return;
  if (table.deadline === null && !table.phaseDeadline) table.urgencyMine = false;
  else lateCountdown.use((countdown) => countdown.settleUrgency(table));
}
