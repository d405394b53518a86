import { polish, sculpt } from "../../kit/light";
import { pine } from "../../kit/nature";
import { blob, oval, polygon } from "../../kit/outline";
import { fill, linear, radial, skin, stroke } from "../../kit/paint";
import { group, place } from "../../kit/svg";
import { gameSet } from "./set";

/** A spoked wheel of radius 55. */
export const wheel = group(
  {},
  sculpt(5, stroke(oval(0, 0, 45), "#2b3152", 21)),
  stroke("M0-34V34M-34 0H34M-24-24L24 24M24-24L-24 24", "#c8d4ee", 3.5),
  stroke(oval(0, 0, 33), "#dfe6f2", 5),
  polish(3, fill(oval(0, 0, 11), skin("brass"))),
);

/** A rider on a dirt bike, about 300 wide, with its wheels at y 100. */
export const biker = group(
  {},
  place(-98, 56, {}, wheel),
  place(104, 56, {}, wheel),
  sculpt(4, stroke("M-98 56L-8 26M104 56L60-46", skin("steel"), 14)),
  sculpt(
    6,
    fill(
      blob(
        [
          [-34, 8],
          [26, 4],
          [42, 34],
          [16, 58],
          [-26, 52],
        ],
        0.7,
      ),
      skin("steel"),
    ),
  ),
  sculpt(
    7,
    fill(
      "M-124-26C-90-44-50-34-26-22C0-10 20-34 62-42L78-12C50 16-4 26-38 14C-68 2-96-8-124-26z",
      skin("ruby", 80),
    ),
  ),
  sculpt(4, fill("M70 4C100-14 138 0 148 30C120 12 96 14 76 20z", skin("ruby"))),
  sculpt(8, stroke("M-44-40L0 0L-18 44", "#2c4aa0", 33)),
  sculpt(
    3,
    fill(
      polygon(
        [
          [-42, 38],
          [10, 38],
          [18, 58],
          [-42, 58],
        ],
        7,
      ),
      skin("ebony"),
    ),
  ),
  sculpt(
    10,
    fill(
      "M-66-44C-70-84-40-128 2-130C30-126 34-98 12-78L-16-30z",
      linear(["#ffe29a", "#f2a93b", "#c8702a"], 70),
    ),
  ),
  sculpt(7, stroke("M4-104L34-66L70-58", "#f2a93b", 25)),
  sculpt(4, fill(oval(72, -58, 13), skin("ebony"))),
  sculpt(11, fill(oval(26, -154, 43, 41), skin("jade"))),
  fill(
    "M24-172C54-180 72-164 70-144C56-136 36-138 26-142C18-150 18-166 24-172z",
    linear(["#1c2450", "#5a78c8"], 60),
  ),
  sculpt(4, fill("M22-186C48-204 80-196 94-178C74-182 48-180 30-172z", skin("ivory"))),
);

const hills = group(
  {},
  fill(oval(-130, -120, 46), radial(["#fffdf0", "#ffe08a", "#ffc050"])),
  fill(
    blob(
      [
        [-520, 60],
        [-360, -30],
        [-200, 20],
        [-60, 70],
        [90, -40],
        [260, 40],
        [420, -20],
        [540, 60],
        [540, 810],
        [-540, 810],
      ],
      0.9,
    ),
    linear(["#b5567e", "#5a2a66", "#3a1a48"], 90),
  ),
  fill(
    "M-540 150C-400 150-330 236-240 236C-140 236-60 160 60 120C180 82 380 70 540 150V810H-540z",
    linear(["#8fc258", "#2f6a3a", "#16402e"], 90),
  ),
  stroke(
    "M-540 146C-400 146-330 232-240 232C-140 232-60 156 60 116C180 78 380 66 540 146",
    "#d8f09a",
    12,
  ),
  pine(-450, 158, 1.5),
  pine(-372, 200, 1.1, "jade"),
  pine(-310, 232, 0.9),
  pine(330, 96, 1.2, "jade"),
  pine(402, 108, 1.7),
  pine(484, 132, 1.2),
);

export default gameSet({
  id: "hillbike",
  loading: 1,
  ground: "copper",
  scene: hills,
  motif: place(-4, 32, { scale: 1.28, turn: -20 }, biker),
  stage: true,
  loose: [wheel, place(0, 10, { scale: 0.42 }, biker), wheel],
});
