import { systemClock } from "@/core/clock";

let aheadMs = 0;

/**
 * Epoch milliseconds on the clock of the table that asked for the latest decision. That clock can
 * differ from the device's in both directions: it stops while the table can't be played.
 */
export const tableNow = () => systemClock.now() + aheadMs;

export function followTableClock(now: number): void {
  aheadMs = now - systemClock.now();
}
