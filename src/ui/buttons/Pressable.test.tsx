// @vitest-environment happy-dom
import { act } from "react";
import { createRoot } from "react-dom/client";
import { afterEach, beforeEach, expect, it, vi } from "vitest";
import { Pressable } from "./Pressable";

beforeEach(() => {
  vi.stubGlobal("IS_REACT_ACT_ENVIRONMENT", true);
  // The long press depends on a timer, which the tests advance by hand instead of waiting.
  vi.useFakeTimers();
});

afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

interface Gesture {
  /**
   * Time in milliseconds between pressing and releasing.
   */
  holdMs: number;
  /**
   * Distance from the starting point in pixels; with 0, no move event is sent.
   */
  moveX?: number;
  button?: number;
  /** The next click comes from the keyboard. */
  keyboard?: boolean;
  /** The release went to the element that the long press opened. */
  releaseLost?: boolean;
}

/**
 * Plays the gestures in order on one Pressable and returns the callbacks it made. Since the button
 * isn't rendered anew in between, a gesture can be affected by what the one before it left behind.
 */
function press(gestures: Gesture[]): string[] {
  const heard: string[] = [];
  const place = document.createElement("div");
  document.body.append(place);
  const root = createRoot(place);
  act(() =>
    root.render(
      <Pressable onClick={() => heard.push("click")} onHold={() => heard.push("hold")} />,
    ),
  );
  const target = place.querySelector("button")!;
  // The index serves as pointer id, so a tap after a lost release comes from a new pointer.
  gestures.forEach(({ holdMs, moveX = 0, button = 0, keyboard, releaseLost }, pointerId) => {
    const point = (type: string, clientX: number) =>
      act(() => {
        const options = { bubbles: true, pointerId, clientX, button };
        target.dispatchEvent(new PointerEvent(type, options));
      });
    point("pointerdown", 0);
    // The move comes before the wait, so a drag can cancel the timer before it fires.
    if (moveX) point("pointermove", moveX);
    act(() => vi.advanceTimersByTime(holdMs));
    if (releaseLost) return;
    point("pointerup", moveX);
    // Browsers set `detail` to 0 for clicks from the keyboard, which is how Pressable recognises
    // them.
    act(() =>
      target.dispatchEvent(new MouseEvent("click", { bubbles: true, detail: keyboard ? 0 : 1 })),
    );
  });
  act(() => root.unmount());
  return heard;
}

// The cases sit on the limits: 450 ms is just long enough for a hold, and 10 px is still a tap,
// while 11 px cancels the hold and also drops the click. The other mouse button never starts a
// hold, so its click passes even after 900 ms.
it.each<[string, Gesture[], string[]]>([
  ["a tap", [{ holdMs: 100 }], ["click"]],
  ["a long press", [{ holdMs: 450 }], ["hold"]],
  ["a tap that rolls", [{ holdMs: 100, moveX: 10 }], ["click"]],
  ["a key after a long press", [{ holdMs: 450, keyboard: true }], ["hold", "click"]],
  [
    "a tap after a long press that never ended",
    [{ holdMs: 450, releaseLost: true }, { holdMs: 100 }],
    ["hold", "click"],
  ],
  ["a drag", [{ holdMs: 900, moveX: 11 }], []],
  ["the other mouse button", [{ holdMs: 900, button: 2 }], ["click"]],
])("handles %s", (_, gestures, heard) => {
  expect(press(gestures)).toEqual(heard);
});
