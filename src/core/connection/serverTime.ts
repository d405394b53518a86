import { systemClock } from "../clock";
import { createListeners } from "../store";

/** How far the server's clock is ahead of this device's, which people set as they like. */
let aheadMs = 0;

/** Answers tell whole seconds, and take a while to arrive. */
const TOLERANCE_MS = 5000;

/** Tells when the server's time turns out to be another than was thought: ends may have passed. */
export const timeCorrected = createListeners();

/** Reads the date that every answer of the server bears. */
export function learnServerTime({ headers }: Pick<Response, "headers">): void {
  const at = Date.parse(headers.get("Date") ?? "");
  if (Number.isNaN(at)) return;
  const wasAheadMs = aheadMs;
  aheadMs = at - systemClock.now();
  if (Math.abs(aheadMs - wasAheadMs) > TOLERANCE_MS) timeCorrected.tell();
}

/** The server's time in epoch milliseconds, to about a second; this device's until it is known. */
export const serverNow = () => systemClock.now() + aheadMs;
