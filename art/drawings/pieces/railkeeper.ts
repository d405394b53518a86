/*
 * Paints three landscapes seen from above as backgrounds for a railway game. Each scenery supplies
 * colours and a function for its trees, and land builds the picture from fields, a river and trees
 * near the sides. Fields and trees share one seeded generator, so the pictures can be repeated,
 * but any added or removed call moves everything drawn after it.
 */
import { box, line, oval, star } from "../../kit/outline";
import { fill, linear, stroke } from "../../kit/paint";
import type { Tone } from "../../kit/palette";
import { chance } from "../../kit/scenery";
import { group, type Point, place, type Svg } from "../../kit/svg";
import { lamplight } from "./materials";
import { gamePieces } from "./set";

const [WIDTH, HEIGHT] = [480, 864];

interface Scenery {
  readonly land: Tone;
  readonly field: string;
  /** Colours of the flowers that grow in rows on the fields. */
  readonly flowers: readonly string[];
  readonly water: string;
  readonly growth: Tone;
  /**
   * Receives the picture's own generator. The fruit tree takes one number from it and the others
   * none, so exchanging the function also moves the trees that follow.
   */
  readonly tree: (growth: Tone, next: () => number) => Svg;
}

const crown = (growth: Tone): Svg =>
  fill(oval(0, 0, 17), linear([growth.light, growth.base, growth.deep], 60));

/** Every third tree is in blossom. */
const fruitTree = (growth: Tone, next: () => number): Svg =>
  next() < 0.35 ? crown({ light: "#ffe9ef", base: "#f0a9c0", deep: "#a85f83" }) : crown(growth);

/**
 * The smaller stars are shifted to the upper left, which makes the tree look lit from there.
 */
const pine = (growth: Tone): Svg =>
  group(
    {},
    fill(star(0, 0, 20, 14, 10, 2), linear([growth.base, growth.deep], 60)),
    fill(star(-1, -1, 14, 9, 10, 2), growth.base),
    fill(star(-2, -2, 7, 4.5, 10, 1), growth.light),
  );

/** One for each chapter: a green valley, gardens in bloom, pine woods in the mountains. */
const sceneries: readonly Scenery[] = [
  {
    land: { light: "#4f9a68", base: "#2c6a50", deep: "#123c38" },
    field: "#3f8258",
    flowers: [],
    water: "#3f8fb8",
    growth: { light: "#8fd08a", base: "#3c8a54", deep: "#1a4a3a" },
    tree: crown,
  },
  {
    land: { light: "#a3bf5a", base: "#71963f", deep: "#3d6230" },
    field: "#5a7f35",
    flowers: ["#f7d25c", "#f08aa6", "#ffffff", "#b58be0"],
    water: "#4fb0b4",
    growth: { light: "#cfe07a", base: "#7fa63c", deep: "#40611f" },
    tree: fruitTree,
  },
  {
    land: { light: "#5c9c88", base: "#2f6b60", deep: "#123c3e" },
    field: "#3d7573",
    flowers: [],
    water: "#9fd4ea",
    growth: { light: "#d9f0ea", base: "#2f7a68", deep: "#123f3d" },
    tree: pine,
  },
];

/**
 * Centred on 0, as the field is. A width of 100 gives seven flowers, from about -41 to 37.
 */
const flowerRow = (width: number, y: number): string =>
  Array.from({ length: Math.floor(width / 13) }, (_, i) =>
    oval(13 * (i + 0.7) - width / 2, y, 4),
  ).join("");

/** The land from above. Its middle has little detail, because the tracks are there. */
function land(scenery: Scenery, seed: number): Svg {
  const { land, field, flowers, water, growth, tree } = scenery;
  const next = chance(seed);
  const fields = Array.from({ length: 9 }, () => {
    // The centre of the field, which may lie near an edge, so some fields are cut off by the
    // picture.
    const [x, y] = [next() * WIDTH, next() * HEIGHT];
    const [w, h] = [70 + next() * 90, 50 + next() * 70];
    // Each furrow runs through the middle of one sixth of the field; a height of 60 puts them at
    // -25, -15, -5, 5, 15 and 25.
    const furrows = Array.from(
      { length: 6 },
      (_, i) => `M${-w / 2} ${-h / 2 + ((i + 0.5) * h) / 6}h${w}`,
    );
    // With four colours the flower rows lie at -0.4, -0.15, 0.1 and 0.35 of the height. An empty
    // list gives no rows, so the division by its length doesn't run.
    return group(
      { opacity: 0.5 },
      place(
        x,
        y,
        { turn: next() * 50 - 25 },
        fill(box(-w / 2, -h / 2, w, h, 12), field),
        stroke(furrows.join(""), land.deep, 2, { opacity: 0.3 }),
        ...flowers.map((colour, row) =>
          fill(flowerRow(w, (row / flowers.length - 0.4) * h), colour),
        ),
      ),
    );
  });
  // Swings between x 394 and 466, close to the right side. It runs from y -40 to 910, past both
  // edges, so its ends stay out of sight.
  const river: Point[] = Array.from({ length: 20 }, (_, i) => [
    430 + 36 * Math.sin(i * 0.55 + seed),
    -40 + i * 50,
  ]);
  const trees = Array.from({ length: 46 }, () => {
    const left = next() < 0.5;
    // The power draws trees towards the edges: 0.5 becomes about 0.29, or 34 units from the left.
    // Their centres stay within 120 units of the left side or 110 of the right, which keeps the
    // middle free.
    const x = left ? next() ** 1.8 * 120 : WIDTH - next() ** 1.8 * 110;
    return place(
      x,
      next() * HEIGHT,
      { scale: 0.6 + next() * 0.7 },
      fill(oval(5, 7, 17), "#060a1c", { opacity: 0.28 }),
      tree(growth, next),
    );
  });
  // The dark stroke is 14 units wider than the water and shows as a bank of 7 on each side. Trees
  // come after the river, so they can stand over it.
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

/**
 * File numbers start at 1 and the seeds are 5, 8 and 11. Both follow the position in the list, so
 * a new order changes names and layouts together.
 */
export default gamePieces("railkeeper", [
  ...sceneries.map((scenery, i) => ({
    file: `scenery-${i + 1}.webp`,
    size: [WIDTH, HEIGHT] as const,
    view: [WIDTH, HEIGHT] as const,
    drawing: land(scenery, 5 + i * 3),
    full: true,
    quality: 72,
  })),
]);
