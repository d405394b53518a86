/** The mountain as a landscape: the season's ladder, its card, and the view from home. */
import { glow, soft } from "../../kit/light";
import { box, line, oval } from "../../kit/outline";
import { fill, linear } from "../../kit/paint";
import { LAMP, SHADE } from "../../kit/palette";
import { greatPeak } from "../../kit/peak";
import { chance, moon, mountains } from "../../kit/scenery";
import { group, type Point, place, type Svg } from "../../kit/svg";
import { tent } from "../../kit/tools";
import { scene } from "./set";

const stars = (width: number, height: number, count: number, seed: number): Svg => {
  const next = chance(seed);
  return group(
    {},
    ...Array.from({ length: count }, () =>
      fill(oval(next() * width, next() * height, 0.8 + next() * 2), "#fff6dc", {
        opacity: Math.round(30 + next() * 60) / 100,
      }),
    ),
  );
};

const hills = (
  width: number,
  height: number,
  y: number,
  sway: number,
  paint: string,
  seed: number,
): Svg => {
  const next = chance(seed);
  const points = Array.from(
    { length: 7 },
    (_, i): Point => [(i * width) / 6, y + (next() - 0.5) * 2 * sway],
  );
  return fill(`${line(points, 1)}V${height}H0z`, paint);
};

const cloud = (x: number, y: number, scale: number): Svg =>
  place(
    x,
    y,
    { scale },
    soft(
      3,
      fill(`${oval(-46, 0, 26, 15)}${oval(-10, -8, 36, 22)}${oval(34, -2, 30, 17)}`, "#e6ecff", {
        opacity: 0.55,
      }),
    ),
  );

const ladder = group(
  {},
  fill(box(0, 0, 960, 570), linear(["#16245c", "#4a5cb0", "#c89ab8", "#ffd0a0"], 90)),
  stars(960, 240, 46, 4),
  glow(250, 150, 420, LAMP, 0.28),
  place(0, 0, {}, mountains(960, 510, 230, "dusk", 5, 4)),
  greatPeak([480, 72], 390, 438),
  cloud(250, 250, 1),
  cloud(742, 212, 0.8),
  hills(960, 570, 504, 4, linear(["#4fae86", "#12594a"], 90), 3),
);

/** Texts lie on top, so the areas above and below the mountain have little detail. */
const card = group(
  {},
  fill(
    box(0, 0, 1080, 1350),
    linear(["#0e1538", "#26367e", "#8a6aa8", [0.61, "#f0a890"], [0.62, "#101a44"], "#0a0f28"], 90),
  ),
  stars(1080, 520, 90, 7),
  moon(880, 300, 34),
  mountains(1080, 825, 250, "dusk", 9, 4),
  greatPeak([540, 343], 510, 482),
  cloud(210, 560, 1.2),
  cloud(900, 600, 1),
  fill(box(0, 822, 1080, 528), linear(["#1d4a4e", [0.16, "#14284e"], "#0a0f28"], 90)),
);

const ridge = group(
  {},
  fill(box(0, 0, 1296, 432), linear(["#141f54", "#3a4a9a", "#a87fb0", "#f7b890"], 90)),
  stars(1296, 190, 60, 11),
  moon(1010, 82, 26),
  mountains(1296, 372, 190, "dusk", 14, 5),
  greatPeak([420, 70], 330, 310),
  cloud(640, 190, 1.1),
  cloud(180, 176, 0.8),
  hills(1296, 432, 338, 18, linear(["#2f8a74", "#124a4a"], 90), 6),
  ...[
    [860, 344, 0.52],
    [930, 350, 0.42],
  ].map(([x, y, scale], i) =>
    group(
      {},
      glow(x!, y! - 12, 70, "#ffc060", 0.55),
      place(x!, y!, { scale }, tent(i ? "ruby" : "amber")),
    ),
  ),
  hills(1296, 432, 386, 12, linear(["#1c6058", "#0a2a38"], 90), 15),
  fill(
    box(0, 250, 1296, 182),
    linear(
      [
        [0, SHADE, 0],
        [1, SHADE, 0.35],
      ],
      90,
    ),
  ),
);

export default [
  scene("mountain", 960, 570, ladder),
  scene("season-card", 1080, 1350, card),
  scene("ridge", 1296, 432, ridge),
];
