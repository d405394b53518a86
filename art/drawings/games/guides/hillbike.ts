import { raised } from "../../../kit/flat";
import { oval, polygon } from "../../../kit/outline";
import { fill, linear, stroke } from "../../../kit/paint";
import { group, place } from "../../../kit/svg";
import { lesson, way } from "./lesson";

const wheel = (x: number): string => oval(x, 0, 25);
const bike = group(
  {},
  stroke(wheel(-44) + wheel(44), "#14182e", 13),
  stroke(wheel(-44) + wheel(44), "#a9b8d6", 4),
  stroke("M-44 0L-14-26H20L44 0M20-26L28-54", "#dfe6f2", 8),
  raised("M-40-40Q-20-50 0-38L30-44L20-20H-12z", "ruby", 4),
  stroke("M-18-46L-4-84M-4-84L26-56M-18-46L2-24L-8 0", "#f2a93b", 14),
  fill(oval(4, -104, 20), linear(["#7be0b4", "#1f9d78"], 60)),
  fill("M8-110H25Q26-98 18-96H8z", "#14233f"),
);

export default lesson("hillbike", {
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
    place(150, 262, { scale: 1.16, turn: -4 }, bike),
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
});
