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
      let stopTimer = clock.after(ms, ring);
      // The device's timers may stand still while it sleeps, so check again when play goes on.
      const stopListening = restarted.add(ring);
      function cancel(): void {
        stopTimer();
        stopListening();
      }
      function ring(): void {
        stopTimer();
        const left = dueAt - now();
        if (left <= 0) {
          cancel();
          run();
        } else if (heldSince === null) {
          stopTimer = clock.after(left, ring);
        }
      }
      return cancel;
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
