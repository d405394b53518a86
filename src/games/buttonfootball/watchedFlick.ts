import { type FlickObserver, type FlickResult, simulateFlick } from "./flick";
import { copyLayout, isSameLayout, type PitchLayout } from "./pitch";

/**
 * The last flick that the board has simulated. If this device is the referee, the rules need the
 * same result next.
 */
let watched: { layout: PitchLayout; flick: string; result: FlickResult } | null = null;

/** Simulates a flick for the board, and caches its result. */
export function watchFlick(
  layout: PitchLayout,
  body: number,
  heading: number,
  power: number,
  observer: FlickObserver,
): FlickResult {
  const result = simulateFlick(layout, body, heading, power, observer);
  const flick = nameOf(body, heading, power);
  watched = { layout: copyLayout(layout), flick, result: copyResult(result) };
  return result;
}

/**
 * Returns the result for the rules, from the cache if the board has already simulated this flick.
 */
export function settleFlick(
  layout: PitchLayout,
  body: number,
  heading: number,
  power: number,
): FlickResult {
  const isWatched =
    watched?.flick === nameOf(body, heading, power) && isSameLayout(watched.layout, layout);
  return isWatched ? copyResult(watched!.result) : simulateFlick(layout, body, heading, power);
}

const nameOf = (...flick: [body: number, heading: number, power: number]) => flick.join();

const copyResult = ({ layout, ...result }: FlickResult): FlickResult => ({
  ...result,
  layout: copyLayout(layout),
});
