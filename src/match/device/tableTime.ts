import type { Clock } from "@/core/clock";
import { createListeners } from "@/core/store";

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
  const restarted = createListeners();
  const now = () => (heldSince ?? clock.now()) - restedMs;
  return {
    now,
    after(ms, run) {
      const dueAt = now() + ms;
      const ring = () => {
        const left = dueAt - now();
        if (left <= 0) {
          run();
        } else if (heldSince === null) {
          cancel = clock.after(left, ring);
        } else {
          cancel = restarted.add(() => {
            cancel();
            ring();
          });
        }
      };
      let cancel = clock.after(ms, ring);
      return () => cancel();
    },
    hold(isHeld) {
      const at = clock.now();
      restedMs += at - (heldSince ?? at);
      heldSince = isHeld ? at : null;
      if (!isHeld) restarted.notify();
      return restedMs;
    },
  };
}
