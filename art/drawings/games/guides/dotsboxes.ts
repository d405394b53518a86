import { SEATS, type SeatIndex } from "../../../../src/games/dotsboxes/table/seats";
import { bead } from "../../../kit/flat";
import { box } from "../../../kit/outline";
import { fill, linear, stroke } from "../../../kit/paint";
import { group, type Point, place, type Svg } from "../../../kit/svg";
import { lesson } from "./lesson";

const at = (x: number, y: number): Point => [180 + x * 90, 45 + y * 90];
const [CIRCLES, DIAMONDS] = [0, 1] as const;

/** A line in the colour of the player who drew it. */
const bar = (from: Point, to: Point, seat: SeatIndex): Svg => {
  const d = `M${at(...from).join(" ")}L${at(...to).join(" ")}`;
  const { color, dark } = SEATS[seat];
  return group({}, place(0, 3, {}, stroke(d, dark, 13)), stroke(d, color, 13));
};

/** A completed box with its owner's mark. */
const claim = (x: number, y: number, seat: SeatIndex): Svg => {
  const { color, dark, path } = SEATS[seat];
  const [left, top] = at(x, y);
  return group(
    {},
    fill(box(left + 5, top + 5, 80, 80, 10), color, { opacity: 0.26 }),
    ...[dark, color].map((paint, i) =>
      place(left + 45 - 22, top + 45 - 22 + (i ? 0 : 4), { scale: 0.69 }, fill(path, paint)),
    ),
  );
};

export default lesson("dotsboxes", {
  // Three sides of a box are drawn. The dotted fourth one completes it.
  learn: group(
    {},
    fill(box(140, 8, 440, 344, 30), linear(["#6a55b8", "#33266b"], 90)),
    fill(box(152, 20, 416, 320, 22), linear(["#463687", "#2b2059"], 90)),
    claim(0, 1, CIRCLES),
    fill(box(365, 140, 80, 80, 10), "#ffd56a", { opacity: 0.3 }),
    bar([0, 1], [1, 1], CIRCLES),
    bar([0, 2], [1, 2], DIAMONDS),
    bar([0, 1], [0, 2], DIAMONDS),
    bar([1, 1], [1, 2], CIRCLES),
    bar([2, 1], [3, 1], DIAMONDS),
    bar([2, 2], [3, 2], CIRCLES),
    bar([2, 1], [2, 2], DIAMONDS),
    bar([3, 2], [4, 2], CIRCLES),
    bar([1, 3], [2, 3], DIAMONDS),
    stroke(`M${at(3, 1).join(" ")}L${at(3, 2).join(" ")}`, "#ffd56a", 13, {
      "stroke-dasharray": "1 22",
    }),
    ...[0, 1, 2, 3].flatMap((y) => [0, 1, 2, 3, 4].map((x) => bead(...at(x, y), 10, "brass"))),
  ),
});
