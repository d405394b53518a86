import { whenIdle } from "@/core/late/whenIdle";

/** Plays the next tick of a shot; false once everything rests. */
export type TickByTick = () => boolean;

/** After so many, each further one takes as long as all later ones. */
const AIMS = 12;
const SHOTS = 6;
/** So long steps hold up the page at a time: a finger that aims meanwhile notices nothing. */
const SLICE_MS = 4;
const PAUSE_MS = 50;

/**
 * Takes steps until one answers false, a few whenever the page has nothing better to do. Answers how to call
 * it off.
 */
export function stepWhenIdle(step: () => boolean): () => void {
  let callOff = whenIdle(goOn, PAUSE_MS);

  function goOn(): void {
    const end = performance.now() + SLICE_MS;
    do {
      if (!step()) return;
    } while (performance.now() < end);
    callOff = whenIdle(goOn, PAUSE_MS);
  }
  return () => callOff();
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
  return stepWhenIdle(() => {
    if (aims < AIMS) {
      aims += 1;
      aim();
    } else if (!playTick()) {
      shots += 1;
      if (shots === SHOTS) return false;
      playTick = openShot(shots);
    }
    return true;
  });
}
