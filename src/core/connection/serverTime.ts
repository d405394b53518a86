import { systemClock } from "../clock";
import { createListeners } from "../store";

/** How far the server's clock is ahead of the device's. */
let aheadMs = 0;

/** The `Date` header has whole seconds, and responses take time to arrive. */
const TOLERANCE_MS = 5000;

/**
 * Notifies when the estimate of the server's time has changed, because deadlines may have passed.
 */
export const serverTimeCorrected = createListeners();

/** Reads the response's `Date` header. */
export function updateServerTime({ headers }: Pick<Response, "headers">): void {
  const at = Date.parse(headers.get("Date") ?? "");
  if (Number.isNaN(at)) return;
  const wasAheadMs = aheadMs;
  aheadMs = at - systemClock.now();
  if (Math.abs(aheadMs - wasAheadMs) > TOLERANCE_MS) serverTimeCorrected.tell();
}

/**
 * Epoch milliseconds, accurate to about a second. Uses the device's clock until the first response.
 */
export const serverNow = () => systemClock.now() + aheadMs;
