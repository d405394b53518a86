/** Playing cards as plain vectors: as many signs as the card counts, 100 by 140 around 0,0. */
import { type Suit, suit } from "../../../kit/cards";
import { box } from "../../../kit/outline";
import { fill, linear, stroke } from "../../../kit/paint";
import { SHADE } from "../../../kit/palette";
import { group, type Point, place, type Svg } from "../../../kit/svg";

/** Where the signs stand: two columns, and what is left over in the middle. */
function spots(count: number): Point[] {
  if (count === 1) return [[0, 0]];
  const rows = Math.min(4, Math.floor(count / 2));
  const columns = Array.from({ length: rows }, (_, i) => {
    const y = rows === 1 ? 0 : -44 + (88 * i) / (rows - 1);
    return [
      [-23, y],
      [23, y],
    ] as Point[];
  }).flat();
  if (count === 2)
    return [
      [0, -38],
      [0, 38],
    ];
  if (count === 3)
    return [
      [0, -42],
      [0, 0],
      [0, 42],
    ];
  const middle: Point[] =
    count === 10
      ? [
          [0, -30],
          [0, 30],
        ]
      : count % 2
        ? [[0, rows === 3 ? -22 : 0]]
        : [];
  return [...columns, ...middle];
}

export const card = (kind: Suit, count: number): Svg =>
  group(
    {},
    fill(box(-47, -64, 100, 140, 12), SHADE, { opacity: 0.4 }),
    fill(box(-50, -70, 100, 140, 12), linear(["#fffdf6", "#f0dfc0"], 60)),
    stroke(box(-50, -70, 100, 140, 12), "#c9a873", 1.5),
    ...spots(count).map(([x, y]) => place(x, y, { scale: count === 1 ? 0.62 : 0.25 }, suit(kind))),
  );

/** A card that may not be played now. */
export const spent = (drawing: Svg): Svg =>
  group({}, drawing, fill(box(-50, -70, 100, 140, 12), "#1c2858", { opacity: 0.62 }));
