import { whenIdle } from "@/core/late/whenIdle";

/** Plays the next tick of a shot; false once everything rests. */
export type TickByTick = () => boolean;

/** After so many, each further one takes as long as all later ones. */
const SHOTS = 3;
/** So long the page is held up at a time: a finger that aims meanwhile notices nothing. */
const SLICE_MS = 4;
const PAUSE_MS = 50;

/**
 * Plays some shots of which nothing comes, a few ticks whenever the page has nothing better to do, and
 * aims as often. What a page works out for the first time takes up to twenty times as long as later, and
 * whoever aims and strikes first would wait for that. Answers how to call it off.
 */
export function rehearseShots(
  openShot: (number: number) => TickByTick,
  aim: () => void,
): () => void {
  let number = 0;
  let playTick = openShot(number);
  let callOff = whenIdle(playOn, PAUSE_MS);

  function playOn(): void {
    const end = performance.now() + SLICE_MS;
    aim();
    while (performance.now() < end) {
      if (playTick()) continue;
      number += 1;
      if (number === SHOTS) return;
      playTick = openShot(number);
    }
    callOff = whenIdle(playOn, PAUSE_MS);
  }
  return () => callOff();
}
