import type { BaseGameModule } from "@/runtime/table/baseGameModule";
import type { TilePairsState } from "../state";

const TICK_MS = 100;
/** A longer pause doesn't count fully, because the device was asleep. */
const MAX_TICK_MS = 1000;
/** The session doesn't accept longer steps. */
const MAX_STEP_MS = 50;

/** Measures the time of a solo game with a timer, because a resting board has too few frames. */
export interface RunTicker {
  setRunning(running: boolean): void;
  /** Adds the time until now. Called before each move, so that it counts for that move. */
  tick(): void;
}

export function createRunTicker(table: BaseGameModule<TilePairsState>): RunTicker {
  let stop: (() => void) | null = null;
  let since = 0;

  function tick(): void {
    if (!stop) return;
    const now = performance.now();
    let left = Math.min(MAX_TICK_MS, now - since);
    since = now;
    for (; left > 0; left -= MAX_STEP_MS)
      table.host?.simulation?.advance(Math.min(left, MAX_STEP_MS));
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
