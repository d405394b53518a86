/*
 * Checks the distance at which a released panel closes, and how far it follows the pointer.
 */
import { expect, it } from "vitest";
import { followDistance, leavesOnRelease } from "./dismissDrag";

const drag = { pointerId: 1, startX: 100, startY: 100, distance: 0, size: 300 };

it.each([
  [150, 47, false],
  [150, 48, true],
  [300, 74, false],
  [300, 75, true],
  [900, 119, false],
  [900, 120, true],
])("a panel of %i px that is released after %i px closes: %s", (size, distance, leaves) => {
  // A quarter of 150 is 37.5, raised to 48; a quarter of 300 is 75; a quarter of 900 is 225,
  // capped at 120.
  expect(leavesOnRelease({ ...drag, size, distance })).toBe(leaves);
});

it.each([
  ["down", 100, 160, 60],
  ["down", 100, 40, 0],
  ["down", 100, 900, 300],
  ["left", 30, 100, 70],
  ["left", 180, 100, 0],
] as const)("dragged %s to %i, %i, it moves by %i px", (direction, clientX, clientY, distance) => {
  // Dragging down to 900 gives 800, cut to the panel's 300.
  expect(followDistance(drag, direction, { clientX, clientY })).toBe(distance);
});
