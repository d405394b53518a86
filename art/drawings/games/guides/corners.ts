import { raised } from "../../../kit/flat";
import { box } from "../../../kit/outline";
import { fill } from "../../../kit/paint";
import type { ToneName } from "../../../kit/palette";
import { group } from "../../../kit/svg";
import { cells, goal, lesson, plate, verdict } from "./lesson";

const SIZE = 50;
const STEEL = { light: "#c3cde6", base: "#7d89ad", deep: "#3f4968" };
const blocks = (left: number, tone: ToneName, places: readonly (readonly [number, number])[]) =>
  raised(
    places
      .map(([x, y]) => box(left + x * SIZE + 1, 55 + y * SIZE + 1, SIZE - 2, SIZE - 2, 7))
      .join(""),
    tone,
    5,
  );
const board = (left: number) =>
  group(
    {},
    plate(left - 10, 45, SIZE * 5 + 20, SIZE * 5 + 20, STEEL),
    cells({ at: [left, 55], columns: 5, rows: 5, size: SIZE, round: 7 }, () => "#232835"),
  );

export default lesson("corners", {
  // Right: two red pieces touch at a corner, which is allowed. Left: they touch along a side, which
  // isn't.
  learn: group(
    {},
    board(396),
    blocks(396, "ruby", [
      [0, 0],
      [0, 1],
      [1, 1],
    ]),
    blocks(396, "ruby", [
      [2, 2],
      [3, 2],
      [3, 3],
    ]),
    goal(396 + 2 * SIZE, 55 + 2 * SIZE, 17),
    verdict(396 + 5 * SIZE, 58, true),
    board(80),
    blocks(80, "ruby", [
      [0, 0],
      [0, 1],
      [1, 1],
    ]),
    blocks(80, "ruby", [
      [2, 1],
      [3, 1],
      [3, 2],
    ]),
    fill(box(80 + 2 * SIZE - 4, 55 + SIZE, 8, SIZE, 4), "#fff3c0"),
    verdict(80 + 5 * SIZE, 58, false),
  ),
});
