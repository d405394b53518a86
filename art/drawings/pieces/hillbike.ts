/*
 * Draws the pictures for a hill ride seen from the side: painted chassis and riders, a wheel,
 * roadside props, backdrops and a garage view. Each entry in the scenery table passes through far
 * and mid and comes out as two files, and the export joins these with the vehicle parts. The
 * garage picture relies on the rig's coordinates: moving the chassis by 72, -2 takes its hubs from
 * 42,152 and 214,152 to 114,150 and 286,150, where the wheels are placed. Change the hubs there
 * and these numbers must follow.
 */
import { ground, sculpt } from "../../kit/light";
import { blob, box, oval, polygon } from "../../kit/outline";
import { fill, linear, radial, skin, stroke } from "../../kit/paint";
import { type ToneName, toneOf } from "../../kit/palette";
import { group, type Point, place, type Svg } from "../../kit/svg";
import { wheel } from "../games/hillbike";
import { chassis, rider } from "./hillbikeRig";
import { gamePieces, type PieceFile, seats } from "./set";
import { heightAt, hills, type Wave, wrapped } from "./skyline";

/**
 * The position in this list becomes the number in the chassis and rider file names, so a new order
 * gives existing names other colours. The garage shows entry 0.
 */
const looks = [seats.red, seats.green, seats.yellow];

/**
 * The foot of the trunk is at 0,0 and the tree grows towards negative y, so callers place it by
 * its foot. Higher tiers are narrower and painted over lower ones: tier 0 is 80 wide at y -14,
 * tier 2 is 44 wide at y -66.
 */
const fir = (tone: ToneName): Svg =>
  group(
    {},
    stroke("M0 0V-16", "#5a3420", 9),
    ...[0, 1, 2].map((i) =>
      fill(
        polygon(
          [
            [0, -104 + i * 8],
            [40 - i * 9, -14 - i * 26],
            [-40 + i * 9, -14 - i * 26],
          ],
          7,
        ),
        linear([toneOf(tone).light, toneOf(tone).base, toneOf(tone).deep], 30),
      ),
    ),
  );

/**
 * Stands on 0,0 like the fir, so either can serve as growth.
 */
const cactus: Svg = group(
  {},
  sculpt(
    6,
    fill(box(-13.5, -108, 27, 108, 13.5), skin("felt", 20)),
    stroke("M-2-44H-30V-66M2-34H32V-60", skin("felt"), 17),
  ),
  stroke("M-5-16V-90M6-16V-90", "#bfe8c0", 2, { opacity: 0.5 }),
);

interface Scenery {
  /**
   * Needs three colours, which the type doesn't enforce. The second sits at 0.36 of the height and
   * the third at 0.58.
   */
  readonly sky: readonly string[];
  readonly sun: readonly [x: number, y: number, r: number, colour: string];
  /**
   * One colour for each wave list in far, in the order of painting, so three are needed.
   */
  readonly ranges: readonly string[];
  readonly near: readonly [light: string, deep: string];
  readonly growth: Svg;
}

const sceneries: Record<string, Scenery> = {
  forest: {
    sky: ["#5fb0e8", "#bfe2f6", "#f4f4dc"],
    sun: [390, 236, 34, "#fff6c8"],
    ranges: ["#84b9ba", "#70b096", "#62ab78"],
    near: ["#5aa865", "#2a6a52"],
    growth: fir("felt"),
  },
  desert: {
    sky: ["#5aa8d8", "#f4dcb0", "#ffd08a"],
    sun: [120, 236, 40, "#fff3c0"],
    ranges: ["#e8b994", "#e5b07e", "#e7b071"],
    near: ["#e9b068", "#b06a3a"],
    growth: place(0, 0, { scale: 0.8 }, cactus),
  },
  evening: {
    sky: ["#2b2f78", "#a2508e", "#ffa05e"],
    sun: [300, 250, 46, "#ffe29a"],
    ranges: ["#5f4684", "#4e407b", "#443d74"],
    near: ["#3c3a70", "#1d2048"],
    growth: fir("dusk"),
  },
};

const FAR = [540, 900] as const;
const MID = [600, 600] as const;
/**
 * Plants and hills both start from this level. If only one of them used another value, the plants
 * would float or sink.
 */
const CREST = 262;

/** Sky and distant mountains, as tall as a phone's view. */
function far({ sky, sun: [x, y, r, light], ranges }: Scenery): Svg {
  const [width, height] = FAR;
  // The ranges get the levels 398, 460 and 522, and later ones are painted over earlier ones.
  const waves: Wave[][] = [
    [
      [44, 2, 0.6],
      [22, 5, 2],
      [9, 11, 1],
    ],
    [
      [32, 3, 2.4],
      [15, 7, 0.4],
    ],
    [
      [26, 2, 4],
      [10, 6, 1.2],
    ],
  ];
  return group(
    {},
    fill(box(0, 0, width, height), linear([sky[0]!, [0.36, sky[1]!], [0.58, sky[2]!]], 90)),
    fill(
      oval(x, y, r * 3.4),
      radial([
        [0, light, 0.6],
        [1, light, 0],
      ]),
    ),
    fill(oval(x, y, r), light),
    ...waves.map((wave, i) => hills(width, 398 + i * 62, height, wave, ranges[i]!)),
  );
}

/**
 * Nearer hills with plants. They fade out at the bottom, because the course has gaps in the ground.
 */
function mid({ near: [light, deep], growth }: Scenery): Svg {
  const [width, height] = MID;
  // Shared by heightAt and hills, so the plants follow the same outline as the ground.
  const waves: Wave[] = [
    [34, 2, 1.2],
    [14, 5, 0.3],
  ];
  // Remainders stand in for chance, so the result is repeatable: x runs 0, 68, 112, 180, with gaps
  // of 68 and 44 in turn. The feet go 8 units below the crest, and the hills are painted
  // afterwards to cover them.
  const plants = Array.from({ length: 11 }, (_, i) => {
    const x = i * 55 + ((i * 37) % 24);
    return place(
      x,
      CREST + 8 - heightAt(x, width, waves),
      { scale: 0.42 + ((i * 29) % 17) / 40 },
      growth,
    );
  });
  return group(
    {},
    wrapped(width, 0, group({}, ...plants)),
    hills(
      width,
      CREST,
      height,
      waves,
      linear([light, [0.45, deep], [0.65, deep], [1, deep, 0]], 90),
    ),
  );
}

const landscapes = Object.entries(sceneries).flatMap(([name, scenery]): PieceFile[] => [
  {
    file: `${name}-far.webp`,
    size: FAR,
    view: FAR,
    drawing: far(scenery),
    full: true,
    quality: 74,
  },
  {
    file: `${name}-mid.webp`,
    size: MID,
    view: MID,
    drawing: mid(scenery),
    fades: true,
    quality: 74,
  },
]);

/**
 * The flat base lies on y 0, so it can be set on the ground like the plants.
 */
const boulder: Point[] = [
  [-44, 0],
  [-40, -26],
  [-14, -42],
  [20, -36],
  [42, -14],
  [44, 0],
];

/** The complete bike, as shown in the garage. */
const parked = (tone: (typeof looks)[number]): Svg =>
  group(
    {},
    ground(200, 187, 150, 11, 0.55),
    ...[114, 286].map((x) => place(x, 150, { scale: 0.64 }, wheel)),
    place(72, -2, {}, chassis(tone)),
  );

export default gamePieces("hillbike", [
  ...looks.flatMap((tone, look): PieceFile[] => [
    { file: `chassis-${look}.webp`, size: [256, 157], view: [256, 157], drawing: chassis(tone) },
    { file: `rider-${look}.webp`, size: [145, 208], view: [145, 208], drawing: rider(tone) },
  ]),
  {
    file: "wheel.webp",
    size: [128, 128],
    view: [114, 114],
    drawing: place(57, 57, {}, wheel),
  },
  {
    file: "forest-prop.webp",
    size: [120, 152],
    view: [90, 114],
    drawing: place(45, 113, { scale: 1.05 }, fir("jade")),
  },
  {
    file: "desert-prop.webp",
    size: [120, 152],
    view: [90, 114],
    drawing: group(
      {},
      place(45, 112, {}, cactus),
      place(66, 113, { scale: 0.42 }, sculpt(8, fill(blob(boulder, 0.7), skin("sand")))),
    ),
  },
  ...landscapes,
  { file: "garage-0.webp", size: [400, 200], view: [400, 200], drawing: parked(looks[0]!) },
]);
