import { afterLayout } from "@/core/defer/afterLayout";
import { prefersReducedMotionIn } from "@/core/reducedMotion";
import { reportMotion } from "../scene/pageMotion";

export interface FlightOptions {
  ms: number;
  delay?: number;
  ease?: string;
  /** The element's look at the other box: rotation in degrees, scale and opacity. */
  turn?: number;
  scale?: number;
  opacity?: number;
}

/**
 * Animations don't run in a hidden tab. They are ended after this delay, so that the game can
 * continue.
 */
const STALL_MS = 1000;

/**
 * Moves a card or tile to its place from the centre of another box, such as the hand it was played
 * from. Resolves to true when it has arrived (with reduced motion at once), and to false if the
 * animation was cancelled. Never rejects.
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

/** Moves the element from its place to the centre of another box. The caller removes it there. */
export function flyTo(
  element: HTMLElement,
  to: DOMRectReadOnly,
  options: FlightOptions,
): Promise<boolean> {
  return fly(element, () => [HOME, poseAt(element, to, options)], options);
}

/** Moves the element from the centre of one box to that of another, wherever its own place is. */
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
  reportMotion(element, flight);
  return flight;
}

async function flyFrames(
  element: HTMLElement,
  measure: () => Keyframe[],
  { ms, delay = 0, ease = "cubic-bezier(0.22, 1, 0.36, 1)" }: FlightOptions,
): Promise<boolean> {
  if (prefersReducedMotionIn(element.ownerDocument) || !element.animate) return true;
  const frames = await afterLayout(measure);
  const animation = element.animate(frames, { duration: ms, delay, easing: ease, fill: "both" });
  const stalled = setTimeout(() => animation.finish(), delay + ms + STALL_MS);
  try {
    await animation.finished;
    // Back in its place, the element follows the style sheet again.
    if (frames.at(-1) === HOME) animation.cancel();
    return true;
  } catch {
    return false;
  } finally {
    clearTimeout(stalled);
  }
}

/** Puts the element at the centre of the box. */
function poseAt(
  element: HTMLElement,
  box: DOMRectReadOnly,
  { turn = 0, scale = 1, opacity = 1 }: Omit<FlightOptions, "ms">,
): Keyframe {
  const own = element.getBoundingClientRect();
  // The table may be scaled down.
  const shown = own.width / element.offsetWidth || 1;
  const dx = (box.x + box.width / 2 - own.x - own.width / 2) / shown;
  const dy = (box.y + box.height / 2 - own.y - own.height / 2) / shown;
  const transform = `translate(${dx}px, ${dy}px) rotate(${turn}deg) scale(${scale})`;
  return { transform, opacity };
}
