import { raised } from "../../../kit/flat";
import { oval, star } from "../../../kit/outline";
import { fill, radial, stroke } from "../../../kit/paint";
import { group, place, type Svg } from "../../../kit/svg";
import { arrow, lesson } from "./lesson";

const balloon = (x: number, scale: number): Svg =>
  place(
    x,
    278,
    { scale },
    stroke("M0 0C16 10-12 18 2 27S10 38 0 48", "#e8cf7a", 4 / scale),
    fill(
      "M0-120C40-120 62-90 60-54C58-20 24-4 8 0L14 12H-14L-8 0C-24-4-58-20-60-54C-62-90-40-120 0-120z",
      radial(["#ffa59a", [0.6, "#e2485a"], "#9a1a3a"], 0.35, 0.3, 0.8),
    ),
    fill(oval(-24, -86, 12, 8), "#fff", { opacity: 0.75 }),
  );

export default lesson("balloon", {
  // From right to left, the balloon grows until it bursts.
  learn: group(
    {},
    balloon(628, 0.66),
    arrow([578, 196], [530, 196]),
    balloon(450, 1.12),
    arrow([374, 196], [338, 196]),
    balloon(246, 1.46),
    raised(star(86, 150, 70, 34, 9, 4), "amber", 6),
    fill(star(86, 150, 42, 21, 9, 3), "#fff3c0"),
    ...[
      [114, 236, 20],
      [56, 246, -30],
      [30, 204, 60],
    ].map(([x, y, turn]) =>
      place(x!, y!, { turn }, fill("M-14-6Q0-18 14-4Q4 10-12 8z", "#e2485a")),
    ),
  ),
});
