import { raised } from "../../../kit/flat";
import { oval, polygon } from "../../../kit/outline";
import { fill, linear, stroke } from "../../../kit/paint";
import { group, place } from "../../../kit/svg";
import pieces from "../../pieces/hillbike";
import { lesson, tablePieces, way } from "./lesson";

const piece = tablePieces(pieces);
/** 200 wide, its wheels on 0,0. */
const bike = group(
  {},
  piece("hillbike/wheel", [-67, -28], 66),
  piece("hillbike/wheel", [67, -28], 66),
  piece("hillbike/chassis-0", [0, -86], 200),
  piece("hillbike/rider-0", [16, -136], 114),
);

export default lesson(
  "hillbike",
  {
    // Before a steep crest a sign warns the rider: brake now, or the bike flies too far.
    learn: group(
      {},
      fill(
        "M-10 300C120 300 180 296 270 262C360 226 390 130 470 122C550 116 570 250 730 262V370H-10z",
        linear(["#bfe07a", "#5c9a3c", "#2b5a3a"], 90),
      ),
      stroke(
        "M-10 300C120 300 180 296 270 262C360 226 390 130 470 122C550 116 570 250 730 262",
        "#e9f5b8",
        7,
      ),
      place(140, 300, { scale: 0.82, turn: -3 }, bike),
      way([236, 212], [352, 132], 14),
      stroke("M486 118V70", "#dfe6f2", 8),
      raised(
        polygon(
          [
            [486, -6],
            [530, 72],
            [442, 72],
          ],
          12,
        ),
        "amber",
        5,
      ),
      stroke("M486 26V42", "#6e2a14", 9),
      fill(oval(486, 57, 5), "#6e2a14"),
      stroke("M520 102C590 86 640 130 664 196", "#ff9a90", 7, { "stroke-dasharray": "2 17" }),
    ),
  },
  pieces,
);
