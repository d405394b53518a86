import type { Clock } from "./clock";

/** A clock for tests. Time passes only in `advance`. */
export interface ManualClock extends Clock {
  /** Runs due timers in order, and lets promises settle after each. */
  advance(ms: number): Promise<void>;
}

export function createManualClock(start = 0): ManualClock {
  let time = start;
  let due: { at: number; run: () => void }[] = [];

  return {
    now: () => time,
    after(ms, run) {
      const timer = { at: time + Math.max(0, ms), run };
      due.push(timer);
      return () => {
        due = due.filter((other) => other !== timer);
      };
    },
    async advance(ms) {
      const end = time + ms;
      await settle();
      for (;;) {
        const next = due.reduce<(typeof due)[number] | undefined>(
          (first, timer) => (timer.at <= end && (!first || timer.at < first.at) ? timer : first),
          undefined,
        );
        if (!next) break;
        time = next.at;
        due = due.filter((timer) => timer !== next);
        next.run();
        await settle();
      }
      time = end;
    },
  };
}

/** Waits until pending promise callbacks have run. */
export function settle(): Promise<void> {
  return new Promise((resolve) => setImmediate(resolve));
}
