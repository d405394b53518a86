import { steadyClock } from "./budget";

/** Time, as far as bots need it. A test brings its own. */
export interface Timers {
  /** Milliseconds on a clock that never jumps. */
  now(): number;
  /** Runs something once, later; answers how to call it off. */
  after(ms: number, run: () => void): () => void;
}

/** The browser's own time. */
export const pageTimers: Timers = {
  now: steadyClock,
  after(ms, run) {
    const timer = setTimeout(run, ms);
    return () => clearTimeout(timer);
  },
};
