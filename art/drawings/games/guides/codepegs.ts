import { raised } from "../../../kit/flat";
import { box, oval, polygon } from "../../../kit/outline";
import { fill, stroke } from "../../../kit/paint";
import { group, place, type Svg } from "../../../kit/svg";
import { lesson, plate } from "./lesson";

const pegs: Record<string, Svg> = {
  circle: raised(oval(0, 0, 33), "ruby", 6),
  triangle: raised(
    polygon(
      [
        [0, -36],
        [37, 28],
        [-37, 28],
      ],
      8,
    ),
    "sky",
    6,
  ),
  square: raised(box(-30, -30, 60, 60, 9), "jade", 6),
  diamond: raised(
    polygon(
      [
        [0, -40],
        [38, 0],
        [0, 40],
        [-38, 0],
      ],
      8,
    ),
    "amber",
    6,
  ),
};
const row = ["circle", "diamond", "square", "triangle"];

export default lesson("codepegs", {
  // A guess of four pegs with its answer: two filled squares for pegs in place, one ring for a peg elsewhere.
  learn: group(
    {},
    plate(40, 90, 640, 170, "walnut", 34),
    ...row.map((peg, i) =>
      group(
        {},
        fill(oval(114 + i * 104, 176, 47), "#2a130c", { opacity: 0.5 }),
        place(114 + i * 104, 172, {}, pegs[peg]!),
      ),
    ),
    fill(box(496, 112, 160, 126, 24), "#2a130c", { opacity: 0.5 }),
    raised(box(524, 130, 36, 36, 7) + box(592, 130, 36, 36, 7), "brass", 4),
    stroke(oval(542, 204, 15), "#fff3da", 7),
    fill(oval(610, 204, 7), "#7c4a2c"),
  ),
});
