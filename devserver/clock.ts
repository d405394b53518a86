import { type Clock, systemClock } from "../src/core/clock";

let stopped = false;
/** How far tests have moved the server's time ahead, for example to the end of a season. */
let aheadMs = 0;

/** Pending timers don't keep the process alive. */
export const serverClock: Clock = {
  now: () => systemClock.now() + aheadMs,
  after(ms, run) {
    const timer = setTimeout(() => {
      if (!stopped) run();
    }, ms).unref();
    return () => clearTimeout(timer);
  },
};

export function nowSeconds(): number {
  return Math.floor(serverClock.now() / 1000);
}

/** The clock only moves forward. Running timers are not affected. */
export function moveServerClock(seconds: number): void {
  aheadMs += Math.max(0, seconds) * 1000;
}

/**
 * Called when another server replaces this one in the same process. Its timers do nothing from then
 * on.
 */
export function stopServerClock(): void {
  stopped = true;
}
