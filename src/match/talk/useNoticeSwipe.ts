/*
 * Lets a notice follow the pointer and dismisses it once it has been dragged far enough. A press
 * records its starting point, moves write CSS variables straight to the element without rendering,
 * and the release asks `swipeEnd` whether to call `onAway` or to return the notice to its place.
 * `start` is set only during a press, while `dragged` outlives it so that the click that follows
 * can be suppressed.
 */
import { type MouseEvent, type PointerEvent, type RefObject, useRef, useState } from "react";

/** The direction in which a drag dismisses the notice; null if it returns to its place. */
export type SwipeEnd = "left" | "right" | "up" | null;

const SLOP_PX = 8;
const SIDE_REACH_PX = 80;
const LIFT_REACH_PX = 48;
const SIDE_SWIPE_PX = 40;
const UP_SWIPE_PX = 24;
/** A sideways swipe must be this many times as wide as it is high. */
const STRAIGHTNESS = 1.25;
const EXIT_X = { left: "-40px", right: "40px" } as const;

export function swipeEnd(x: number, y: number): SwipeEnd {
  const [across, down] = [Math.abs(x), Math.abs(y)];
  // With x = -50 and y = 30, 50 exceeds 1.25 * 30 = 37.5, so the result is "left". With y = -45
  // the limit is 56.25, and 45 isn't more than 50 either, so the drag dismisses nothing.
  if (across >= SIDE_SWIPE_PX && across > STRAIGHTNESS * down) return x < 0 ? "left" : "right";
  return y <= -UP_SWIPE_PX && down > across ? "up" : null;
}

export function useNoticeSwipe(element: RefObject<HTMLElement | null>, onAway: () => void) {
  const start = useRef<{ id: number; x: number; y: number } | null>(null);
  const dragged = useRef(false);
  const [pressed, setPressed] = useState(false);

  const shift = (drag: number, lift: number) => {
    element.current?.style.setProperty("--feedback-drag", `${drag}px`);
    element.current?.style.setProperty("--feedback-lift", `${lift}px`);
  };
  const reset = () => {
    start.current = null;
    setPressed(false);
    shift(0, 0);
  };
  const distanceOf = (event: PointerEvent) => {
    const from = start.current;
    // Null without a press, and for a second finger, whose pointer id differs.
    return from?.id === event.pointerId
      ? ([event.clientX - from.x, event.clientY - from.y] as const)
      : null;
  };

  return {
    pressed,
    handlers: {
      onPointerDown(event: PointerEvent<HTMLElement>) {
        if (event.button !== 0) return;
        start.current = { id: event.pointerId, x: event.clientX, y: event.clientY };
        dragged.current = false;
        setPressed(true);
        (event.target as Element).closest("button")?.setPointerCapture(event.pointerId);
      },
      onPointerMove(event: PointerEvent<HTMLElement>) {
        const distance = distanceOf(event);
        if (!distance) return;
        const [x, y] = distance;
        // Stays true once the pointer has moved more than 8 px, even if it returns to its start.
        dragged.current ||= Math.max(Math.abs(x), Math.abs(y)) > SLOP_PX;
        if (!dragged.current) return;
        // The notice moves along one axis at a time and never downwards. The limits apply only to
        // what is shown; `swipeEnd` gets the full distance.
        if (Math.abs(x) > Math.abs(y)) shift(clamp(x, -SIDE_REACH_PX, SIDE_REACH_PX), 0);
        else shift(0, clamp(y, -LIFT_REACH_PX, 0));
      },
      onPointerUp(event: PointerEvent<HTMLElement>) {
        const distance = distanceOf(event);
        const end = distance && dragged.current ? swipeEnd(...distance) : null;
        if (!end) return reset();
        // Cleared without `shift(0, 0)`, so the notice leaves from where it was dragged, and the
        // loss of capture that follows a release doesn't reset it.
        start.current = null;
        setPressed(false);
        if (end !== "up") element.current?.style.setProperty("--feedback-exit-x", EXIT_X[end]);
        onAway();
      },
      onPointerCancel: reset,
      onLostPointerCapture() {
        if (start.current) reset();
      },
      onClickCapture(event: MouseEvent<HTMLElement>) {
        // Suppresses the click that ends a drag. Clicks from the keyboard have `detail` 0.
        if (!dragged.current || event.detail === 0) return;
        // One drag suppresses one click at most.
        dragged.current = false;
        event.preventDefault();
        event.stopPropagation();
      },
    },
  };
}

const clamp = (value: number, least: number, most: number) =>
  Math.min(most, Math.max(least, value));
