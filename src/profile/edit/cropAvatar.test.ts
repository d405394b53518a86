/*
 * Checks which square of a wide photo is cut out, including positions beyond its edges.
 */
import { expect, test } from "vitest";
import { cropSquare } from "./cropAvatar";

const WIDE = { width: 1200, height: 600 };
/**
 * The photo covers this stage at scale 0.5, so at zoom 1 it can move by (600 - 300) / 2 = 150 to
 * either side.
 */
const STAGE = 300;

test.each([
  ["untouched: the middle", { x: 0, y: 0, zoom: 1 }, { x: 300, y: 0, side: 600 }],
  ["moved to the right: what is left of it", { x: 50, y: 0, zoom: 1 }, { x: 200, y: 0, side: 600 }],
  ["moved too far: to its edge", { x: 9000, y: 9000, zoom: 1 }, { x: 0, y: 0, side: 600 }],
  ["enlarged, to the far corner", { x: -9000, y: -9000, zoom: 3 }, { x: 1000, y: 400, side: 200 }],
])("a wide photo, %s", (_case, crop, square) => {
  const found = cropSquare(WIDE, STAGE, crop);
  for (const [key, value] of Object.entries(square)) {
    expect(found[key as keyof typeof square]).toBeCloseTo(value);
  }
});
