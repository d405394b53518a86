import { whenIdle } from "@/core/defer/whenIdle";

/** Plays the next tick of a shot; false once everything rests. */
export type TickByTick = () => boolean;

/** After so many, each further one takes as long as all later ones. */
const AIMS = 12;
const SHOTS = 6;
/** So long steps hold up the page at a time: a finger that aims meanwhile notices nothing. */
const SLICE_MS = 3;
const PAUSE_MS = 50;
const SOON_MS = 10;

const whenNotBusy = (run: () => void) => whenIdle(run, PAUSE_MS);

/** Takes steps until one answers false, a few at a time. Answers how to call it off. */
export function inSlices(
  step: () => boolean,
  wait: (run: () => void) => () => void = soon,
): () => void {
  let callOff = wait(goOn);

  function goOn(): void {
    const end = performance.now() + SLICE_MS;
    do {
      if (!step()) return;
    } while (performance.now() < end);
    callOff = wait(goOn);
  }
  return () => callOff();
}

function soon(run: () => void): () => void {
  const timer = setTimeout(run, SOON_MS);
  return () => clearTimeout(timer);
}

/**
 * Aims, and then plays some shots of which nothing comes. What a page works out for the first time takes up to
 * twenty times as long as later, and whoever aims and strikes first would wait for that. Answers how to call it
 * off.
 */
export function rehearseShots(
  openShot: (number: number) => TickByTick,
  aim: () => void,
): () => void {
  let aims = 0;
  let shots = 0;
  let playTick = openShot(shots);
  return inSlices(() => {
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
