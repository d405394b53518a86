import { raised } from "../../../kit/flat";
import { oval, polygon } from "../../../kit/outline";
import { fill, linear, stroke } from "../../../kit/paint";
import { group, place } from "../../../kit/svg";
import pieces from "../../pieces/hillbike";
import { arrow, lesson, tablePieces } from "./lesson";

const piece = tablePieces(pieces);
const HILL = "M-10 300C120 300 180 296 270 262C360 226 390 130 470 122C550 116 570 250 730 262";
/** 200 wide, with its wheels at y 0. */
const bike = group(
  {},
  piece("hillbike/wheel", [-67, -28], 66),
  piece("hillbike/wheel", [67, -28], 66),
  piece("hillbike/chassis-0", [0, -86], 200),
  piece("hillbike/rider-0", [-14, -114], 101),
);

export default lesson(
  "hillbike",
  {
    // A sign before a steep crest warns the rider to brake, or the bike will jump too far.
    learn: group(
      {},
      fill("M0 0H720V360H0z", linear(["#8fc7e6", "#e9f3e2"], 90)),
      fill("M0 250Q90 180 190 220T400 190T620 210T730 180V360H0z", "#9cc9a4"),
      fill(`${HILL}V370H-10z`, linear(["#a8703f", "#5d3322"], 90)),
      stroke(HILL, "#2f8a3c", 13),
      stroke(HILL, "#7cc65a", 5),
      place(140, 300, { scale: 0.82, turn: -3 }, bike),
      arrow([236, 212], [352, 132], 14),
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
      stroke("M520 102C590 86 640 130 664 196", "#d8343f", 8, { "stroke-dasharray": "2 17" }),
    ),
  },
  pieces,
);
