/** What every game's pictures have in common: one motif, composed into four pictures. */
import { glow, ground as shadow, soft } from "../../kit/light";
import { box, oval } from "../../kit/outline";
import { fill, linear, radial } from "../../kit/paint";
import { LAMP, SHADE, type Tone, type ToneName, toneOf } from "../../kit/palette";
import { backdrop, farLights } from "../../kit/scenery";
import { group, place, type Svg, svgDocument } from "../../kit/svg";
import type { Picture } from "../../render/picture";

interface GameDrawing {
  readonly id: string;
  /** The version mark of the loading picture's name. */
  readonly loading: 1 | 3 | 4;
  /** The colour of the ground: neighbours on the shelf differ in it. */
  readonly ground: Tone | ToneName;
  /** The picture's subject around 0,0, within 210 to every side; what stands, stands on y 180. */
  readonly motif: Svg;
  /** Two or three loose pieces, about 100 wide around 0,0, that fill wide and tall pictures. */
  readonly loose: readonly Svg[];
  /** A landscape in place of the table: from -480 to 480 across, from -460 to 540 down. */
  readonly scene?: Svg;
}

const ICON = 512;
const BANNER = { width: 960, height: 540 };
const TALL = { width: 720, height: 1280 };

/** Banner, icon, loading picture and background of a game. */
export function gameSet(drawing: GameDrawing): Picture[] {
  const { id, loading } = drawing;
  return [
    {
      name: `${id}/banner`,
      address: `/assets/${id}-[hash].webp`,
      width: 800,
      height: 450,
      quality: 78,
      svg: svgDocument(BANNER.width, BANNER.height, banner(drawing)),
    },
    {
      name: `${id}/icon`,
      address: `/assets/${id}-[hash].webp`,
      width: 256,
      height: 256,
      quality: 86,
      svg: svgDocument(ICON, ICON, icon(drawing)),
    },
    {
      name: `${id}/loading`,
      address: `/assets/${id}-v${loading}-[hash].webp`,
      width: 720,
      height: 1280,
      quality: 78,
      svg: svgDocument(TALL.width, TALL.height, loadingPicture(drawing)),
    },
    {
      name: `${id}/background`,
      address: `/assets/${id}-v1-[hash].webp`,
      width: 540,
      height: 960,
      quality: 84,
      svg: svgDocument(TALL.width, TALL.height, background(drawing)),
    },
  ];
}

const icon = ({ ground, motif, scene = "" }: GameDrawing): Svg =>
  group({}, backdrop(ICON, ICON, ground), place(256, 256, {}, scene, motif));

function banner(drawing: GameDrawing): Svg {
  const { width, height } = BANNER;
  return composed(drawing, {
    width,
    height,
    middle: 262,
    scale: 1.06,
    tableTop: 389,
    far: [
      [150, 190, 0.62],
      [818, 170, 0.56],
    ],
    near: [
      [86, 446, 1.35],
      [884, 452, 1.3],
    ],
  });
}

function loadingPicture(drawing: GameDrawing): Svg {
  const { width, height } = TALL;
  const sinkingLight = linear(
    [
      [0, SHADE, 0],
      [1, SHADE, 0.72],
    ],
    90,
  );
  return group(
    {},
    composed(drawing, {
      width,
      height,
      middle: 590,
      scale: 1.32,
      tableTop: 794,
      far: [
        [120, 250, 0.8],
        [610, 190, 0.62],
      ],
      near: [
        [70, 1010, 1.9],
        [668, 1060, 2.1],
      ],
    }),
    fill(box(0, height * 0.7, width, height * 0.3), sinkingLight),
  );
}

type Loose = readonly [x: number, y: number, scale: number];

interface Composition {
  readonly width: number;
  readonly height: number;
  /** Where the motif's middle stands, and how large it is. */
  readonly middle: number;
  readonly scale: number;
  readonly tableTop: number;
  readonly far: readonly Loose[];
  readonly near: readonly Loose[];
}

/** The motif in its landscape, or on a table among loose pieces that lie out of focus. */
function composed(
  { ground, motif, loose, scene }: GameDrawing,
  { width, height, middle, scale, tableTop, far, near }: Composition,
): Svg {
  const scattered = (places: readonly Loose[], first: number) =>
    places.map(([x, y, size], i) =>
      place(x, y, { scale: size, turn: i ? 16 : -16 }, loose[(first + i) % loose.length]!),
    );
  const subject = place(width / 2, middle, { scale }, scene ?? "", motif);
  return group(
    {},
    backdrop(width, height, ground),
    farLights(width, height * 0.6, 8, 5),
    ...(scene
      ? [subject]
      : [
          table(width, height, tableTop, ground),
          soft(2.5, ...scattered(far, 0)),
          subject,
          soft(width / 180, ...scattered(near, 1)),
        ]),
  );
}

/** Quiet enough to lie under a board and its controls. */
function background({ ground, loose }: GameDrawing): Svg {
  const { width, height } = TALL;
  const { base, deep } = toneOf(ground);
  const places = [
    [90, 150, -14],
    [610, 300, 18],
    [130, 640, 10],
    [640, 800, -20],
    [110, 1120, 16],
    [560, 1190, -8],
  ] as const;
  return group(
    {},
    fill(box(0, 0, width, height), radial([base, [0.55, deep], SHADE], 0.4, 0.1, 1.05)),
    glow(width * 0.3, 40, 620, LAMP, 0.2),
    soft(
      5,
      group(
        { opacity: 0.2 },
        ...places.map(([x, y, turn], i) =>
          place(x, y, { scale: 1.5, turn }, loose[i % loose.length]!),
        ),
      ),
    ),
    fill(box(0, 0, width, height), SHADE, { opacity: 0.48 }),
  );
}

/** A table in the colour of the ground, with the lamp's pool of light and the motif's shadow on it. */
function table(width: number, height: number, top: number, colour: Tone | ToneName): Svg {
  const { light, base, deep } = toneOf(colour);
  const depth = height - top;
  const lamplight = radial([
    [0, LAMP, 0.5],
    [1, LAMP, 0],
  ]);
  return group(
    {},
    fill(box(0, top, width, depth), linear([base, deep], 90), { opacity: 0.85 }),
    soft(3, fill(box(0, top - 2, width, 5), light, { opacity: 0.35 })),
    fill(oval(width / 2, top + depth * 0.42, width * 0.52, depth * 0.5), lamplight),
    shadow(width / 2, top + Math.min(depth * 0.54, 80), 330, 60, 0.5),
  );
}
