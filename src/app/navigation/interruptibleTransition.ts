import { listenTo } from "@/core/events";

/** A second tap within this time and distance belongs to the first one. */
const SAME_TAP_MS = 400;
const SAME_TAP_PX = 24;

let moving: ViewTransition | null = null;
let last = { x: 0, y: 0, at: Number.NEGATIVE_INFINITY };

/**
 * Starts a view transition that ends at the next press. Its snapshots cover the page and would
 * block all input until they have finished.
 */
export function startInterruptibleTransition(update: () => Promise<void>): ViewTransition {
  moving = document.startViewTransition(update);
  // Rejects when the transition is skipped, which isn't an error.
  moving.ready.catch(() => {});
  return moving;
}

listenTo(
  globalThis.window,
  "pointerdown",
  (event) => {
    const { clientX: x, clientY: y, timeStamp: at } = event as PointerEvent;
    const again = at - last.at < SAME_TAP_MS && Math.hypot(x - last.x, y - last.y) < SAME_TAP_PX;
    last = { x, y, at };
    if (!again) moving?.skipTransition();
  },
  true,
);
