import { expect, it, vi } from "vitest";
import { systemClock } from "@/core/clock";
import { followTableClock } from "@/runtime/bots/tableClock";
import { openRandomStream } from "@/runtime/random";
import rules from "./rules";
import { createTowerStrategy, planDrop, rateOffsets, strategy } from "./strategy";
import { findCollapse, swingOffset } from "./tower";

const { random } = openRandomStream({ algorithm: "xoshiro128**", words: [1, 2, 3, 4] });
const opened = rules.initialState([1, 2], {}, random);
const tower = (...centres: number[]) => ({
  ...opened,
  floors: centres.map((x, floor) => ({ x, seat: (floor % 2) as 0 | 1 })),
});

it("drops when the floor is at the planned offset, and the tower stays standing", () => {
  for (const centres of [[], [0, 250, -100], [100, 300, 200, 500], Array(15).fill(0)]) {
    const state = tower(...centres);
    const { target, atMs } = planDrop(state, 50_000, () => 0.5);
    expect(atMs).toBeGreaterThanOrEqual(51_140);
    expect(swingOffset(atMs, state.phaseMs, centres.length)).toBe(target);
    expect(findCollapse([...centres, (centres.at(-1) ?? 0) + target])).toBeNull();
  }
});

it("first leaves the other player little space, and builds straight at the end", () => {
  const best = (...centres: number[]) =>
    rateOffsets(tower(...centres), 20).reduce((one, other) =>
      other.score > one.score ? other : one,
    ).candidate;
  expect(Math.abs(best(0, 0, 0))).toBeGreaterThan(100);
  expect(Math.abs(best(...Array(15).fill(0)))).toBeLessThanOrEqual(20);
  expect(rateOffsets(tower(0, 300, 600, 900), 20)).toHaveLength(1);
});

it("subtracts the time for starting its worker", () => {
  let now = 10_350;
  const strategy = createTowerStrategy(() => now, 10_000);
  const context = { state: tower(), playerId: opened.turn!, seat: 0 };
  const wait = () => strategy.thinkMs!(context, [], { type: "drop" }, () => 0.5)!;
  const first = 10_000 + wait();
  now = 10_360;
  expect(10_360 + wait()).toBeGreaterThanOrEqual(first);
  expect(first).toBeGreaterThanOrEqual(11_140);

  // If the worker was ready before the first question, the time since its start doesn't count.
  const ready = createTowerStrategy(() => now, 10_000);
  now = 11_500;
  const ask = (asked: typeof ready) => asked.thinkMs!(context, [], { type: "drop" }, () => 0.5);
  expect(ask(ready)).toBe(ask(createTowerStrategy(() => now, null)));
});

it("a change of the phone's clock doesn't keep players waiting", () => {
  const state = { ...tower(0), readyAtMs: systemClock.now() };
  vi.useFakeTimers({ now: Date.now() - 3_600_000, toFake: ["Date"] });
  const context = { state, playerId: opened.turn!, seat: 0 };
  const wait = strategy.thinkMs!(context, [], { type: "drop" }, () => 0.5);
  vi.useRealTimers();
  expect(wait).toBeLessThan(15_000);
});

it("drops by the table's clock, which stops while the table can't be played", () => {
  const state = tower(0, 0, 0);
  vi.useFakeTimers({ now: Date.now(), toFake: ["Date", "performance"] });
  const now = systemClock.now() - 10_300;
  followTableClock(now);
  const context = { state, playerId: opened.turn!, seat: 0 };
  const wait = strategy.thinkMs!(context, [], { type: "drop" }, () => 0.5);
  vi.useRealTimers();
  expect(wait).toBe(planDrop(state, now, () => 0.5).atMs - now);
});
