import { glow, lifted, sculpt, soft } from "../../kit/light";
import { box, oval, star } from "../../kit/outline";
import { fill, linear, skin, stroke } from "../../kit/paint";
import { type ToneName, toneOf } from "../../kit/palette";
import { group, place } from "../../kit/svg";
import { gameSet } from "./set";

/** A sports car seen from above, 110 by 210, its nose up. */
export const car = (tone: ToneName) => {
  const { light, base, deep } = toneOf(tone);
  return group(
    {},
    fill(
      [
        [-58, -70],
        [42, -70],
        [-58, 42],
        [42, 42],
      ]
        .map(([x, y]) => box(x!, y!, 16, 40, 6))
        .join(""),
      "#10132a",
    ),
    sculpt(
      11,
      fill(
        "M-34-104C-14-112 14-112 34-104C50-96 52-70 50-40C48-10 54 30 52 74C50 98 40 106 0 106C-40 106-50 98-52 74C-54 30-48-10-50-40C-52-70-50-96-34-104z",
        linear([light, base], 60),
      ),
    ),
    fill("M-38-34C-16-46 16-46 38-34L31 0C12-6-12-6-31 0z", linear(["#a8d4ff", "#24407c"], 60)),
    fill("M-31 54C-12 60 12 60 31 54L36 80C14 88-14 88-36 80z", linear(["#5a80c8", "#182a5c"], 60)),
    sculpt(5, fill(box(-32, 2, 64, 50, 12), linear([light, base], 60))),
    fill(
      box(-9, -103, 7, 62, 3) + box(2, -103, 7, 62, 3) + box(-9, 6, 7, 44, 3) + box(2, 6, 7, 44, 3),
      "#fff6e2",
    ),
    sculpt(3, fill(box(-50, 92, 100, 15, 7), deep)),
    fill(oval(-35, -94, 9, 6) + oval(35, -94, 9, 6), "#fff6c8"),
  );
};

const road = group(
  {},
  fill(box(-540, -480, 1080, 1290), linear(["#3f9068", "#1c5c4a", "#123c3a"], 60)),
  ...[
    [-470, -120, 1.1],
    [-380, -190, 0.8],
    [-420, 40, 0.9],
    [-330, 130, 1.2],
    [-490, 190, 1.3],
    [-300, -60, 0.7],
    [390, 260, 1.1],
    [480, 190, 0.8],
    [330, 340, 0.9],
  ].map(([x, y, size]) =>
    lifted(
      8,
      place(x!, y!, { scale: size! }, sculpt(9, fill(star(0, 0, 46, 36, 9, 8), skin("felt")))),
    ),
  ),
  stroke("M-8 840V270C-8 70 80-40 290-104L620-206", "#59648f", 330),
  stroke("M-184 840V270C-184-20-30-190 240-262L620-378", "#fff3dc", 18),
  stroke("M-184 840V270C-184-20-30-190 240-262L620-378", "#e23a50", 18, {
    "stroke-dasharray": "38 38",
    "stroke-linecap": "butt",
  }),
  lifted(8, place(410, -140, { scale: 1.1, turn: 73 }, car("sky"))),
);

export default gameSet({
  id: "drift",
  loading: 1,
  ground: "night",
  scene: road,
  motif: group(
    {},
    stroke("M-10 250C-20 190 0 150 40 96M92 262C92 210 110 180 140 148", "#10132a", 22, {
      opacity: 0.7,
    }),
    soft(
      9,
      fill(
        oval(96, 150, 50) + oval(130, 200, 62) + oval(60, 206, 56) + oval(20, 168, 40),
        "#f4f7ff",
        { opacity: 0.92 },
      ),
    ),
    lifted(10, place(0, -8, { scale: 1.74, turn: -36 }, car("ruby"))),
    glow(-160, -170, 110, "#fff3c0", 0.5),
  ),
  loose: [
    place(0, 0, { scale: 0.62 }, car("ruby")),
    place(0, 0, { scale: 0.62 }, car("amber")),
    place(0, 0, { scale: 0.62 }, car("sky")),
  ],
});
