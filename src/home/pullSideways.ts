import { listenTo } from "@/core/events";

/** A mouse that has moved less than this still presses. */
const SLOP_PX = 7;

/** Lets a mouse that was just pressed pull a list sideways, as a finger does. */
export function pullSideways(list: HTMLElement, press: PointerEvent): void {
  if (press.pointerType !== "mouse" || press.button !== 0) return;
  const scrolled = list.scrollLeft;
  const isPulled = () => list.hasAttribute("data-dragging");

  const handlers = {
    pointermove({ clientX, pointerId }: PointerEvent) {
      const moved = clientX - press.clientX;
      if (!isPulled()) {
        if (Math.abs(moved) < SLOP_PX) return;
        // From here on the press is the list's, and opens nothing when it ends.
        list.setPointerCapture(pointerId);
        list.setAttribute("data-dragging", "");
      }
      list.scrollLeft = scrolled - moved;
    },
    pointerup: end,
    pointerleave() {
      if (!isPulled()) end();
    },
    lostpointercapture: end,
    dragstart: (event: Event) => event.preventDefault(),
  };
  const stops = Object.entries(handlers).map(([name, handle]) =>
    listenTo(list, name, handle as (event: Event) => void),
  );
  function end(): void {
    list.removeAttribute("data-dragging");
    for (const stop of stops) stop();
  }
}
