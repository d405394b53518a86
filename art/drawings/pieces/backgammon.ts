import { eightStar } from "../../kit/cards";
import { lifted, sculpt } from "../../kit/light";
import { box, oval, ring } from "../../kit/outline";
import { fill, linear, stroke } from "../../kit/paint";
import type { Tone } from "../../kit/palette";
import { group, place, type Svg } from "../../kit/svg";
import { cloth } from "./materials";
import { gamePieces, seats } from "./set";

/** A checker from above, 100 wide. One side is marked by a ring, the other by a dot. */
const checker = ({ light, base, deep }: Tone, mark: Svg) =>
  group(
    {},
    sculpt(6, fill(oval(0, 0, 50), linear([light, base, deep], 60))),
    fill(oval(0, 0, 40), linear([deep, base], 60)),
    sculpt(4, fill(oval(0, 0, 37), linear([base, light], 75))),
    mark,
  );

const marks = [
  (tone: Tone) =>
    fill(ring(0, 0, 23, 16), linear([tone.deep, tone.base], 60), { "fill-rule": "evenodd" }),
  (tone: Tone) => fill(oval(0, 0, 13), linear([tone.deep, tone.base], 60)),
];

const night = { light: "#3f6f8a", base: "#1d3d52", deep: "#0a1b28" };

/** The surface under the points: dark blue cloth with a brass line and a star in each half. */
const lining = group(
  {},
  cloth(792, 600, night),
  ...[0, 424].map((x) =>
    group(
      {},
      stroke(box(x + 12, 12, 344, 576, 10), "#d7b978", 1.5, { opacity: 0.35 }),
      ...[76, 58, 40].map((r, i) =>
        stroke(eightStar(x + 184, 300, r), "#d7b978", i === 1 ? 3 : 1.4, { opacity: 0.3 }),
      ),
    ),
  ),
);

export default gamePieces("backgammon", [
  ...[seats.red, seats.blue].map((tone, seat) => ({
    file: `checker-${seat}.webp`,
    size: [162, 162] as const,
    view: [120, 120] as const,
    drawing: lifted(3, place(60, 57, { scale: 1.08 }, checker(tone, marks[seat]!(tone)))),
  })),
  {
    file: "table-lining-v1.webp",
    size: [792, 600],
    view: [792, 600],
    drawing: lining,
    full: true,
    quality: 74,
  },
]);
