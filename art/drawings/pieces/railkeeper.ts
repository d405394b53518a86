import { ground, soft } from "../../kit/light";
import { roundTree } from "../../kit/nature";
import { blob, box, line, oval } from "../../kit/outline";
import { fill, linear, stroke } from "../../kit/paint";
import type { Tone } from "../../kit/palette";
import { chance, mountains } from "../../kit/scenery";
import { group, type Point, place, type Svg } from "../../kit/svg";
import { engine } from "../games/railkeeper";
import { lamplight } from "./materials";
import { gamePieces } from "./set";

const [WIDTH, HEIGHT] = [480, 864];

interface Country {
  readonly land: Tone;
  readonly field: string;
  readonly water: string;
  readonly growth: Tone;
}

/** One for each chapter: green valleys, dry hills, the north by night. */
const countries: readonly Country[] = [
  {
    land: { light: "#4f9a68", base: "#2c6a50", deep: "#123c38" },
    field: "#3f8258",
    water: "#3f8fb8",
    growth: { light: "#8fd08a", base: "#3c8a54", deep: "#1a4a3a" },
  },
  {
    land: { light: "#c8945c", base: "#8f5f3e", deep: "#4c2c24" },
    field: "#a87448",
    water: "#4f9aa0",
    growth: { light: "#c8c070", base: "#7c8444", deep: "#42461f" },
  },
  {
    land: { light: "#5a78b0", base: "#34497c", deep: "#16203f" },
    field: "#415a94",
    water: "#7bb0e0",
    growth: { light: "#e8f2ff", base: "#8fa8d0", deep: "#3d5284" },
  },
];

/** The land from above. Its middle stays calm: the tracks lie there. */
function land({ land, field, water, growth }: Country, seed: number): Svg {
  const next = chance(seed);
  const fields = Array.from({ length: 9 }, () => {
    const [x, y] = [next() * WIDTH, next() * HEIGHT];
    const [w, h] = [70 + next() * 90, 50 + next() * 70];
    const furrows = Array.from(
      { length: 6 },
      (_, i) => `M${-w / 2} ${-h / 2 + ((i + 0.5) * h) / 6}h${w}`,
    );
    return group(
      { opacity: 0.5 },
      place(
        x,
        y,
        { turn: next() * 50 - 25 },
        fill(box(-w / 2, -h / 2, w, h, 12), field),
        stroke(furrows.join(""), land.deep, 2, { opacity: 0.3 }),
      ),
    );
  });
  const river: Point[] = Array.from({ length: 20 }, (_, i) => [
    430 + 36 * Math.sin(i * 0.55 + seed),
    -40 + i * 50,
  ]);
  const trees = Array.from({ length: 46 }, () => {
    const left = next() < 0.5;
    const x = left ? next() ** 1.8 * 120 : WIDTH - next() ** 1.8 * 110;
    return place(
      x,
      next() * HEIGHT,
      { scale: 0.6 + next() * 0.7 },
      fill(oval(5, 7, 17), "#060a1c", { opacity: 0.28 }),
      fill(oval(0, 0, 17), linear([growth.light, growth.base, growth.deep], 60)),
    );
  });
  return group(
    {},
    fill(box(0, 0, WIDTH, HEIGHT), linear([land.light, land.base, land.deep], 70)),
    ...fields,
    stroke(line(river, 1), land.deep, 50, { opacity: 0.35 }),
    stroke(line(river, 1), water, 36),
    stroke(line(river, 1), "#ffffff", 3, { opacity: 0.25, "stroke-dasharray": "26 40" }),
    ...trees,
    lamplight(WIDTH, HEIGHT, "#ffe3ad"),
  );
}

const cover: Svg = group(
  {},
  fill(box(0, 0, 320, 320), linear(["#7bc4e8", "#d8eee0"], 90)),
  mountains(320, 200, 110, "felt", 7, 3),
  fill("M0 186Q160 160 320 186V320H0z", linear(["#a8cc62", "#3c8048"], 90)),
  ...[0, 1, 2, 3].map((i) =>
    fill(box(110 - i * 18, 240 + i * 22, 100 + i * 36, 8 + i * 2, 4), "#8a5232"),
  ),
  stroke("M138 220L84 340M182 220L236 340", "#dfe8fa", 7),
  soft(
    4,
    fill(
      blob(
        [
          [176, 34],
          [206, 18],
          [244, 30],
          [236, 54],
          [196, 58],
        ],
        0.9,
      ),
      "#fff6e2",
    ),
  ),
  ground(160, 262, 88, 18),
  place(160, 258, { scale: 0.76 }, engine),
  roundTree(38, 252, 0.78),
  roundTree(284, 246, 0.72, "felt"),
);

export default gamePieces("railkeeper", [
  { file: "cover.webp", size: [320, 320], view: [320, 320], drawing: cover, full: true },
  ...countries.map((country, i) => ({
    file: `scenery-${i + 1}.webp`,
    size: [WIDTH, HEIGHT] as const,
    view: [WIDTH, HEIGHT] as const,
    drawing: land(country, 5 + i * 3),
    full: true,
    quality: 72,
  })),
]);
