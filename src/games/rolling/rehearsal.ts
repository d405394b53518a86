import { whenIdle } from "@/core/late/whenIdle";

/** Plays the next tick of a shot; false once everything rests. */
export type TickByTick = () => boolean;

/** After so many, each further one takes as long as all later ones. */
const AIMS = 12;
const SHOTS = 6;
/** So long shots hold up the page at a time: a finger that aims meanwhile notices nothing. */
const SLICE_MS = 4;
const PAUSE_MS = 50;

/**
 * Aims, and then plays some shots of which nothing comes, a little whenever the page has nothing better to
 * do. What a page works out for the first time takes up to twenty times as long as later, and whoever aims
 * and strikes first would wait for that. Answers how to call it off.
 */
export function rehearseShots(
  openShot: (number: number) => TickByTick,
  aim: () => void,
): () => void {
  let aims = 0;
  let shots = 0;
  let playTick = openShot(shots);
  let callOff = whenIdle(goOn, PAUSE_MS);

  function goOn(): void {
    if (aims < AIMS) {
      aims += 1;
      aim();
    } else if (!playTicks()) {
      return;
    }
    callOff = whenIdle(goOn, PAUSE_MS);
  }

  /** False once the last shot has been played. */
  function playTicks(): boolean {
    const end = performance.now() + SLICE_MS;
    do {
      if (playTick()) continue;
      shots += 1;
      if (shots === SHOTS) return false;
      playTick = openShot(shots);
    } while (performance.now() < end);
    return true;
  }
  return () => callOff();
}
