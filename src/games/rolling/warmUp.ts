import { whenIdle } from "@/core/defer/whenIdle";

/** Simulates the next tick of a shot. Returns false when all pieces are at rest. */
export type TickByTick = () => boolean;

/** After this many runs, the JIT compiler has optimized the code: further runs don't get faster. */
const AIMS = 12;
const SHOTS = 6;
/** The longest time to block the page, short enough not to disturb a player who is aiming. */
const SLICE_MS = 3;
const PAUSE_MS = 50;
const SOON_MS = 10;

const whenNotBusy = (run: () => void) => whenIdle(run, PAUSE_MS);

/**
 * Calls `step` until it returns false, a few times per time slice. Returns a function that cancels.
 */
export function runInSlices(
  step: () => boolean,
  wait: (run: () => void) => () => void = soon,
): () => void {
  let cancel = wait(runSlice);

  function runSlice(): void {
    const end = performance.now() + SLICE_MS;
    do {
      if (!step()) return;
    } while (performance.now() < end);
    cancel = wait(runSlice);
  }
  return () => cancel();
}

function soon(run: () => void): () => void {
  const timer = setTimeout(run, SOON_MS);
  return () => clearTimeout(timer);
}

/**
 * Warms up the shot simulation: runs `aim` and then simulates some shots while the page is idle.
 * The first runs of this code take up to twenty times as long as later ones, which would delay the
 * player's first shot. Returns a function that cancels.
 */
export function warmUpShots(openShot: (number: number) => TickByTick, aim: () => void): () => void {
  let aims = 0;
  let shots = 0;
  let playTick = openShot(shots);
  return runInSlices(() => {
    if (aims < AIMS) {
      aims += 1;
      aim();
    } else if (!playTick()) {
      shots += 1;
      if (shots === SHOTS) return false;
      playTick = openShot(shots);
    }
    return true;
  }, whenNotBusy);
}
