import { sculpt, soft } from "../../kit/light";
import { roundTree } from "../../kit/nature";
import { line, oval, polygon } from "../../kit/outline";
import { fill, linear, skin, stroke } from "../../kit/paint";
import { group, place } from "../../kit/svg";
import { gameSet } from "./set";

const bow = group(
  {},
  sculpt(
    4,
    fill(
      "M0-3C-12-8-20-16-28-13Q-33 0-28 13C-20 16-12 8 0 3C12 8 20 16 28 13Q33 0 28-13C20-16 12-8 0-3z",
      skin("ruby"),
    ),
  ),
  fill(oval(0, 0, 6, 7), "#b3283f"),
);

/** A paper kite, about 200 high, centred on 0,0. */
export const sail = group(
  {},
  sculpt(
    6,
    fill(
      polygon(
        [
          [0, -112],
          [82, -18],
          [0, 114],
          [-82, -18],
        ],
        6,
      ),
      "#f2a93b",
    ),
  ),
  fill(
    polygon(
      [
        [0, -106],
        [0, -18],
        [-76, -18],
      ],
      3,
    ),
    linear(["#ff9a90", "#d3324a"], 60),
  ),
  fill(
    polygon(
      [
        [0, -106],
        [76, -18],
        [0, -18],
      ],
      3,
    ),
    linear(["#ffe9a0", "#f2a93b"], 60),
  ),
  fill(
    polygon(
      [
        [-76, -12],
        [0, -12],
        [0, 106],
      ],
      3,
    ),
    linear(["#8fe8c0", "#1f9d78"], 60),
  ),
  fill(
    polygon(
      [
        [0, -12],
        [76, -12],
        [0, 106],
      ],
      3,
    ),
    linear(["#9ad6f8", "#2f78bc"], 60),
  ),
  stroke("M0-108V110M-78-15H78", "#7c4a1c", 5),
);

/** The tail points to the lower left. */
const kite = group(
  {},
  stroke(
    line(
      [
        [0, 112],
        [-22, 150],
        [10, 190],
        [-30, 226],
      ],
      1,
    ),
    "#fff6e2",
    5,
  ),
  place(-18, 147, { turn: 4 }, bow),
  place(6, 194, { turn: -10 }, bow),
  sail,
);

const cloud = (x: number, y: number, scale: number) =>
  place(
    x,
    y,
    { scale },
    sculpt(
      13,
      fill(`${oval(-52, 8, 42) + oval(0, -12, 54) + oval(52, 8, 40)}M-60 50H60V10H-60z`, "#f4f6ff"),
    ),
  );

export default gameSet({
  id: "kiteflight",
  loading: 1,
  ground: "sky",
  hero: place(10, -62, { scale: 1.2 }, kite),
  scene: group(
    {},
    fill(
      "M-540 250C-380 170-240 190-100 230C60 276 240 170 540 220V810H-540z",
      linear(["#7fb86a", "#1f6a58", "#0f3f48"], 90),
    ),
    cloud(-400, -96, 0.8),
    cloud(396, -130, 1),
    place(-372, 34, { scale: 0.62, turn: -18 }, kite),
    place(402, 40, { scale: 0.5, turn: 20 }, kite),
    roundTree(-450, 214, 1),
    roundTree(-380, 208, 0.8, "felt"),
    roundTree(336, 210, 0.8, "felt"),
    roundTree(410, 216, 1.1),
  ),
  motif: group(
    {},
    cloud(-142, 118, 0.95),
    soft(
      1.5,
      stroke("M-190-150C-130-176-90-130-40-156M96 196C140 176 176 206 214 184", "#fff", 9, {
        opacity: 0.55,
      }),
    ),
    place(42, -36, { scale: 1.48, turn: 24 }, kite),
    // The line, tied where the spars cross.
    stroke("M51-57C96 20 128 130 118 300", "#fff6e2", 4),
    fill(oval(51, -57, 6), "#fff6e2"),
    cloud(168, 180, 0.62),
  ),
  loose: [cloud(0, 0, 0.7), place(0, -20, { scale: 0.5, turn: 20 }, kite), cloud(0, 0, 0.7)],
});
