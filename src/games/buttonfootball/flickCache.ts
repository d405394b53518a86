import { type FlickObserver, type FlickResult, simulateFlick } from "./flick";
import { copyLayout, isSameLayout, type PitchLayout } from "./pitch";

/**
 * The last flick that the board has simulated. If this device is the referee, the rules need the
 * same result next.
 */
let cached: { layout: PitchLayout; flick: string; result: FlickResult } | null = null;

/** Caches the result for `simulateForRules`. */
export function simulateForBoard(
  layout: PitchLayout,
  body: number,
  heading: number,
  power: number,
  observer: FlickObserver,
): FlickResult {
  const result = simulateFlick(layout, body, heading, power, observer);
  const flick = nameOf(body, heading, power);
  cached = { layout: copyLayout(layout), flick, result: copyResult(result) };
  return result;
}

/** Returns the result from the cache if the board has already simulated this flick. */
export function simulateForRules(
  layout: PitchLayout,
  body: number,
  heading: number,
  power: number,
): FlickResult {
  const isCached =
    cached?.flick === nameOf(body, heading, power) && isSameLayout(cached.layout, layout);
  return isCached ? copyResult(cached!.result) : simulateFlick(layout, body, heading, power);
}

const nameOf = (...flick: [body: number, heading: number, power: number]) => flick.join();

const copyResult = ({ layout, ...result }: FlickResult): FlickResult => ({
  ...result,
  layout: copyLayout(layout),
});
