// @vitest-environment happy-dom
import { act } from "react";
import { createRoot } from "react-dom/client";
import { expect, it, vi } from "vitest";
import { updateServerTime } from "@/core/connection/serverTime";
import { useMinuteClock } from "./useMinuteClock";

const HOUR_MS = 3_600_000;

const Clock = () => useMinuteClock();

it("follows the server's clock, and is right again when the page becomes visible", () => {
  vi.stubGlobal("IS_REACT_ACT_ENVIRONMENT", true);
  vi.useFakeTimers();
  const page = document.createElement("div");
  const shown = () => Number(page.textContent);
  const root = createRoot(page);
  act(() => root.render(<Clock />));

  const server = Math.floor(Date.now() / 1000) * 1000 + HOUR_MS;
  const headers = { Date: new Date(server).toUTCString() };
  act(() => updateServerTime(new Response(null, { headers })));
  expect(shown()).toBe(server);

  // Timers don't run while the phone sleeps.
  vi.setSystemTime(Date.now() + HOUR_MS);
  act(() => document.dispatchEvent(new Event("visibilitychange")));
  expect(shown()).toBeGreaterThanOrEqual(server + HOUR_MS);
  act(() => root.unmount());
  vi.useRealTimers();
});
