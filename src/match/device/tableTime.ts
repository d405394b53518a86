import type { Clock } from "@/core/clock";

/** A clock that can stand still: what was to happen later then waits with it. */
export interface TableTime extends Clock {
  /** How long it has stood still so far. */
  restedMs(): number;
  rest(): void;
  goOn(): void;
}

const LOOK_AGAIN_MS = 200;

export function createTableTime(clock: Clock): TableTime {
  let restedMs = 0;
  let restsSince: number | null = null;
  const now = () => (restsSince ?? clock.now()) - restedMs;
  return {
    now,
    after(ms, run) {
      const dueAt = now() + ms;
      const restedBefore = restedMs;
      const ring = () => {
        const left = restedMs > restedBefore ? dueAt - now() : 0;
        if (restsSince === null && left <= 0) run();
        else cancel = clock.after(Math.max(left, LOOK_AGAIN_MS), ring);
      };
      let cancel = clock.after(ms, ring);
      return () => cancel();
    },
    restedMs: () => restedMs,
    rest() {
      restsSince ??= clock.now();
    },
    goOn() {
      if (restsSince !== null) restedMs += clock.now() - restsSince;
      restsSince = null;
    },
  };
}
