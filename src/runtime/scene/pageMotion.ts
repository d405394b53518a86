/**
 * Bubbles from an animated element to its table, which stays busy until the animation has ended.
 */
export const MOTION_EVENT = "qeb-motion";

/** For animations outside the canvas. `rack/flight.ts` and the dice call this themselves. */
export function reportMotion(element: HTMLElement, motion: Promise<unknown>): void {
  element.dispatchEvent(new CustomEvent(MOTION_EVENT, { bubbles: true, detail: motion }));
}
