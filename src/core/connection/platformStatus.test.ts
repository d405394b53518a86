/*
 * Checks, with scripted reads on a manual clock, that a request without a response delays the
 * polling but doesn't end it.
 */
import { expect, it } from "vitest";
import { createManualClock } from "../manualClock";
import { OPEN_STATUS, type PlatformStatus, pollPlatformStatus } from "./platformStatus";

it("notices the end of a closure even if one request gets no response", async () => {
  const clock = createManualClock();
  const received: PlatformStatus["level"][] = [];
  let reads = 0;
  const stop = pollPlatformStatus(({ level }) => received.push(level), {
    clock,
    read(signal) {
      reads += 1;
      if (reads !== 2)
        return Promise.resolve({ ...OPEN_STATUS, level: reads > 2 ? "open" : "closed" });
      return new Promise((_, reject) => signal.addEventListener("abort", reject));
    },
  });
  // Reads begin at 0 s, 15 s and 45 s: the second is aborted after its 15 s limit.
  await clock.advance(60_000);
  stop();
  expect(received).toEqual(["closed", "open"]);
});
