import { systemClock } from "../clock";

/** How far the server's clock is ahead of this device's, which people set as they like. */
let aheadMs = 0;

/** Reads the date that every answer of the server bears. */
export function learnServerTime({ headers }: Pick<Response, "headers">): void {
  const at = Date.parse(headers.get("Date") ?? "");
  if (!Number.isNaN(at)) aheadMs = at - systemClock.now();
}

/** The server's time in epoch milliseconds, to about a second; this device's until it is known. */
export const serverNow = () => systemClock.now() + aheadMs;
