import { raised } from "../../../kit/flat";
import { regular } from "../../../kit/outline";
import { fill } from "../../../kit/paint";
import { group, type Point } from "../../../kit/svg";
import { goal, lesson } from "./lesson";

const R = 46;
const at = (column: number, row: number): Point => [
  130 + (column + row / 2) * R * 1.732,
  70 + row * R * 1.5,
];
/** r and b are stones; the red chain runs from the upper edge down. */
const rows = ["..r..", ".br..", ".rb..", "....."];

export default lesson("hex", {
  // A red chain of touching stones comes from the upper edge; one more cell carries it on.
  learn: group(
    {},
    ...rows.flatMap((row, y) =>
      [...row].map((stone, x) => {
        const cell = regular(...at(x, y), R - 3, 6, 6);
        return stone === "."
          ? fill(cell, "#36437c")
          : raised(cell, stone === "r" ? "ruby" : "sky", 6);
      }),
    ),
    fill(`M${at(0, 0)[0] - 38} 14H${at(4, 0)[0] + 38}V22H${at(0, 0)[0] - 38}z`, "#ff8d84"),
    fill(`M${at(0, 3)[0] - 38} 330H${at(4, 3)[0] + 38}V338H${at(0, 3)[0] - 38}z`, "#ff8d84"),
    goal(...at(1, 3), 28),
  ),
});
