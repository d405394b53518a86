/** Composes the pictures that every game has from one motif. */
import { DIGITS, type WriteDigit } from "../../kit/digits";
import { glow, ground as shadow, soft, unlit } from "../../kit/light";
import { box, oval, polygon } from "../../kit/outline";
import { fill, linear, radial } from "../../kit/paint";
import { LAMP, mix, SHADE, type Tone, type ToneName, toneOf } from "../../kit/palette";
import { backdrop, chance, farLights } from "../../kit/scenery";
import { group, place, type Svg, svgDocument } from "../../kit/svg";
import type { Picture } from "../../render/picture";

interface GameDrawing {
  readonly id: string;
  /** Version number in the file name of the loading picture. */
  readonly loading: 1 | 3 | 4;
  /** Background colour. Neighbours in the library should have different ones. */
  readonly ground: Tone | ToneName;
  /**
   * The subject, centred on 0,0 and up to 210 in each direction. Standing things stand on y 180.
   */
  readonly motif: Svg;
  /**
   * Two or three small objects, about 100 wide and centred on 0,0, that fill the space in wide and
   * tall pictures.
   */
  readonly loose: readonly Svg[];
  /** A landscape that replaces the table. Spans x -530 to 530 and y -460 to 800. */
  readonly scene?: Svg;
  /** The figure above the menus of solo runs, in front of the stage. Same size as the motif. */
  readonly hero?: Svg;
  /** Replaces the scene behind the figure. Needed if the scene shows the same figure. */
  readonly world?: Svg;
  /** Set if the figure is among the game's pieces, so that only the stage is drawn here. */
  readonly stage?: boolean;
}

const ICON = 512;
const SMALL_ICON = 192;
const BANNER = { width: 960, height: 540 };
const HERO = 460;
const STAGE = { width: 720, height: 600 };
const TALL = { width: 720, height: 1280 };

/**
 * The pictures of a game whose pieces show digits, drawn once per language. The English ones have the
 * same names with `@en` added, and screens derive their addresses from those of the first set.
 */
export const gameSetWithDigits = (draw: (write: WriteDigit) => GameDrawing): Picture[] => [
  ...gameSet(draw(DIGITS.fa), "-fa"),
  ...gameSet(draw(DIGITS.en), "-en").map((picture) => ({ ...picture, name: `${picture.name}@en` })),
];

/**
 * Banner, icons, loading picture and background, plus a figure and a stage for games with solo
 * runs.
 */
export function gameSet(drawing: GameDrawing, language: "" | "-fa" | "-en" = ""): Picture[] {
  const { id, loading } = drawing;
  const square = svgDocument(ICON, ICON, icon(drawing));
  return [
    {
      name: `${id}/banner`,
      address: `/assets/${id}${language}-[hash].webp`,
      width: 800,
      height: 450,
      quality: 86,
      svg: svgDocument(BANNER.width, BANNER.height, banner(drawing)),
    },
    {
      name: `${id}/icon`,
      address: `/assets/${id}-icon${language}-[hash].webp`,
      width: ICON,
      height: ICON,
      quality: 80,
      svg: square,
    },
    {
      name: `${id}/icon@small`,
      address: `/assets/${id}-small${language}-[hash].webp`,
      width: SMALL_ICON,
      height: SMALL_ICON,
      svg: square,
    },
    {
      name: `${id}/loading`,
      address: `/assets/${id}-v${loading}${language}-[hash].webp`,
      // Smaller than it is shown, because half of it fades into the dark page.
      width: 612,
      height: 1088,
      quality: 80,
      svg: svgDocument(TALL.width, TALL.height, loadingPicture(drawing)),
    },
    {
      name: `${id}/background`,
      address: `/assets/${id}-v1${language}-[hash].webp`,
      // Small, because the whole picture is blurred.
      width: 360,
      height: 640,
      quality: 84,
      svg: svgDocument(TALL.width, TALL.height, background(drawing)),
    },
    ...(drawing.hero ? [hero(id, drawing.hero)] : []),
    ...(drawing.hero || drawing.stage
      ? [
          {
            name: `${id}/stage`,
            address: `/game-assets/${id}/stage.webp`,
            ...STAGE,
            quality: 76,
            svg: svgDocument(STAGE.width, STAGE.height, stage(drawing)),
          },
        ]
      : []),
  ];
}

const hero = (id: string, figure: Svg): Picture => ({
  name: `${id}/hero`,
  address: `/game-assets/${id}/hero.webp`,
  width: HERO,
  height: HERO,
  svg: svgDocument(HERO, HERO, place(HERO / 2, HERO / 2, {}, figure)),
  cutOut: true,
});

const icon = ({ ground, motif, scene = "" }: GameDrawing): Svg =>
  group({}, backdrop(ICON, ICON, ground), place(256, 256, {}, scene, motif));

/** Names and buttons cover the lower half, so the subject is in the upper one. */
const banner = (drawing: GameDrawing): Svg =>
  composed(drawing, {
    ...BANNER,
    middle: drawing.scene ? 222 : 206,
    scale: drawing.scene ? 0.92 : 0.86,
    tableTop: 300,
    far: [
      [118, 128, 0.6],
      [846, 96, 0.5],
      [690, 60, 0.34],
    ],
    beside: [
      [212, 350, 1.06],
      [752, 356, 1],
    ],
    near: [
      [44, 470, 1.9],
      [908, 486, 2],
    ],
  });

/** Leaves the centre free for the figure. */
const stage = (drawing: GameDrawing): Svg =>
  composed(
    { ...drawing, scene: drawing.world ?? drawing.scene, motif: "" },
    {
      ...STAGE,
      middle: 300,
      scale: 0.86,
      tableTop: 380,
      far: [
        [96, 150, 0.7],
        [640, 110, 0.6],
      ],
      beside: [
        [96, 440, 1],
        [628, 450, 1],
      ],
      near: [],
    },
  );

function loadingPicture(drawing: GameDrawing): Svg {
  const { width, height } = TALL;
  const sinkingLight = linear(
    [
      [0, SHADE, 0],
      [1, SHADE, 0.78],
    ],
    90,
  );
  return group(
    {},
    composed(drawing, {
      ...TALL,
      middle: 330,
      scale: 1.2,
      tableTop: 500,
      far: [
        [92, 110, 0.74],
        [640, 84, 0.6],
        [560, 40, 0.4],
      ],
      beside: [
        [132, 628, 1.24],
        [566, 650, 1.3],
      ],
      near: [
        [70, 960, 2.3],
        [668, 1060, 2.5],
      ],
    }),
    fill(box(0, height * 0.45, width, height * 0.55), sinkingLight),
  );
}

type Loose = readonly [x: number, y: number, scale: number];

interface Composition {
  readonly width: number;
  readonly height: number;
  /** The motif's centre (y) and size. */
  readonly middle: number;
  readonly scale: number;
  readonly tableTop: number;
  /** Small objects behind the motif, beside it on the table, and in the foreground. */
  readonly far: readonly Loose[];
  readonly beside: readonly Loose[];
  readonly near: readonly Loose[];
}

/** The motif in its landscape, or on a table with lamplight and small objects. */
function composed(
  { id, ground, motif, loose, scene }: GameDrawing,
  { width, height, middle, scale, tableTop, far, beside, near }: Composition,
): Svg {
  const subject = place(width / 2, middle, { scale }, scene ?? "", motif);
  if (scene) return group({}, backdrop(width, height, ground), subject);

  // Seeded with the id, so that every game has its own arrangement.
  const next = chance([...id].reduce((sum, letter) => sum * 7 + letter.charCodeAt(0), 1) % 9973);
  const sway = (reach: number) => (next() - 0.5) * reach;
  const scattered = (places: readonly Loose[], first: number, reach: number, turn = 70) =>
    places.map(([x, y, size], i) =>
      place(
        x + sway(reach),
        y + sway(reach),
        { scale: size * (1 + sway(0.2)), turn: sway(turn) },
        loose[(first + i) % loose.length]!,
      ),
    );
  return group(
    {},
    backdrop(width, height, ground),
    farLights(width, height * 0.5, 7, 5, 0.16),
    soft(3.2, unlit(group({}, ...scattered(far, 0, 50)))),
    table(width, height, tableTop, ground),
    lightCone(width, tableTop),
    glow(width / 2, middle, 330 * scale, toneOf(ground).light, 0.42),
    ...beside.map(([x, y, size]) => shadow(x + 8, y + 46 * size, 62 * size, 17 * size, 0.55)),
    ...scattered(beside, 1, 14, 30),
    shadow(width / 2 + 14, middle + 196 * scale, 250 * scale, 44 * scale, 0.6),
    subject,
    soft(width / 150, unlit(group({}, ...scattered(near, 0, 24)))),
  );
}

/** The light of the lamp at the upper left. */
const lightCone = (width: number, tableTop: number): Svg =>
  soft(
    14,
    fill(
      polygon([
        [width * 0.12, -60],
        [width * 0.3, -60],
        [width * 0.82, tableTop + 90],
        [width * 0.2, tableTop + 90],
      ]),
      linear(
        [
          [0, LAMP, 0.34],
          [1, LAMP, 0.04],
        ],
        90,
      ),
    ),
  );

/** Dark and blurred, because a board and its controls lie on top. */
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
          place(x, y, { scale: 1.5, turn }, unlit(loose[i % loose.length]!)),
        ),
      ),
    ),
    fill(box(0, 0, width, height), SHADE, { opacity: 0.48 }),
  );
}

/** A table in the background colour, lit by the lamp. */
function table(width: number, height: number, top: number, colour: Tone | ToneName): Svg {
  const { light, base, deep } = toneOf(colour);
  const depth = height - top;
  return group(
    {},
    fill(
      box(0, top, width, depth),
      linear([mix(base, light, 0.18), [0.4, mix(base, deep, 0.35)], mix(deep, SHADE, 0.2)], 90),
    ),
    fill(box(0, top - 1, width, 4), light, { opacity: 0.5 }),
    fill(
      oval(width / 2, top + depth * 0.3, width * 0.5, depth * 0.42),
      radial([
        [0, LAMP, 0.5],
        [1, LAMP, 0],
      ]),
    ),
  );
}
