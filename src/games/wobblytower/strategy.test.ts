/*
 * Checks the bot's drop planning against the tower's own swing and collapse functions: the planned
 * moment must match the planned offset, the preferred offset must move from the edge to the middle
 * as the tower grows, and the wait must fit the clock. The states share one opening from a fixed
 * random stream, with the floors replaced.
 */
import { expect, it } from "vitest";
import { openRandomStream } from "@/runtime/random";
import rules from "./rules";
import { planDrop, rateOffsets, strategy } from "./strategy";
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
    // A constant 0.5 makes the timing error, a difference of two random numbers, zero. The swing
    // at `atMs` therefore equals the target exactly.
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

it("waits until the floor is at the planned offset on the table's clock", () => {
  const state = tower(0, 0, 0);
  const context = { state, playerId: opened.turn!, seat: 0 };
  for (const askedAt of [50_000, 3_650_123]) {
    const { target } = planDrop(state, askedAt, () => 0.5);
    // `thinkMs` returns a duration, so `askedAt` is added again before the swing is read.
    const wait = strategy.thinkMs!(context, [], { type: "drop" }, () => 0.5, askedAt)!;
    expect(swingOffset(askedAt + wait, state.phaseMs, 3)).toBe(target);
    expect(wait).toBeLessThan(15_000);
  }
});
