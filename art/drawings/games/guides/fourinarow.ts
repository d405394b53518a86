import { bead } from "../../../kit/flat";
import { oval } from "../../../kit/outline";
import { fill } from "../../../kit/paint";
import { group, type Point } from "../../../kit/svg";
import { goal, lesson, plate, way } from "./lesson";

const STEP = 62;
const at = (column: number, row: number): Point => [174 + column * STEP, 124 + row * STEP];
/** The lowest rows of the board: R and Y are pieces. */
const rows = ["...R...", "..YR.Y.", ".YRYRR."];

export default lesson("fourinarow", {
  // A red piece drops onto a column and comes to lie on the pieces that are there.
  learn: group(
    {},
    plate(130, 88, 460, 246, "sky", 26),
    ...rows.flatMap((row, y) =>
      [...row].map((kind, x) =>
        kind === "."
          ? fill(oval(...at(x, y + 0.35), 25), "#14234f")
          : bead(...at(x, y + 0.35), 25, kind === "R" ? "ruby" : "amber"),
      ),
    ),
    goal(...at(4, 0.35 + 0), 22),
    way([at(4, 0)[0], 62], [at(4, 0)[0], 132]),
    bead(at(4, 0)[0], 36, 25, "ruby"),
  ),
});
