/** Dice and dominoes as plain vectors. */
import { raised } from "../../../kit/flat";
import { box, oval } from "../../../kit/outline";
import { fill, stroke } from "../../../kit/paint";
import type { ToneName } from "../../../kit/palette";
import { pipPlaces } from "../../../kit/pieces";
import { group, place, type Svg } from "../../../kit/svg";

const dots = (value: number, size: number): string =>
  pipPlaces(value)
    .map(([x, y]) => oval(x * size * 0.27, y * size * 0.27, size * 0.085))
    .join("");

export const face = (
  x: number,
  y: number,
  size: number,
  value: number,
  tone: ToneName = "ivory",
): Svg =>
  place(
    x,
    y,
    {},
    raised(box(-size / 2, -size / 2, size, size, size * 0.2), tone, size * 0.08),
    fill(dots(value, size), "#1c2450"),
  );

/** A horizontal domino, 140 by 70, with its centre at x, y. */
export const bone = (x: number, y: number, left: number, right: number, turn = 0): Svg =>
  place(
    x,
    y,
    { turn },
    raised(box(-70, -35, 140, 70, 12), "ivory", 6),
    stroke("M0-24V24", "#b08a60", 3),
    group(
      {},
      place(-35, 0, {}, fill(dots(left, 66), "#1c2450")),
      place(35, 0, {}, fill(dots(right, 66), "#1c2450")),
    ),
  );
