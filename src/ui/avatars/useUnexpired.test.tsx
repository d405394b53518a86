// @vitest-environment happy-dom
import { act } from "react";
import { createRoot } from "react-dom/client";
import { afterEach, beforeEach, expect, it, vi } from "vitest";
import { serverNow, updateServerTime } from "@/core/connection/serverTime";
import { PlayerName } from "./PlayerName";

const DAY_S = 86_400;

// React runs `act` without warnings only if this global is set, so it is stubbed before each
// render.
beforeEach(() => {
  vi.stubGlobal("IS_REACT_ACT_ENVIRONMENT", true);
  // The fake clock replaces Date as well as setTimeout, so a test can advance both together or,
  // with `setSystemTime`, move the date alone.
  vi.useFakeTimers();
});

afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

/** Renders a name whose colour expires after `seconds`, and returns the colour shown. */
function colorFor(seconds: number | null) {
  const place = document.createElement("div");
  const root = createRoot(place);
  // `serverNow` counts milliseconds and the expiry counts seconds, hence the division. Null stands
  // for an item without an end.
  const expiresAt = seconds === null ? null : serverNow() / 1000 + seconds;
  act(() =>
    root.render(
      <PlayerName appearance={{ nameColor: "name-gold", nameColorExpiresAt: expiresAt }} />,
    ),
  );
  // The result is a reader, not a value, so one rendered name can be checked again after the clock
  // has moved.
  return () => place.firstElementChild?.getAttribute("data-name-color") ?? null;
}

const hearFromServer = (ms: number) =>
  updateServerTime(new Response(null, { headers: { Date: new Date(ms).toUTCString() } }));

it("removes a rented item when it expires, even beyond the longest possible timer", () => {
  // 30 days are 2,592,000,000 ms, more than the 2,147,483,647 ms that one timer can hold, so the
  // hook has to start a second one for the remaining 444,516,353 ms.
  const color = colorFor(30 * DAY_S);
  act(() => vi.advanceTimersByTime(30 * DAY_S * 1000 - 1000));
  expect(color()).toBe("name-gold");
  act(() => vi.advanceTimersByTime(1000));
  expect(color()).toBeNull();
});

it("catches up if the page was hidden at that time", () => {
  const color = colorFor(60);
  // This moves the date without running timers: the 60 s timer is still waiting, and only the
  // event below makes the hook look again.
  vi.setSystemTime(Date.now() + 90_000);
  act(() => document.dispatchEvent(new Event("visibilitychange")));
  expect(color()).toBeNull();
});

it("uses the server's time on a phone that is a day ahead", () => {
  const now = serverNow();
  vi.setSystemTime(Date.now() + DAY_S * 1000);
  // The expiry falls 12 hours after `now`, but 12 hours before the phone's shifted clock. The item
  // is therefore hidden until the Date header corrects the estimate.
  const color = colorFor(-DAY_S / 2);
  expect(color()).toBeNull();
  act(() => hearFromServer(now));
  expect(color()).toBe("name-gold");
});

it("keeps an owned item, and hides one whose end is invalid", () => {
  expect(colorFor(null)()).toBe("name-gold");
  // NaN counts as over from the first render, so no timer is involved.
  expect(colorFor(Number.NaN)()).toBeNull();
});
