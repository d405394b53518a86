import { expect, it } from "vitest";
import { clearDirection, swipeDirection } from "./swipeDirection";

it.each([
  [20, 12, null, "right"],
  [24, 12, "right", "right"],
  [0, 16, "down", "down"],
  [-3, -40, "up", "up"],
  [-30, 30, null, "left"],
  [15, 15, null, null],
])(
  "a finger that went %i, %i means %s on its way and %s when it lifts",
  (dx, dy, clear, lifted) => {
    expect([clearDirection(dx, dy), swipeDirection(dx, dy)]).toEqual([clear, lifted]);
  },
);
