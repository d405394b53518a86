import { expect, test } from "vitest";
import type { MissionsResponse } from "./missionTypes";
import { nextReset } from "./useMissions";

const endingAt = (resetsAt: string | null, deferred = false) => ({ resetsAt, deferred });

test.each([
  // The server may send the same instant in different time zones. Unclaimed rewards of earlier
  // periods have no reset.
  ["2026-03-21T10:10:00+03:30", 10 * 60_000],
  ["2026-03-21T06:29:59Z", 1000],
  [null, 5 * 3_600_000],
])("with a mission that ends at %s, reloads after %i ms", (resetsAt, waitMs) => {
  const answer = {
    missions: [endingAt("2026-03-20T00:00:00Z", true), endingAt(resetsAt), endingAt(null)],
    streak: endingAt("2026-03-21T11:30:00Z"),
    serverTime: "2026-03-21T06:30:00Z",
  };
  expect(nextReset(answer as unknown as MissionsResponse)?.waitMs).toBe(waitMs);
});
