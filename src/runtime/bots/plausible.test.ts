/*
 * Checks the random pick among scored candidates with scripted draws instead of a generator.
 * Because an extra draw throws, the cases also show when no number may be used up.
 */
import { expect, it } from "vitest";
import { pickPlausible, rollChance, scaleBand } from "./plausible";

const SCORED = [
  { candidate: "good", score: 9.5 },
  { candidate: "best", score: 10 },
  { candidate: "bad", score: 3 },
];
/** Returns these numbers in turn, and throws if more are drawn. */
const draws = (...values: number[]) => {
  return () => {
    if (values.length === 0) throw new Error("one draw too many");
    return values.shift()!;
  };
};

it("picks near the best, weighted by distance", () => {
  // Only scores from 9 up are eligible, so "bad" is out. "good" has about 0.37 of a total weight
  // of 1.37, so draws up to roughly 0.27 pick it.
  const pick = (draw: number) => pickPlausible(SCORED, draws(draw), { tolerance: 1 });
  // The temperature defaults to 0.5, which gives the weights e^-1 and 1.
  expect([0, 0.26, 0.28, 0.999].map(pick)).toEqual(["good", "good", "best", "best"]);
  expect(pickPlausible(SCORED, draws(), { tolerance: 0 })).toBe("best");
});

it("uses the wider tolerance with the given probability", () => {
  const band = { tolerance: 0, slip: { chance: 0.2, tolerance: 20 } };
  // The first draw decides on the slip and must be below the chance, so exactly 0.2 doesn't slip.
  expect(pickPlausible(SCORED, draws(0.2), band)).toBe("best");
  expect(pickPlausible(SCORED, draws(0.1, 0.9999), band)).toBe("bad");
});

it("scales a band", () => {
  const base = { tolerance: 2, temperature: 1, slip: { chance: 0.5, tolerance: 4 } };
  // The temperature has no factor of its own and follows the tolerance's 3; the chance 0.5 * 4 is
  // capped at 1.
  expect(scaleBand(base, { tolerance: 3, slipChance: 4 })).toEqual({
    tolerance: 6,
    temperature: 3,
    slip: { chance: 1, tolerance: 4 },
  });
  const addSlip = { chance: 0.1, tolerance: 5 };
  expect(scaleBand({ tolerance: 2 }, { addSlip })).toEqual({ tolerance: 2, slip: addSlip });
});

it("draws no number for a certain outcome", () => {
  expect([rollChance(draws(), 0), rollChance(draws(), 1)]).toEqual([false, true]);
  expect([rollChance(draws(0.3), 0.3), rollChance(draws(0.2), 0.3)]).toEqual([false, true]);
});
