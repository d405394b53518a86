import { lifted, polish, sculpt } from "../../kit/light";
import { boulder } from "../../kit/nature";
import { oval, polygon } from "../../kit/outline";
import { fill, linear, skin, stroke } from "../../kit/paint";
import { group, place } from "../../kit/svg";
import { gameSet } from "./set";

/** Each about 200 wide, centred on 0,0. */
export const rock = boulder();
export const paper = group(
  {},
  sculpt(
    6,
    fill(
      "M-66-92H40L70-62V84C40 100 20 76-4 86C-30 98-48 88-66 92z",
      linear(["#ffffff", "#f3e4c8"], 60),
    ),
  ),
  sculpt(
    3,
    fill(
      polygon(
        [
          [40, -94],
          [72, -61],
          [40, -61],
        ],
        5,
      ),
      linear(["#e6cfa2", "#fff3d8"], 60),
    ),
  ),
  stroke("M-22-50H26M-42-20H46M-42 10H46M-18 40H46", "#8fb2ea", 8),
);
export const scissors = group(
  {},
  polish(4, fill("M-12 6L46-106C58-100 60-86 54-70L12 20z", skin("steel"))),
  polish(4, fill("M12 6L-46-106C-58-100-60-86-54-70L-12 20z", linear(["#ffffff", "#8fa2c8"], 60))),
  sculpt(
    6,
    stroke(`${oval(-40, 62, 28, 32)}M-22 36L8 4`, skin("ruby"), 19),
    stroke(`${oval(40, 62, 28, 32)}M22 36L-8 4`, skin("ruby"), 19),
  ),
  polish(3, fill(oval(0, 2, 10), skin("brass"))),
);

export default gameSet({
  id: "rps",
  loading: 3,
  ground: "amber",
  motif: group(
    {},
    lifted(10, place(-108, -96, { scale: 1.2, turn: -10 }, paper)),
    lifted(10, place(108, -86, { scale: 1.3, turn: 18 }, scissors)),
    lifted(12, place(-4, 118, { scale: 1.34 }, rock)),
  ),
  loose: [
    place(0, 0, { scale: 0.55 }, rock),
    place(0, 0, { scale: 0.55 }, paper),
    place(0, 0, { scale: 0.55 }, scissors),
  ],
});
