/*
 * Runs the warm-up on fake timers to check that it ends by itself even if each step is slow, and
 * that it can be called off midway.
 */
import { afterEach, beforeEach, expect, it, vi } from "vitest";
import { warmUpShots } from "./warmUp";

/** Simulates a slow phone, on which each step takes longer than a frame. */
const busy = () => vi.setSystemTime(Date.now() + 40);

beforeEach(() => {
  vi.useFakeTimers();
  // Follows the fake date, so that `busy` also uses up time measured with `performance.now`.
  vi.spyOn(performance, "now").mockImplementation(() => Date.now());
});
afterEach(() => {
  vi.restoreAllMocks();
  vi.useRealTimers();
});

it("finishes on a phone on which each step takes longer than a frame", async () => {
  const opened: number[] = [];
  const aim = vi.fn(busy);
  warmUpShots((number) => {
    opened.push(number);
    let ticks = 5;
    return () => {
      busy();
      ticks -= 1;
      return ticks > 0;
    };
  }, aim);
  await vi.runAllTimersAsync();
  expect(opened).toEqual([0, 1, 2, 3, 4, 5]);
  expect(aim).toHaveBeenCalled();
});

it("stops when the table closes", async () => {
  const aim = vi.fn(busy);
  const callOff = warmUpShots(() => () => true, aim);
  await vi.advanceTimersByTimeAsync(120);
  const aims = aim.mock.calls.length;
  callOff();
  await vi.advanceTimersByTimeAsync(1000);
  // Without this, the test would also pass if the warm-up had never begun.
  expect(aims).toBeGreaterThan(0);
  expect(aim).toHaveBeenCalledTimes(aims);
});
