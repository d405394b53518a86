// @vitest-environment happy-dom
import { act } from "react";
import { createRoot } from "react-dom/client";
import { afterEach, beforeEach, expect, it, vi } from "vitest";
import { PlayerName } from "./PlayerName";

const DAY_S = 86_400;
const START_S = 1_800_000_000;

beforeEach(() => {
  vi.stubGlobal("IS_REACT_ACT_ENVIRONMENT", true);
  vi.useFakeTimers({ now: START_S * 1000 });
});

afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

function colorWhenEnding(expiresAt: number | null) {
  const place = document.createElement("div");
  const root = createRoot(place);
  act(() =>
    root.render(
      <PlayerName appearance={{ nameColor: "name-gold", nameColorExpiresAt: expiresAt }} />,
    ),
  );
  return () => place.firstElementChild?.getAttribute("data-name-color") ?? null;
}

it("takes a rented look off at its instant, even one that lies beyond the longest timer", () => {
  const color = colorWhenEnding(START_S + 30 * DAY_S);
  act(() => vi.advanceTimersByTime(30 * DAY_S * 1000 - 1));
  expect(color()).toBe("name-gold");
  act(() => vi.advanceTimersByTime(1));
  expect(color()).toBeNull();
});

it("catches up when the page was hidden at that instant", () => {
  const color = colorWhenEnding(START_S + 60);
  vi.setSystemTime((START_S + 90) * 1000);
  act(() => document.dispatchEvent(new Event("visibilitychange")));
  expect(color()).toBeNull();
});

it("keeps an owned look and hides one whose end cannot be read", () => {
  expect(colorWhenEnding(null)()).toBe("name-gold");
  expect(colorWhenEnding(Number.NaN)()).toBeNull();
});
