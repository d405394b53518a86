import { raised, shade } from "../../../kit/flat";
import { box, line, oval, regular } from "../../../kit/outline";
import { fill, linear, radial, stroke } from "../../../kit/paint";
import { group, type Point, place } from "../../../kit/svg";
import { lesson, way } from "./lesson";

const curls: Point[] = [
  [-40, -22],
  [-32, -44],
  [-10, -56],
  [14, -56],
  [34, -44],
  [42, -22],
];
const player = group(
  {},
  raised("M-30 46H-6L2 72Q2 80-8 80H-36Q-40 60-30 46z", "sky", 4),
  fill(oval(0, 0, 48, 50), radial(["#f9cda6", "#e0a077", "#b57850"], 0.36, 0.3, 0.85)),
  fill(curls.map(([x, y]) => oval(x, y, 17)).join(""), "#2b2748"),
  fill(oval(6, -2, 6, 8) + oval(32, -2, 6, 8), "#2a1a2e"),
  stroke("M6 22Q20 34 34 20", "#8d3040", 5),
);
const ball = group(
  {},
  fill(oval(0, 0, 32), radial(["#ffffff", "#e6e0d4", "#9aa0b8"], 0.36, 0.3, 0.8)),
  fill(regular(0, 0, 12, 5, 2), "#2b3152"),
  stroke("M0-12V-30M11-4L28-10M7 10L18 26M-7 10L-18 26M-11-4L-28-10", "#2b3152", 4),
);

export default lesson("headfootball", {
  // The player runs towards the ball and jumps to head it into the goal.
  learn: group(
    {},
    fill(box(0, 282, 720, 78), linear(["#5fbe72", "#1f6a48"], 90)),
    stroke("M0 282H720", "#bfe07a", 5),
    stroke(
      line(
        [
          [716, 104],
          [626, 104],
          [626, 282],
        ],
        0,
      ),
      "#fff3da",
      11,
    ),
    stroke(
      "M644 120V276M668 120V276M692 120V276M636 146H716M636 182H716M636 218H716M636 254H716",
      "#fff3da",
      2.5,
      { opacity: 0.45 },
    ),
    shade(236, 290, 70, 12),
    shade(392, 290, 40, 8),
    place(230, 208, { scale: 1 }, player),
    place(388, 176, { scale: 1.05 }, ball),
    way([230, 118], [230, 42]),
    way([300, 232], [382, 232]),
    way([436, 168], [604, 180], 26, "#8fe8a8"),
  ),
});
