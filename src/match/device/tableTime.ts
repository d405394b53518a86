import type { Clock } from "@/core/clock";

/** A clock that can be stopped. Its timers stop with it. */
export interface TableTime extends Clock {
  /**
   * Stops or restarts the clock. Returns the total time for which it was stopped, in milliseconds.
   */
  hold(isHeld: boolean): number;
}

export function createTableTime(clock: Clock): TableTime {
  let restedMs = 0;
  let heldSince: number | null = null;
  const now = () => (heldSince ?? clock.now()) - restedMs;
  return {
    now,
    after(ms, run) {
      const dueAt = now() + ms;
      const ring = () => {
        const left = dueAt - now();
        if (left > 0) cancel = clock.after(left, ring);
        else run();
      };
      let cancel = clock.after(ms, ring);
      return () => cancel();
    },
    hold(isHeld) {
      const at = clock.now();
      restedMs += at - (heldSince ?? at);
      heldSince = isHeld ? at : null;
      return restedMs;
    },
  };
}
