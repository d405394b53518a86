import type { SoloSimulation } from "@/runtime/contract";

const TICK_MS = 100;
/** Whoever was away longer has not played: the phone slept. */
const LONGEST_TICK_MS = 1000;
/** The run takes no more at once. */
const LONGEST_STEP_MS = 50;

/** Counts the time of a run by a timer: a board at rest draws too few frames for that. */
export interface SoloClock {
  setRunning(running: boolean): void;
  /** Hands over the time until now: it belongs to what happens next. */
  tick(): void;
}

export function createSoloClock(simulation: () => SoloSimulation | undefined): SoloClock {
  let timer: ReturnType<typeof setInterval> | undefined;
  let since = 0;

  function tick(): void {
    if (timer === undefined) return;
    const now = performance.now();
    let left = Math.min(LONGEST_TICK_MS, now - since);
    since = now;
    for (; left > 0; left -= LONGEST_STEP_MS)
      simulation()?.advance(Math.min(left, LONGEST_STEP_MS));
  }

  return {
    tick,
    setRunning(running) {
      if (running === (timer !== undefined)) return;
      clearInterval(timer);
      timer = running ? setInterval(tick, TICK_MS) : undefined;
      since = performance.now();
    },
  };
}
