import { useEffectEvent, useLayoutEffect, useState } from "react";
import { systemClock } from "@/core/clock";
import { listenTo } from "@/core/events";

const SECOND_MS = 1000;

/** Milliseconds until the deadline, read again at every whole second. Stands still while the page is hidden. */
export function useClockTicks(deadline: number | null): number {
  const [remaining, setRemaining] = useState(0);
  useClock(deadline, setRemaining);
  return remaining;
}

/**
 * Tells how many milliseconds are left until the deadline, at every whole second and at the moment the time
 * becomes urgent, but not while the page is hidden.
 */
export function useClock(
  deadline: number | null,
  tell: (remaining: number) => void,
  urgentMs = 0,
): void {
  const tellLeft = useEffectEvent(tell);

  // Before the screen is painted, so that a clock never shows the time of the last turn.
  useLayoutEffect(() => {
    if (deadline === null) return;
    let timer: ReturnType<typeof setTimeout> | undefined;
    const tick = () => {
      clearTimeout(timer);
      const left = Math.max(0, deadline - systemClock.now());
      tellLeft(left);
      if (left > 0 && !document.hidden) timer = setTimeout(tick, nextTickIn(left, urgentMs));
    };
    tick();
    const stop = listenTo(document, "visibilitychange", tick);
    return () => {
      clearTimeout(timer);
      stop();
    };
  }, [deadline, urgentMs]);
}

/** The wait until the next whole second of the remaining time, or until it becomes urgent. */
function nextTickIn(remaining: number, urgentMs: number): number {
  const toSecond = remaining % SECOND_MS || SECOND_MS;
  return remaining > urgentMs ? Math.min(toSecond, remaining - urgentMs) : toSecond;
}
