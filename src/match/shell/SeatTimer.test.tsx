// @vitest-environment happy-dom
import { act } from "react";
import { createRoot } from "react-dom/client";
import { afterEach, expect, it, vi } from "vitest";
import { systemClock } from "@/core/clock";
import { applyLanguage } from "@/i18n/language";
import { SeatTimer } from "./SeatTimer";

afterEach(() => vi.useRealTimers());

it("counts whole seconds in localized digits, warns in time and stops at zero", async () => {
  vi.stubGlobal("IS_REACT_ACT_ENVIRONMENT", true);
  await applyLanguage("fa");
  // The fake clock has to run before the first render, because the deadline is computed from the
  // current time there.
  vi.useFakeTimers();
  const place = document.createElement("div");
  const root = createRoot(place);
  act(() =>
    root.render(
      <SeatTimer deadline={systemClock.now() + 12_300} turnSeconds={30} urgentMs={5500} />,
    ),
  );
  const read = () => [
    place.querySelector(".game-seat-seconds")!.textContent,
    place.querySelector("[role=timer]")!.getAttribute("data-urgent"),
  ];
  // Advancing inside act applies the state update for the warning before the values are read.
  const after = (ms: number) => {
    act(() => vi.advanceTimersByTime(ms));
    return read();
  };
  // Seconds are rounded up: 12,300 ms show as 13, and 12 appears when exactly 12,000 ms are left.
  expect(read()).toEqual(["۰:۱۳", "false"]);
  expect(after(299)).toEqual(["۰:۱۳", "false"]);
  expect(after(1)).toEqual(["۰:۱۲", "false"]);
  // Now 5501 ms are left, one more than urgentMs. The next millisecond starts the warning although
  // the digits stay at 6, so the timer can't update only when the second changes.
  expect(after(6499)).toEqual(["۰:۰۶", "false"]);
  expect(after(1)).toEqual(["۰:۰۶", "true"]);
  expect(after(5500)).toEqual(["۰:۰۰", "true"]);
  expect(vi.getTimerCount()).toBe(0);
  act(() => root.unmount());
});
