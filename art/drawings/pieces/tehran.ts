/** Landmarks of Tehran. */
import { sculpt } from "../../kit/light";
import { box, oval } from "../../kit/outline";
import { fill, linear, skin, stroke } from "../../kit/paint";
import { group, type Svg } from "../../kit/svg";

/** Four legs that join into one tower, 230 high, standing on 0,0. */
export const gate: Svg = group(
  {},
  sculpt(
    7,
    fill(
      "M-128 0C-84-30-62-84-52-150L-46-214Q-44-226-32-226H32Q44-226 46-214L52-150C62-84 84-30 128 0H76C58-20 44-52 34-88Q0-132-34-88C-44-52-58-20-76 0z",
      linear(["#fffdf4", "#e9dfc8", "#a9a8b8"], 60),
    ),
  ),
  stroke(
    "M-36-214L-30-122M0-214V-126M36-214L30-122M-18-214L-15-124M18-214L15-124",
    "#8a90ac",
    2.5,
    {
      opacity: 0.6,
    },
  ),
  fill("M-33-90Q0-131 33-90Q0-112-33-90z", linear(["#7bc4e0", "#2f6f9a"], 60)),
  fill(box(-34, -206, 68, 9, 3), "#7bb8d8"),
);

/** A slender tower with a pod, 360 high. */
export const tower: Svg = group(
  {},
  sculpt(3, fill("M-11 0L-6-262H6L11 0z", linear(["#f4f1ff", "#9a9cc0"], 20))),
  sculpt(5, fill("M-30-276C-30-292-18-302 0-302C18-302 30-292 30-276L15-248H-15z", skin("steel"))),
  fill(box(-27, -281, 54, 5, 2), "#ffd27a"),
  stroke("M0-302V-360", "#e8ecff", 4),
  fill(oval(0, -360, 4), "#ff6a6a"),
);
