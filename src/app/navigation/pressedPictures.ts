import { listenTo } from "@/core/events";

/** A second tap so soon and so near was still meant for what the first one was. */
const SAME_TAP_MS = 400;
const SAME_TAP_PX = 24;

let moving: ViewTransition | null = null;
let last = { x: 0, y: 0, at: Number.NEGATIVE_INFINITY };

/**
 * Lets the browser move pictures of two screens. They lie over the page and take every press, so
 * that the next finger ends them: it has found what it wants on the new screen.
 */
export function movePicturesUntilPressed(update: () => Promise<void>): ViewTransition {
  moving = document.startViewTransition(update);
  // Rejected when the pictures are given up, which is no fault.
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
