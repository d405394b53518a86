import { type Clock, systemClock } from "../../src/core/clock";

/** A clock that can be advanced or stopped. */
export interface WorkshopClock extends Clock {
  /** Advances the clock at once; timers that are due run immediately. */
  pass(ms: number): void;
}

export function createWorkshopClock(held: boolean): WorkshopClock {
  const startedAt = systemClock.now();
  let passedMs = 0;
  const waiting = new Set<{ at: number; fire: () => void }>();
  const now = () => (held ? startedAt : systemClock.now()) + passedMs;

  return {
    now,
    after(ms, run) {
      const timer = {
        at: now() + ms,
        fire() {
          if (waiting.delete(timer)) run();
        },
      };
      waiting.add(timer);
      if (!held || ms <= 0) setTimeout(timer.fire, ms);
      return () => waiting.delete(timer);
    },
    pass(ms) {
      passedMs += ms;
      const due = [...waiting].filter(({ at }) => at <= now()).sort((a, b) => a.at - b.at);
      for (const timer of due) timer.fire();
    },
  };
}
