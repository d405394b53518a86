/** Counts the time in which a puzzle is really being solved. */
export interface PlayClock {
  /** Goes on counting, or stops. */
  run(isPlaying: boolean): void;
  /** The time counted since it was last taken, in whole milliseconds. */
  take(): number;
  /** What was taken has not arrived. */
  giveBack(ms: number): void;
}

export function createPlayClock(now = () => performance.now()): PlayClock {
  let held = 0;
  let since: number | null = null;

  function count(): void {
    if (since === null) return;
    const time = now();
    held += time - since;
    since = time;
  }

  return {
    run(isPlaying) {
      count();
      since = isPlaying ? (since ?? now()) : null;
    },
    take() {
      count();
      const taken = Math.round(held);
      held = 0;
      return taken;
    },
    giveBack(ms) {
      held += ms;
    },
  };
}
