import { prefersReducedMotionIn } from "@/core/reducedMotion";
import { tellMotion } from "../scene/pageMotion";

export interface FlightOptions {
  ms: number;
  delay?: number;
  ease?: string;
  /** How it looks at the far end: turned by so many degrees, smaller, paler. */
  turn?: number;
  scale?: number;
  opacity?: number;
}

/** A page whose animations stand still, as in a hidden tab, must not hold up the game. */
const STALL_MS = 1000;

/**
 * A card or tile of the page comes to its place from the middle of another box: the hand it was played
 * from, the stock. Always resolves: false when the flight was cancelled, true when it lies there, which
 * for players who want no motion is at once.
 *
 *     trick.append(card);
 *     await flyFrom(card, this.hand.getBoundingClientRect(), { ms: 300, turn: -12 });
 */
export function flyFrom(
  element: HTMLElement,
  from: DOMRectReadOnly,
  options: FlightOptions,
): Promise<boolean> {
  return fly(element, () => [poseAt(element, from, options), HOME], options);
}

/** The other way: it leaves its place for the middle of another box, and stays there to be removed. */
export function flyTo(
  element: HTMLElement,
  to: DOMRectReadOnly,
  options: FlightOptions,
): Promise<boolean> {
  return fly(element, () => [HOME, poseAt(element, to, options)], options);
}

/** From the middle of one box to that of another, wherever the element itself lies. */
export function flyBetween(
  element: HTMLElement,
  from: DOMRectReadOnly,
  to: DOMRectReadOnly,
  options: FlightOptions,
): Promise<boolean> {
  const frames = () => [poseAt(element, from, {}), poseAt(element, to, options)];
  return fly(element, frames, options);
}

const HOME: Keyframe = { transform: "none", opacity: 1 };

function fly(
  element: HTMLElement,
  measure: () => Keyframe[],
  options: FlightOptions,
): Promise<boolean> {
  const flight = flyFrames(element, measure, options);
  tellMotion(element, flight);
  return flight;
}

async function flyFrames(
  element: HTMLElement,
  measure: () => Keyframe[],
  { ms, delay = 0, ease = "cubic-bezier(0.22, 1, 0.36, 1)" }: FlightOptions,
): Promise<boolean> {
  if (prefersReducedMotionIn(element.ownerDocument) || !element.animate) return true;
  const frames = await measured(measure);
  const animation = element.animate(frames, { duration: ms, delay, easing: ease, fill: "both" });
  const stalled = setTimeout(() => animation.finish(), delay + ms + STALL_MS);
  try {
    await animation.finished;
    // What has come to its place belongs to the style sheet again.
    if (frames.at(-1) === HOME) animation.cancel();
    return true;
  } catch {
    return false;
  } finally {
    clearTimeout(stalled);
  }
}

const waiting: (() => () => void)[] = [];

/**
 * Cards that fly together are all measured before the first of them moves: else the browser would lay
 * the page out anew for each.
 */
function measured<T>(measure: () => T): Promise<T> {
  return new Promise((resolve) => {
    waiting.push(() => {
      const found = measure();
      return () => resolve(found);
    });
    if (waiting.length > 1) return;
    queueMicrotask(() => {
      for (const begin of waiting.splice(0).map((read) => read())) begin();
    });
  });
}

/** The element as it would lie in the middle of the box. */
function poseAt(
  element: HTMLElement,
  box: DOMRectReadOnly,
  { turn = 0, scale = 1, opacity = 1 }: Omit<FlightOptions, "ms">,
): Keyframe {
  const own = element.getBoundingClientRect();
  // A table may be shown smaller than it is laid out.
  const shown = own.width / element.offsetWidth || 1;
  const dx = (box.x + box.width / 2 - own.x - own.width / 2) / shown;
  const dy = (box.y + box.height / 2 - own.y - own.height / 2) / shown;
  const transform = `translate(${dx}px, ${dy}px) rotate(${turn}deg) scale(${scale})`;
  return { transform, opacity };
}
