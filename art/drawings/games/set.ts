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
  /** Its place or ground right behind the motif, over the whole icon: a board, a pitch, the sea. */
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
      quality: 80,
      svg: svgDocument(ICON, ICON, icon(drawing)),
    },
    {
      name: `${id}/loading`,
      address: `/assets/${id}-v${loading}-[hash].webp`,
      width: 720,
      height: 1280,
      quality: 74,
      svg: svgDocument(TALL.width, TALL.height, loadingPicture(drawing)),
    },
    {
      name: `${id}/background`,
      address: `/assets/${id}-v1-[hash].webp`,
      width: 540,
      height: 960,
      quality: 70,
      svg: svgDocument(TALL.width, TALL.height, background(drawing)),
    },
  ];
}

const icon = ({ ground, motif, scene = "" }: GameDrawing): Svg =>
  group({}, backdrop(ICON, ICON, ground), place(256, 256, {}, scene, motif));

function banner({ ground, motif, loose }: GameDrawing): Svg {
  const { width, height } = BANNER;
  const piece = (index: number) => loose[index % loose.length]!;
  return group(
    {},
    backdrop(width, height, ground),
    farLights(width, height * 0.7, 8, 5),
    floor(width, height, height * 0.72, ground),
    shadow(width / 2, height * 0.87, 330, 62, 0.5),
    soft(
      2.5,
      place(150, 190, { scale: 0.62, turn: -18 }, piece(0)),
      place(818, 170, { scale: 0.56, turn: 16 }, piece(1)),
    ),
    place(width / 2, 262, { scale: 1.06 }, motif),
    soft(
      5,
      place(86, 446, { scale: 1.35, turn: 14 }, piece(1)),
      place(884, 452, { scale: 1.3, turn: -12 }, piece(2)),
    ),
  );
}

function loadingPicture({ ground, motif, loose }: GameDrawing): Svg {
  const { width, height } = TALL;
  const piece = (index: number) => loose[index % loose.length]!;
  return group(
    {},
    backdrop(width, height, ground),
    farLights(width, height * 0.6, 9, 8),
    floor(width, height, height * 0.62, ground),
    shadow(width / 2, 806, 330, 60, 0.5),
    soft(
      3,
      place(120, 250, { scale: 0.8, turn: -16 }, piece(0)),
      place(610, 190, { scale: 0.62, turn: 20 }, piece(1)),
    ),
    place(width / 2, 590, { scale: 1.32 }, motif),
    soft(
      7,
      place(70, 1010, { scale: 1.9, turn: 12 }, piece(2)),
      place(668, 1060, { scale: 2.1, turn: -14 }, piece(0)),
    ),
    fill(
      box(0, height * 0.7, width, height * 0.3),
      linear(
        [
          [0, SHADE, 0],
          [1, SHADE, 0.72],
        ],
        90,
      ),
    ),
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
    fill(box(0, 0, width, height), SHADE, { opacity: 0.34 }),
  );
}

/** A floor or table in the colour of the ground, with the lamp's pool of light on it. */
function floor(width: number, height: number, top: number, colour: Tone | ToneName): Svg {
  const { light, base, deep } = toneOf(colour);
  return group(
    {},
    fill(box(0, top, width, height - top), linear([base, deep], 90), { opacity: 0.85 }),
    soft(3, fill(box(0, top - 2, width, 5), light, { opacity: 0.35 })),
    fill(
      oval(width / 2, top + (height - top) * 0.42, width * 0.52, (height - top) * 0.5),
      radial([
        [0, LAMP, 0.5],
        [1, LAMP, 0],
      ]),
    ),
  );
}
