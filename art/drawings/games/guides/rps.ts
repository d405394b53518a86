import { raised } from "../../../kit/flat";
import { boulder } from "../../../kit/nature";
import { box, oval } from "../../../kit/outline";
import { fill, linear, stroke } from "../../../kit/paint";
import { group, place } from "../../../kit/svg";
import { lesson, way } from "./lesson";

const rock = place(
  0,
  0,
  { scale: 0.58 },
  boulder("stone", (d) => raised(d, "stone", 10)),
);
const paper = group(
  {},
  raised(box(-38, -50, 76, 98, 9), "ivory", 5),
  fill([0, 1, 2, 3].map((i) => box(-25, -32 + i * 19, i % 2 ? 50 : 38, 7, 3)).join(""), "#8fb2ea"),
);
const scissors = group(
  {},
  fill(
    "M-7 4L27-58C36-54 36-44 32-34L8 12zM7 4L-27-58C-36-54-36-44-32-34L-8 12z",
    linear(["#ffffff", "#8fa2c8"], 60),
  ),
  stroke(`${oval(-23, 35, 16, 18)}${oval(23, 35, 16, 18)}M-13 20L5 2M13 20L-5 2`, "#e2485a", 10),
  fill(oval(0, 3, 6), "#d9a648"),
);

export default lesson("rps", {
  // Each beats the next in the round: rock breaks scissors, scissors cut paper, paper wraps rock.
  learn: group(
    {},
    place(360, 74, { scale: 1.12 }, rock),
    place(546, 264, { scale: 1.1 }, scissors),
    place(174, 264, { scale: 1.1 }, paper),
    way([432, 92], [540, 178], 20),
    way([476, 290], [244, 290], -10),
    way([180, 178], [288, 92], 20),
  ),
});
