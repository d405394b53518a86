import { listenTo } from "@/core/events";

/** Smaller movements count as a click. */
const SLOP_PX = 7;

/** Lets the mouse drag a list horizontally. Call it on `pointerdown`. */
export function pullSideways(list: HTMLElement, press: PointerEvent): void {
  if (press.pointerType !== "mouse" || press.button !== 0) return;
  const scrolled = list.scrollLeft;
  const isPulled = () => list.hasAttribute("data-dragging");

  const handlers = {
    pointermove({ clientX, pointerId }: PointerEvent) {
      const moved = clientX - press.clientX;
      if (!isPulled()) {
        if (Math.abs(moved) < SLOP_PX) return;
        // From here on, releasing the mouse doesn't click an item.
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
