import { shade } from "../../../kit/flat";
import { box, oval } from "../../../kit/outline";
import { fill, linear, stroke } from "../../../kit/paint";
import type { Tone } from "../../../kit/palette";
import { group, type Point, place, type Svg } from "../../../kit/svg";
import { seats } from "../../pieces/set";
import { arrow, cells, lesson } from "./lesson";

const SIZE = 76;
const [LEFT, TOP] = [132, 40];
const at = (column: number, row: number): Point => [
  LEFT + (column + 0.5) * SIZE,
  TOP + (row + 0.5) * SIZE,
];

/** The pawns of the table: red is round, blue is square. */
const pawn = ([x, y]: Point, { light, base, deep }: Tone, parts: readonly string[]): Svg =>
  place(
    x,
    y,
    { scale: 1.55 },
    shade(1, 15, 20, 9, 0.7),
    ...parts.map((part) => fill(part, linear([deep, [0.28, light], [0.6, base], deep], 0))),
    fill(oval(-3.5, -15, 3.4, 2), "#fff", { opacity: 0.6 }),
  );
const round = [oval(0, 12, 16, 7), "M-12 10Q-4 4-5-6H5Q4 4 12 10z", oval(0, -11, 9.5)];
const square = [box(-16, 6, 32, 12, 4), box(-8, -8, 16, 17, 2), box(-10, -21, 20, 17, 5)];

/** A wall two squares long, centred on the point where four squares meet. */
const wall = (column: number, row: number, isUpright: boolean): Svg =>
  place(
    LEFT + column * SIZE,
    TOP + row * SIZE,
    { turn: isUpright ? 90 : 0 },
    fill(box(-69, -4, 138, 12, 4), "#000", { opacity: 0.45 }),
    fill(box(-69, -6, 138, 12, 4), "#d7b978"),
    fill(box(-63, -4, 126, 3, 1), "#fff", { opacity: 0.35 }),
    fill(oval(-60, 0, 2.6) + oval(60, 0, 2.6), "#0d1522", { opacity: 0.6 }),
  );

export default lesson("quoridor", {
  // A wall blocks the red pawn. There is still a way around it to the red edge.
  learn: group(
    {},
    fill("M0 0H720V360H0z", linear(["#d98a5c", "#a65a36", "#6e3520"], 35)),
    fill(box(LEFT, 10, SIZE * 6, 19, 8), "#0a101a"),
    fill(box(LEFT + 6, 16, SIZE * 6 - 12, 7, 3), seats.red.base),
    fill(box(LEFT - 10, TOP - 10, SIZE * 6 + 20, 400, 16), "#0a101a"),
    stroke(box(LEFT - 10, TOP - 10, SIZE * 6 + 20, 400, 16), "#f6c39a", 2.5, { opacity: 0.7 }),
    cells(
      { at: [LEFT, TOP + 4], columns: 6, rows: 5, size: SIZE, gap: 12, round: 10 },
      () => "#060a12",
    ),
    cells(
      { at: [LEFT, TOP], columns: 6, rows: 5, size: SIZE, gap: 12, round: 10 },
      () => "#7f8fb6",
    ),
    cells({ at: [LEFT, TOP], columns: 6, rows: 5, size: SIZE, gap: 15.5, round: 8.5 }, (x, y) =>
      (x + y) % 2 ? "#2b3853" : "#33415e",
    ),
    wall(2, 2, false),
    wall(4, 1, true),
    arrow([at(2, 2)[0] + 26, at(2, 2)[1]], [at(3, 2)[0] + 6, at(3, 2)[1]]),
    arrow([at(3, 2)[0], at(3, 2)[1] - 16], [at(3, 0)[0], at(3, 0)[1]]),
    pawn(at(2, 2), seats.red, round),
    pawn(at(4, 1), seats.blue, square),
  ),
});
