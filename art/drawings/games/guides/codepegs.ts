import { box, oval } from "../../../kit/outline";
import { fill } from "../../../kit/paint";
import { group, place } from "../../../kit/svg";
import { marks, pegs } from "../../pieces/codepegs";
import { lesson, plate } from "./lesson";

const row = ["circle", "diamond", "square", "triangle"] as const;

export default lesson("codepegs", {
  // A guess of four pegs with its answer: two filled squares for pegs in the right place, one ring
  // for a peg that belongs elsewhere.
  learn: group(
    {},
    plate(40, 90, 640, 170, "walnut", 34),
    fill(box(58, 108, 604, 134, 24), "#4a2818"),
    ...row.map((peg, i) =>
      group(
        {},
        fill(oval(114 + i * 104, 176, 47), "#180a06"),
        place(114 + i * 104, 172, {}, pegs[peg]),
      ),
    ),
    fill(box(500, 128, 3, 94, 1), "#a8744e", { opacity: 0.7 }),
    place(542, 148, { scale: 1.3 }, marks.exact),
    place(610, 148, { scale: 1.3 }, marks.exact),
    place(542, 206, { scale: 1.3 }, marks.elsewhere),
    fill(oval(610, 206, 7), "#7c4a2c"),
  ),
});
