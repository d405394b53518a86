import { type Clock, systemClock } from "@/core/clock";

/** The server's time. What it still waits for does not keep its process from ending. */
export const serverClock: Clock = {
  now: systemClock.now,
  after(ms, run) {
    const timer = setTimeout(run, ms).unref();
    return () => clearTimeout(timer);
  },
};
