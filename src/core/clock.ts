/** Injected, so that tests can use a clock that they advance themselves. */
export interface Clock {
  /** Epoch milliseconds. Never goes backwards. */
  now(): number;
  /** Runs `run` once after the delay. Returns a function that cancels it. */
  after(ms: number, run: () => void): () => void;
}

/**
 * Ignores it when the user sets the device's clock back, because a turn's timer would last longer.
 * Follows jumps forward, because `performance.now()` may stop while the device sleeps.
 */
export const systemClock: Clock = {
  now() {
    const age = performance.now();
    pageBegan = Math.max(pageBegan, Date.now() - age);
    return Math.round(pageBegan + age);
  },
  after(ms, run) {
    const timer = setTimeout(run, ms);
    return () => clearTimeout(timer);
  },
};

/** Epoch milliseconds at which the page started, by the latest value of the device's clock. */
let pageBegan = 0;

/** Runs `run` after every interval. Returns a function that stops it. */
export function repeat(clock: Clock, ms: number, run: () => void): () => void {
  let cancel = clock.after(ms, next);
  function next() {
    cancel = clock.after(ms, next);
    run();
  }
  return () => cancel();
}
