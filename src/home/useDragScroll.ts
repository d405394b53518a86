import { type RefObject, useEffect } from "react";
import { listenTo } from "@/core/events";

/** A mouse that has moved less than this still presses. */
const SLOP_PX = 7;

/** Lets a mouse pull a list sideways, as a finger does. */
export function useDragScroll(list: RefObject<HTMLElement | null>): void {
  useEffect(() => {
    const element = list.current;
    if (!element) return;
    /** Where the press began, on the page and in the list; null without one. */
    let from: { x: number; scroll: number } | null = null;

    const handlers = {
      pointerdown({ pointerType, button, clientX }: PointerEvent) {
        if (pointerType !== "mouse" || button !== 0) return;
        from = { x: clientX, scroll: element.scrollLeft };
      },
      pointermove({ clientX, pointerId }: PointerEvent) {
        if (!from) return;
        const moved = clientX - from.x;
        if (!element.hasAttribute("data-dragging")) {
          if (Math.abs(moved) < SLOP_PX) return;
          // From here on the press is the list's, and opens nothing when it ends.
          element.setPointerCapture(pointerId);
          element.setAttribute("data-dragging", "");
        }
        element.scrollLeft = from.scroll - moved;
      },
      pointerup: end,
      pointerleave() {
        if (!element.hasAttribute("data-dragging")) end();
      },
      lostpointercapture: end,
      dragstart: (event: Event) => event.preventDefault(),
    };
    function end(): void {
      from = null;
      element!.removeAttribute("data-dragging");
    }
    const stops = Object.entries(handlers).map(([name, handle]) =>
      listenTo(element, name, handle as (event: Event) => void),
    );
    return () => {
      for (const stop of stops) stop();
    };
  }, [list]);
}
