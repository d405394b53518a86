import { box, line, oval } from "../../kit/outline";
import { fill, linear, stroke } from "../../kit/paint";
import type { Tone } from "../../kit/palette";
import { chance } from "../../kit/scenery";
import { group, type Point, place, type Svg } from "../../kit/svg";
import { lamplight } from "./materials";
import { gamePieces } from "./set";

const [WIDTH, HEIGHT] = [480, 864];

interface Country {
  readonly land: Tone;
  readonly field: string;
  readonly water: string;
  readonly growth: Tone;
}

/** One for each chapter: green valleys, dry hills, the north at night. */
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

/** The land from above. Its middle has little detail, because the tracks are there. */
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

export default gamePieces("railkeeper", [
  ...countries.map((country, i) => ({
    file: `scenery-${i + 1}.webp`,
    size: [WIDTH, HEIGHT] as const,
    view: [WIDTH, HEIGHT] as const,
    drawing: land(country, 5 + i * 3),
    full: true,
    quality: 72,
  })),
]);
