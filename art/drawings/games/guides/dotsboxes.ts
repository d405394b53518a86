import { bead } from "../../../kit/flat";
import { box } from "../../../kit/outline";
import { fill, stroke } from "../../../kit/paint";
import { group, type Point } from "../../../kit/svg";
import { lesson, plate } from "./lesson";

const at = (x: number, y: number): Point => [180 + x * 90, 45 + y * 90];
const bar = (from: Point, to: Point, colour: string) =>
  stroke(`M${at(...from).join(" ")}L${at(...to).join(" ")}`, colour, 13);
const RED = "#e2485a";
const BLUE = "#3f8fd0";

export default lesson("dotsboxes", {
  // Three sides of a box are drawn; the fourth, which glows, closes it.
  learn: group(
    {},
    plate(146, 12, 428, 330, "ivory", 26),
    fill(box(186, 141, 78, 78, 8), "#8fd0f5"),
    fill(box(366, 141, 78, 78, 8), "#ffd56a", { opacity: 0.75 }),
    bar([0, 1], [1, 1], BLUE),
    bar([0, 2], [1, 2], RED),
    bar([0, 1], [0, 2], RED),
    bar([1, 1], [1, 2], BLUE),
    bar([2, 1], [3, 1], RED),
    bar([2, 2], [3, 2], BLUE),
    bar([2, 1], [2, 2], RED),
    bar([3, 2], [4, 2], BLUE),
    bar([1, 3], [2, 3], RED),
    stroke(`M${at(3, 1).join(" ")}L${at(3, 2).join(" ")}`, "#f2932e", 15, {
      "stroke-dasharray": "1 22",
    }),
    ...[0, 1, 2, 3].flatMap((y) => [0, 1, 2, 3, 4].map((x) => bead(...at(x, y), 11, "brass"))),
  ),
});
