/** Time as a state machine sees it; tests hand in one that they move by hand. */
export interface Clock {
  /** Epoch milliseconds that never go back. */
  now(): number;
  /** Runs once after the delay; answers how to cancel it. */
  after(ms: number, run: () => void): () => void;
}

/**
 * People set their phone's clock while a game is open, and a turn must not last an hour longer for
 * it. A leap forward is followed: it is what is left of a time in which the device slept.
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

/** When this page began, by the latest time that the device's clock has shown. */
let pageBegan = 0;

/** For workers: a page that began before the device's clock was set back is ahead of them. */
export function followPageClock(pageNow: number): void {
  pageBegan = Math.max(pageBegan, pageNow - performance.now());
}

/** Runs after every interval until the answered function is called. */
export function repeat(clock: Clock, ms: number, run: () => void): () => void {
  let cancel = clock.after(ms, next);
  function next() {
    cancel = clock.after(ms, next);
    run();
  }
  return () => cancel();
}
