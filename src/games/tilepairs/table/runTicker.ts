import type { BaseGameModule } from "@/runtime/table/baseGameModule";
import type { TilePairsState } from "../state";

const TICK_MS = 100;
/** Whoever was away longer has not played: the phone slept. */
const LONGEST_TICK_MS = 1000;
/** The run takes no more at once. */
const LONGEST_STEP_MS = 50;

/** Counts the time of a run by a timer: a board at rest draws too few frames for that. */
export interface RunTicker {
  setRunning(running: boolean): void;
  /** Hands over the time until now: it belongs to what happens next. */
  tick(): void;
}

export function createRunTicker(table: BaseGameModule<TilePairsState>): RunTicker {
  let stop: (() => void) | null = null;
  let since = 0;

  function tick(): void {
    if (!stop) return;
    const now = performance.now();
    let left = Math.min(LONGEST_TICK_MS, now - since);
    since = now;
    for (; left > 0; left -= LONGEST_STEP_MS)
      table.host?.simulation?.advance(Math.min(left, LONGEST_STEP_MS));
  }

  function goOn(): void {
    stop = table.later(TICK_MS, () => {
      goOn();
      tick();
    });
  }

  return {
    tick,
    setRunning(running) {
      if (running === (stop !== null)) return;
      stop?.();
      stop = null;
      since = performance.now();
      if (running) goOn();
    },
  };
}
