/*
 * Runs the estimate of the server's clock over a simulated connection on a manual clock, so each
 * expected number can be calculated exactly. `createLine` stamps a response with the server's time
 * between the two delays, and `ask` plays one round trip and returns the new estimate. The tests
 * mix quick, slow and uneven trips with pushed times and a changed device clock.
 */
import { expect, it } from "vitest";
import { createManualClock } from "@/core/manualClock";
import { createServerClock } from "./serverClock";

/** A server whose clock is a minute ahead. The test sets the delay in each direction. */
function createLine() {
  const clock = createManualClock(1_000_000);
  const way = { there: 0, back: 0 };
  let aheadMs = 60_000;
  const travel = (ms: number) => new Promise<void>((done) => clock.after(ms, done));
  const server = createServerClock(clock, (async () => {
    await travel(way.there);
    const serverTimeMs = clock.now() + aheadMs;
    await travel(way.back);
    return { ok: true, status: 200, data: { serverTimeMs } };
  }) as never);
  return {
    clock,
    server,
    // Lowers the server's lead instead of moving the manual clock, so no timer fires and no
    // measurement ages.
    setDeviceForward(ms: number) {
      aheadMs -= ms;
    },
    async ask(there: number, back = there) {
      Object.assign(way, { there, back });
      // Not awaited, because the response arrives only when the clock advances below.
      void server.request("/matches/7");
      await clock.advance(there);
      await clock.advance(back);
      return server.aheadMs();
    },
  };
}

it("subtracts the travel time of a response, and trusts the fastest one until it is old", async () => {
  const { clock, server, ask } = createLine();
  expect(await ask(700)).toBe(60_000);
  expect(server.answerMs()).toBe(1400);
  // The error is half of 200 ms, which gives 60,050 - 200 + 100 = 59,950.
  expect(await ask(50, 150)).toBe(59_950);
  // Most of this time was spent on the way back.
  expect(await ask(100, 3000)).toBe(59_950);
  expect(await ask(90)).toBe(60_000);
  await clock.advance(30_000);
  expect(await ask(100, 150)).toBe(60_000);
  await clock.advance(60_000);
  // Drift has raised the error of the 90 ms measurement to about 135 ms, so one with 125 ms now
  // replaces it.
  expect(await ask(100, 150)).toBe(59_975);
});

it("two slow responses mean a slow connection, one doesn't", async () => {
  const { server, ask } = createLine();
  const known = [];
  for (const way of [100, 3000, 150, 2000, 2500]) {
    await ask(way);
    known.push([server.answerMs(), server.sendMs()]);
  }
  // The smaller of the last two counts: 300 and 4000 give 300, then 4000 and 5000 give 4000.
  expect(known).toEqual([
    [200, 100],
    [200, 100],
    [300, 150],
    [300, 150],
    [4000, 2000],
  ]);
});

it("never estimates a clock that is behind the times in the server's messages", async () => {
  const { clock, server, ask } = createLine();
  await ask(100, 1100);
  expect(server.aheadMs()).toBe(59_500);
  // Raises the lower limit by 400 ms, which cuts the error from 600 to 200.
  server.hear(clock.now() + 59_900);
  expect(server.aheadMs()).toBe(59_900);
  server.hear(clock.now() + 57_000);
  expect(server.aheadMs()).toBe(59_900);
});

it("notices after one response that the device's clock was set", async () => {
  const { ask, setDeviceForward } = createLine();
  expect(await ask(50)).toBe(60_000);
  setDeviceForward(3000);
  // The jump of 3020 ms exceeds both errors together, about 150, so this less accurate measurement
  // is accepted.
  expect(await ask(80, 120)).toBe(56_980);
});

it.each([
  [20, 2000],
  [20, 6000],
  [2000, 20],
  [6000, 20],
])(
  "knows when a request arrives if it takes %i ms, and its response %i ms",
  async (there, back) => {
    const { clock, server, ask } = createLine();
    // The estimate cancels out of this sum, which leaves the measured arrival.
    const arrival = () => server.aheadMs()! + server.sendMs()!;
    await ask(there, back);
    expect(arrival()).toBe(60_000 + there);
    server.hear(clock.now() + 59_970);
    expect(arrival()).toBe(60_000 + there);
    // A late response doesn't replace what the pushed message has proved.
    const proved = server.aheadMs();
    expect(proved).toBeGreaterThanOrEqual(59_970);
    await ask(there, back);
    expect(server.aheadMs()).toBe(proved);
    expect(arrival()).toBe(60_000 + there);
  },
);

it("notices after a pushed message and a slow response that the device's clock was set", async () => {
  const { clock, server, ask, setDeviceForward } = createLine();
  await ask(20, 2000);
  server.hear(clock.now() + 59_970);
  setDeviceForward(5000);
  expect(await ask(20, 2000)).toBe(54_010);
  setDeviceForward(3_600_000);
  server.hear(clock.now() + 55_000 - 3_600_000);
  // A drop of more than 20 seconds also discards the arrival times, so `sendMs` is null until the
  // next response.
  expect([server.aheadMs(), server.sendMs()]).toEqual([-3_545_000, null]);
});
