/** Bubbles from what moves on the page to its table, which rests only after that. */
export const MOTION_EVENT = "qeb-motion";

/** For what moves over or beside a scene; cards and tiles that fly tell of it by themselves. */
export function tellMotion(element: HTMLElement, motion: Promise<unknown>): void {
  element.dispatchEvent(new CustomEvent(MOTION_EVENT, { bubbles: true, detail: motion }));
}
