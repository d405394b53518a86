import { lifted, sculpt } from "../../kit/light";
import { box, oval } from "../../kit/outline";
import { fill, linear, skin, stroke } from "../../kit/paint";
import { group, place } from "../../kit/svg";
import { gameSet } from "./set";

const cross = sculpt(9, stroke("M-36-36L36 36M36-36L-36 36", skin("ruby"), 30));
const nought = sculpt(9, stroke(oval(0, 0, 37), skin("jade"), 29));
const cell = fill(box(-58, -58, 116, 116, 22), linear(["#34478f", "#1c2a64"], 60));

const marks = [cross, nought, "", nought, cross, nought, "", "", cross];

export default gameSet({
  id: "tictactoe",
  loading: 3,
  ground: "night",
  motif: group(
    {},
    lifted(10, sculpt(6, fill(box(-208, -208, 416, 416, 46), linear(["#5a76c9", "#22357c"], 60)))),
    ...marks.map((mark, i) =>
      place(((i % 3) - 1) * 128, (Math.floor(i / 3) - 1) * 128, {}, cell, mark && lifted(5, mark)),
    ),
  ),
  loose: [cross, nought, cross],
});
