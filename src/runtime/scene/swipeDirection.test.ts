/*
 * Checks the limits of `swipeDirection`: 16 pixels are just long enough, and 24 by 12 just meets a
 * ratio of 2.
 */
import { expect, it } from "vitest";
import { swipeDirection } from "./swipeDirection";

it.each([
  [20, 12, 2, null],
  [20, 12, 1, "right"],
  [24, 12, 2, "right"],
  [0, 16, 2, "down"],
  [-3, -40, 2, "up"],
  [-30, 30, 1, "left"],
  [15, 15, 1, null],
  [30, 15, 2.5, null],
])(
  "a finger that went %i, %i means, %f times as far along one axis, %s",
  (dx, dy, ratio, direction) => {
    expect(swipeDirection(dx, dy, ratio)).toBe(direction);
  },
);
