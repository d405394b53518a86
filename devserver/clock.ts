import { type Clock, systemClock } from "../src/core/clock";

let stopped = false;
/** How far the server's time was moved on; nobody can wait for a season's end. */
let aheadMs = 0;

/** The server's time. What it still waits for does not keep its process from ending. */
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

/** Time never goes back. What waits for a while goes on waiting for it. */
export function moveServerClock(seconds: number): void {
  aheadMs += Math.max(0, seconds) * 1000;
}

/** Another server takes this one's place in the same process: nothing happens here any more. */
export function stopServerClock(): void {
  stopped = true;
}
