/*
 * Checks the climber's height on the card with a known mountain, an unknown one and on the summit.
 */
import { expect, it } from "vitest";
import { altitudesOf } from "./seasonCardImage";

const mountain = { campsCm: [100_000, 200_000], summitCm: 400_000 };

// With the mountain, 300,000 / 400,000 gives 0.75; without it, camp 2 gives (2 + 0.5) / 6.
it.each([
  ["where they stood", { camp: 2, summit: false, altitudeCm: 300_000 }, mountain, 0.75],
  ["above their camp where nobody knows the mountain", { camp: 2, summit: false }, null, 2.5 / 6],
  ["on the summit", { camp: 5, summit: true, altitudeCm: 0 }, null, 1],
])("shows the climber on a season card %s", (_, result, known, climb) => {
  expect(altitudesOf({ altitudeCm: 0, ...result }, known).climb).toBeCloseTo(climb);
});
