// @vitest-environment happy-dom
import { afterEach, beforeEach, expect, it, vi } from "vitest";
import { afterPaint } from "./afterPaint";

beforeEach(() => {
  vi.useFakeTimers();
  // Follows the faked date, so that the jump in `take` counts as time spent.
  vi.spyOn(performance, "now").mockImplementation(() => Date.now());
});
afterEach(() => {
  vi.restoreAllMocks();
  vi.useRealTimers();
});

it("runs the callbacks in order, even if each frame takes long", async () => {
  const done: number[] = [];
  const take = (number: number) => () => {
    done.push(number);
    // Longer than `LONG_MS`, so each callback uses up its frame.
    vi.setSystemTime(Date.now() + 5);
  };
  for (const number of [0, 1, 2]) afterPaint(take(number));
  for (const number of [3, 4, 5]) {
    // These arrive while earlier callbacks are still queued, and must not overtake them.
    requestAnimationFrame(() => afterPaint(take(number)));
    await vi.advanceTimersByTimeAsync(16);
  }
  await vi.advanceTimersByTimeAsync(200);
  expect(done).toEqual([0, 1, 2, 3, 4, 5]);
});
