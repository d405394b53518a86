// @vitest-environment happy-dom
import { expect, test, vi } from "vitest";
import { serverNow, updateServerTime } from "./serverTime";

const answer = (headers: HeadersInit) => new Response(null, { headers });
const hour = 3_600_000;

test("times of the server are correct on a phone whose clock is an hour ahead", () => {
  expect(Math.abs(serverNow() - Date.now())).toBeLessThan(2000);
  // This moves the offset to about -3,600,000 ms, far beyond the tolerance of 5000, so it is also
  // stored.
  updateServerTime(answer({ Date: new Date(Date.now() - hour).toUTCString() }));
  const behind = Date.now() - serverNow();
  expect(Math.abs(behind - hour)).toBeLessThan(2000);
  // Neither a missing nor an unreadable date may change the estimate.
  for (const said of [{}, { Date: "soon" }] as HeadersInit[]) updateServerTime(answer(said));
  expect(Math.abs(Date.now() - serverNow() - behind)).toBeLessThan(1000);
});

test("the next start knows it without a network", async () => {
  // The fresh import can take its offset only from the storage, so this test needs the one before
  // it.
  vi.resetModules();
  const next = await import("./serverTime");
  expect(Math.abs(next.serverNow() - serverNow())).toBeLessThan(1000);
});
