/*
 * Measures when reconnects happen, on a clock that moves only when the test advances it.
 */
import { expect, it } from "vitest";
import { createManualClock } from "../manualClock";
import { watchAttempts } from "./attempts";

it("retries soon after a failed connection, then at growing intervals", async () => {
  const clock = createManualClock();
  const tried: number[] = [];
  const attempts = watchAttempts(() => {
    tried.push(clock.now());
    attempts.began();
    attempts.closed();
  }, clock);
  attempts.began();
  attempts.closed();
  await clock.advance(50_000);
  // The waits double from 2000 ms up to the cap of 15 000: 2000, +4000, +8000, +15 000, +15 000.
  // The next try, at 59 000, is past the end.
  expect(tried).toEqual([2000, 6000, 14_000, 29_000, 44_000]);

  tried.length = 0;
  attempts.began();
  attempts.connected();
  await clock.advance(60_000);
  expect(tried).toEqual([]);
  attempts.closed();
  await clock.advance(2000);
  expect(tried).toHaveLength(1);
});

it("retries if a socket neither opens nor fails, as on a lost connection", async () => {
  const clock = createManualClock();
  const tried: number[] = [];
  // This callback doesn't call `began`, so no further limit starts and one try remains.
  const attempts = watchAttempts(() => tried.push(clock.now()), clock);
  attempts.began();
  await clock.advance(60_000);
  expect(tried).toEqual([30_000]);
});
