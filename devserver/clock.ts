import { type Clock, systemClock } from "../src/core/clock";

let stopped = false;

/** The server's time. What it still waits for does not keep its process from ending. */
export const serverClock: Clock = {
  now: systemClock.now,
  after(ms, run) {
    const timer = setTimeout(() => {
      if (!stopped) run();
    }, ms).unref();
    return () => clearTimeout(timer);
  },
};

/** Another server takes this one's place in the same process: nothing happens here any more. */
export function stopServerClock(): void {
  stopped = true;
}
