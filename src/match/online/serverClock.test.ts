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
    setDeviceForward(ms: number) {
      aheadMs -= ms;
    },
    async ask(there: number, back = there) {
      Object.assign(way, { there, back });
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
  expect(await ask(50, 150)).toBe(59_950);
  // Most of this time was spent on the way back.
  expect(await ask(100, 3000)).toBe(59_950);
  expect(await ask(90)).toBe(60_000);
  await clock.advance(30_000);
  expect(await ask(100, 150)).toBe(60_000);
  await clock.advance(60_000);
  expect(await ask(100, 150)).toBe(59_975);
});

it("two slow responses mean a slow connection, one doesn't", async () => {
  const { server, ask } = createLine();
  const known = [];
  for (const way of [100, 3000, 150, 2000, 2500]) {
    await ask(way);
    known.push(server.answerMs());
  }
  expect(known).toEqual([200, 200, 300, 300, 4000]);
});

it("never estimates a clock that is behind the times in the server's messages", async () => {
  const { clock, server, ask } = createLine();
  await ask(100, 1100);
  expect(server.aheadMs()).toBe(59_500);
  server.hear(clock.now() + 59_900);
  expect(server.aheadMs()).toBe(59_900);
  server.hear(clock.now() + 57_000);
  expect(server.aheadMs()).toBe(59_900);
});

it("notices after one response that the device's clock was set", async () => {
  const { ask, setDeviceForward } = createLine();
  expect(await ask(50)).toBe(60_000);
  setDeviceForward(3000);
  expect(await ask(80, 120)).toBe(56_980);
});
