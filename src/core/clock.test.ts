import { afterEach, expect, it, vi } from "vitest";
import { systemClock } from "./clock";

afterEach(() => {
  vi.useRealTimers();
});

it("keeps running when the device's clock is set back, and follows it forward", () => {
  const start = systemClock.now() + 60_000;
  vi.useFakeTimers({ toFake: ["Date", "performance"], now: start });
  const passed = () => systemClock.now() - start;
  expect(passed()).toBe(0);
  vi.setSystemTime(start - 3_600_000);
  vi.advanceTimersByTime(5000);
  expect(passed()).toBe(5000);
  vi.setSystemTime(start + 20_000);
  expect(passed()).toBe(20_000);
});
