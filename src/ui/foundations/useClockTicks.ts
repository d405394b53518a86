import { useEffectEvent, useLayoutEffect, useState } from "react";
import { systemClock } from "@/core/clock";
import { listenTo } from "@/core/events";

const SECOND_MS = 1000;

/** Returns the milliseconds until the deadline, updated every second while the page is visible. */
export function useClockTicks(deadline: number | null): number {
  const [remaining, setRemaining] = useState(0);
  useClock(deadline, setRemaining);
  return remaining;
}

/**
 * Calls back with the remaining milliseconds, every second and when the time becomes urgent, while
 * the page is visible.
 */
export function useClock(
  deadline: number | null,
  onTick: (remaining: number) => void,
  urgentMs = 0,
): void {
  const report = useEffectEvent(onTick);

  // A layout effect, so that the previous turn's time is never painted.
  useLayoutEffect(() => {
    if (deadline === null) return;
    let timer: ReturnType<typeof setTimeout> | undefined;
    const tick = () => {
      clearTimeout(timer);
      const left = Math.max(0, deadline - systemClock.now());
      report(left);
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

/** Milliseconds until the next whole second of the remaining time, or until it becomes urgent. */
function nextTickIn(remaining: number, urgentMs: number): number {
  const toSecond = remaining % SECOND_MS || SECOND_MS;
  return remaining > urgentMs ? Math.min(toSecond, remaining - urgentMs) : toSecond;
}
