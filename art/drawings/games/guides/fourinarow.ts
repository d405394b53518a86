import { oval } from "../../../kit/outline";
import { fill } from "../../../kit/paint";
import { group, type Point } from "../../../kit/svg";
import { chip } from "../../pieces/discs";
import { arrow, goal, lesson, plate } from "./lesson";

const STEP = 45;
const R = 18.5;
const at = (column: number, row: number): Point => [360 + (column - 3) * STEP, 92 + row * STEP];
/** The whole board. R and G are chips, o is where the next one will land. */
const rows = [".......", ".......", ".......", "..GR...", ".GRRo..", "GRGGRRG"];

export default lesson("fourinarow", {
  // A red chip falls down a column onto the chip below, next to two others.
  learn: group(
    {},
    plate(190, 62, 340, 286, { light: "#5a7ad8", base: "#334f9e", deep: "#16245a" }, 24),
    ...rows.flatMap((row, y) =>
      [...row].map((kind, x) =>
        kind === "R" || kind === "G"
          ? chip(at(x, y), R, kind === "R" ? "red" : "gold")
          : fill(oval(...at(x, y), R), "#17213d"),
      ),
    ),
    goal(...at(4, 4), R),
    arrow([at(4, 0)[0], 56], [at(4, 4)[0], at(4, 4)[1] - 12]),
    chip([at(4, 0)[0], 32], R + 3, "red"),
  ),
});
