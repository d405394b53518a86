/*
 * Lets a pointer drag move a panel and decides on release whether it closes or moves back. A press
 * stores the drag in a ref, moves write the distance straight to the panel's style without
 * rendering, and the release calls `onDismiss` or resets the distance. The owner decides whether
 * `open` changes, so an effect afterwards moves back a panel that stayed open.
 */
import { type PointerEvent, type RefObject, useLayoutEffect, useRef, useState } from "react";
import {
  type DismissDirection,
  type DismissDrag,
  followDistance,
  leavesOnRelease,
} from "./dismissDrag";

/** Makes a panel closable by swiping. Spread the handlers on the part that can be dragged. */
export function useSwipeDismiss(
  open: boolean,
  panel: RefObject<HTMLElement | null>,
  direction: DismissDirection,
  onDismiss: () => void,
) {
  const drag = useRef<DismissDrag | null>(null);
  // Counts instead of using a flag, so that every dismissal triggers the effect below, even if the
  // owner ignores it and `open` never changes.
  const [dismissals, setDismissals] = useState(0);

  // Updated in an earlier effect than the one that reads it. If the owner closes in the same
  // update, that one sees `false` and leaves the panel where it was released.
  const openNow = useRef(open);
  useLayoutEffect(() => {
    openNow.current = open;
    drag.current = null;
    if (!open) return;
    panel.current?.style.removeProperty("--ds-dismiss-distance");
    panel.current?.removeAttribute("data-dragging");
  }, [open, panel]);

  // If the owner keeps the panel open, it moves back.
  useLayoutEffect(() => {
    if (dismissals > 0 && openNow.current) display(panel.current, false, 0);
  }, [dismissals, panel]);

  const onPointerDown = (event: PointerEvent<HTMLElement>) => {
    const element = panel.current;
    // A second finger is ignored while a drag is stored.
    if (!open || !element || drag.current || event.button !== 0) return;
    if ((event.target as Element).closest("button, a, input, textarea, select")) return;
    drag.current = {
      pointerId: event.pointerId,
      startX: event.clientX,
      startY: event.clientY,
      distance: 0,
      size: direction === "down" ? element.offsetHeight : element.offsetWidth,
    };
    event.currentTarget.setPointerCapture?.(event.pointerId);
  };

  const onPointerMove = (event: PointerEvent<HTMLElement>) => {
    const held = drag.current;
    // Without a drag the left side is undefined, which matches no pointer.
    if (held?.pointerId !== event.pointerId) return;
    held.distance = followDistance(held, direction, event);
    display(panel.current, true, held.distance);
  };

  const release = (event: PointerEvent<HTMLElement>, cancelled: boolean) => {
    const held = drag.current;
    if (held?.pointerId !== event.pointerId) return;
    // Cleared before the capture is released, because the resulting `lostpointercapture` would
    // otherwise cancel the drag a second time.
    drag.current = null;
    if (event.currentTarget.hasPointerCapture?.(event.pointerId)) {
      event.currentTarget.releasePointerCapture(event.pointerId);
    }
    if (!cancelled && leavesOnRelease(held)) {
      // Keeps the panel's position, so that the exit animation starts there.
      panel.current?.setAttribute("data-dragging", "false");
      onDismiss();
      setDismissals((count) => count + 1);
    } else {
      display(panel.current, false, 0);
    }
  };

  return {
    onPointerDown,
    onPointerMove,
    onPointerUp: (event: PointerEvent<HTMLElement>) => release(event, false),
    onPointerCancel: (event: PointerEvent<HTMLElement>) => release(event, true),
    onLostPointerCapture: (event: PointerEvent<HTMLElement>) => release(event, true),
  };
}

function display(panel: HTMLElement | null, dragging: boolean, distance: number): void {
  panel?.setAttribute("data-dragging", String(dragging));
  panel?.style.setProperty("--ds-dismiss-distance", `${distance}px`);
}
