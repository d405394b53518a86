/** The table of cue games, seen from above, 600 by 300 with its centre at 360,180. */
import { raised } from "../../../kit/flat";
import { box, oval } from "../../../kit/outline";
import { fill, linear, stroke } from "../../../kit/paint";
import type { ToneName } from "../../../kit/palette";
import { group, type Point, type Svg } from "../../../kit/svg";

const pockets: Point[] = [68, 360, 652].flatMap((x) => [34, 326].map((y): Point => [x, y]));

export const cloth = (from: string, to: string, rails: ToneName = "walnut"): Svg =>
  group(
    {},
    raised(box(40, 8, 640, 336, 30), rails, 8),
    fill(box(64, 30, 592, 300, 10), linear([from, to], 60)),
    fill(pockets.map(([x, y]) => oval(x, y, 19)).join(""), "#0d1022"),
  );

/** A cue from the left, with its tip at x, y. */
export const cue = (x: number, y: number): Svg =>
  group(
    {},
    stroke(`M-20 ${y}H${x - 14}`, "#7c4a2c", 11),
    stroke(`M${x - 90} ${y}H${x - 12}`, "#f3cd93", 9),
    stroke(`M${x - 7} ${y}h2`, "#8fd0f5", 9),
  );

/** Positions of the balls in a triangle. Its point is at x, y and its rows follow to the right. */
export const rack = (x: number, y: number, rows: number, r: number): Point[] =>
  Array.from({ length: rows }, (_, row) =>
    Array.from(
      { length: row + 1 },
      (_, i): Point => [x + row * r * 1.8, y + (i - row / 2) * r * 2.06],
    ),
  ).flat();
