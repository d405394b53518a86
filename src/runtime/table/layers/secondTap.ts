import { listenTo } from "@/core/events";
import type { Press } from "../tableState";

/** A second press within this time and distance belongs to a double tap. */
const DOUBLE_TAP_MS = 400;
const DOUBLE_TAP_PX = 24;
const TAP_EVENTS = ["pointerdown", "touchstart", "mousedown", "click"];

type Place = Pick<Press, "x" | "y" | "at">;

/** True if both presses belong to one double tap. */
export function isNear(
  first: Place | null,
  second: Place | null,
  withinMs = DOUBLE_TAP_MS,
): boolean {
  if (!first || !second) return false;
  const distance = Math.hypot(second.x - first.x, second.y - first.y);
  return second.at - first.at < withinMs && distance < DOUBLE_TAP_PX;
}

let latest: Place | null = null;
/** The latest press before the last call of `noteLayerChange`. */
let beforeChange: Place | null = null;
let isBlocked = false;

/**
 * Call this when a table opens, or when a layer opens or closes. The second half of a double tap then
 * doesn't reach what is under the finger now, in the table or around it.
 */
export function noteLayerChange(): void {
  beforeChange = latest;
}

listenTo(
  globalThis.window,
  "pointerdown",
  (event) => {
    const { clientX: x, clientY: y, timeStamp: at } = event as PointerEvent;
    const press = { x, y, at };
    isBlocked = latest === beforeChange && isNear(latest, press);
    latest = press;
  },
  true,
);
for (const type of TAP_EVENTS) {
  const block = (event: Event) => {
    // Clicks by keyboard or script have no `detail`.
    const isTap = type !== "click" || (event as MouseEvent).detail > 0;
    if (isBlocked && isTap) event.stopPropagation();
  };
  listenTo(globalThis.window, type, block, true);
}
