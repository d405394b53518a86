import { systemClock } from "../clock";
import { localStore } from "../storage";
import { createListeners } from "../store";

const AHEAD_KEY = "tarnivo.server-ahead";

/** How far the server's clock is ahead of the device's. Stored for a start without a network. */
let aheadMs = Number.parseInt(localStore.get(AHEAD_KEY) ?? "", 10) || 0;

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
  if (Math.abs(aheadMs - wasAheadMs) <= TOLERANCE_MS) return;
  localStore.set(AHEAD_KEY, String(aheadMs));
  serverTimeCorrected.notify();
}

/**
 * Epoch milliseconds, accurate to about a second. Until the first response, the device's clock is
 * assumed to be as wrong as during the last visit.
 */
export const serverNow = () => systemClock.now() + aheadMs;
