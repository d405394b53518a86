/*
 * Draws three kinds of car from above and builds a drifting scene from one of them. The cars are
 * centred on the origin with the nose up, so a caller's turn is also the driving direction: 0 is
 * up and positive turns go clockwise. The road is passed as the scene, while the skidding car, its
 * tracks and its smoke form the motif. A separate single car serves as the hero.
 */
import { glow, lifted, mould, sculpt, soft } from "../../kit/light";
import { box, oval, star } from "../../kit/outline";
import { fill, linear, skin, stroke } from "../../kit/paint";
import { type ToneName, toneOf } from "../../kit/palette";
import { group, place } from "../../kit/svg";
import { gameSet } from "./set";

/** A sports car seen from above, 110 by 210, its nose up. */
export const car = (tone: ToneName) => {
  const { light, base, deep } = toneOf(tone);
  // The tyres are painted first and reach 58 from the middle, a little beyond the body, so only
  // their outer edges show. The two stripes are drawn in two lengths, over the bonnet and over the
  // roof, which keeps the windscreen between them clear. The roof has to come before the stripes
  // that cross it.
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

/** A classic car: a long nose and a small cabin near the back. */
export const coupe = (tone: ToneName) => {
  const { light, base, deep } = toneOf(tone);
  // The front tyres reach 50 from the middle and the rear ones 57, following a body that widens
  // towards the back. The wheels lie beneath the body, so a change to its outline alters how much
  // of them is seen.
  return group(
    {},
    fill(box(-50, -62, 14, 38, 6) + box(36, -62, 14, 38, 6), "#10132a"),
    fill(box(-57, 40, 16, 42, 6) + box(41, 40, 16, 42, 6), "#10132a"),
    sculpt(
      11,
      fill(
        "M0-110C26-108 38-92 41-62C43-30 40-4 46 24C54 52 52 84 38 99C22 109-22 109-38 99C-52 84-54 52-46 24C-40-4-43-30-41-62C-38-92-26-108 0-110z",
        linear([light, base], 60),
      ),
    ),
    fill("M-31 12C-14-4 14-4 31 12L25 36C10 30-10 30-25 36z", linear(["#a8d4ff", "#24407c"], 60)),
    fill("M-22 64C-8 60 8 60 22 64L12 96C6 99-6 99-12 96z", linear(["#5a80c8", "#182a5c"], 60)),
    sculpt(4, fill("M-25 34C-10 28 10 28 25 34L21 66C8 62-8 62-21 66z", linear([light, base], 60))),
    fill(box(-4, -104, 8, 96, 4), deep),
    fill(
      box(-26, -72, 12, 4, 2) +
        box(14, -72, 12, 4, 2) +
        box(-26, -60, 12, 4, 2) +
        box(14, -60, 12, 4, 2),
      deep,
    ),
    fill(oval(-25, -88, 7, 8) + oval(25, -88, 7, 8), "#fff6c8"),
  );
};

/** A desert buggy: large wheels, a narrow body, and bars over two seats. */
export const buggy = (tone: ToneName) => {
  const { light, base, deep } = toneOf(tone);
  // The axles end at 44 and 46, inside the wheels, which start at 34 and 32. Painted first, their
  // ends are hidden under the wheels.
  const axles = stroke("M-44-62H44M-46 60H46", "#59648f", 9);
  // Box outlines are path strings, so adding them gives one path. Front and rear wheels are joined
  // below and share a single fill.
  const wheels = box(-59, -88, 25, 52, 10) + box(34, -88, 25, 52, 10);
  const rear = box(-62, 30, 30, 62, 11) + box(32, 30, 30, 62, 11);
  // The cockpit goes from the bottom up: dark opening, seats, then the crossed bars, which must
  // stay last of the three to pass over the seats.
  return group(
    {},
    axles,
    sculpt(5, fill(wheels + rear, "#262b48")),
    sculpt(
      9,
      fill(
        "M0-106C15-104 22-92 24-70L31-8C34 20 32 56 27 84C18 96-18 96-27 84C-32 56-34 20-31-8L-24-70C-22-92-15-104 0-106z",
        linear([light, base], 60),
      ),
    ),
    fill(box(-23, -12, 46, 58, 10), "#10132a"),
    fill(box(-19, 10, 17, 26, 6) + box(2, 10, 17, 26, 6), deep),
    stroke("M-26-14L26 48M26-14L-26 48M-27-14H27M-27 48H27", "#fff3dc", 6),
    sculpt(3, fill(box(-20, 58, 40, 26, 6), "#59648f")),
    fill(oval(-13, -88, 6) + oval(13, -88, 6), "#fff6c8"),
  );
};

/**
 * The kerb is one path stroked twice: solid cream, then red dashes of 38 with gaps of 38 that let
 * the cream through. Keep both paths the same. Butt ends matter, as round ones would lengthen a
 * dash by 9 at both ends. The far car follows the last stretch of road, which goes 330 right and
 * 102 up, about 17 degrees above level, hence a turn of 73.
 */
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

/** Tyre smoke. Older puffs are smaller and more transparent. */
const puff = (x: number, y: number, scale: number, opacity: number) =>
  group(
    { opacity },
    place(
      x,
      y,
      { scale },
      soft(
        3,
        mould(
          14,
          fill(
            oval(0, -14, 38) + oval(-38, 8, 30) + oval(36, 10, 32) + oval(-6, 24, 34),
            linear(["#ffffff", "#c3cbe6"], 70),
          ),
        ),
      ),
    ),
  );

/**
 * Tracks and smoke come before the car so that it covers their near ends. Turned by -36, the car
 * points to the upper left and its tail lies near 108, 141; the first puff starts there, and the
 * next two move away while shrinking from 0.94 to 0.46. The glow is painted over the nose. A new
 * turn for the car means moving all of these.
 */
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
    puff(86, 168, 0.94, 0.85),
    puff(150, 206, 0.68, 0.6),
    puff(196, 240, 0.46, 0.4),
    lifted(10, place(0, -8, { scale: 1.74, turn: -36 }, car("ruby"))),
    glow(-160, -170, 110, "#fff3c0", 0.5),
  ),
  hero: lifted(10, place(0, 0, { scale: 1.9, turn: -24 }, car("ruby"))),
  loose: [
    place(0, 0, { scale: 0.62 }, car("ruby")),
    place(0, 0, { scale: 0.62 }, car("amber")),
    place(0, 0, { scale: 0.62 }, car("sky")),
  ],
});
