/** The eight pictures that greet at the start: friends around a table in the evening. */
import { glow, mould, sculpt, soft } from "../../kit/light";
import { box } from "../../kit/outline";
import { fill, linear, radial } from "../../kit/paint";
import { LAMP, mix, SHADE, type ToneName, toneOf, tones } from "../../kit/palette";
import { hairTones, type Person, person } from "../../kit/people";
import { lamp, nightWindow, plant, table, tea } from "../../kit/scenery";
import { group, place, type Svg, svgDocument } from "../../kit/svg";
import type { Picture } from "../../render/picture";
import {
  backgammonBoard,
  checkersBoard,
  chessBoard,
  dominoTable,
  fourBoard,
  ludoBoard,
  othelloBoard,
  snakesBoard,
} from "./boards";

interface Friend extends Person {
  /** Where the head's middle stands, and how near the friend sits. */
  readonly at: readonly [x: number, y: number, scale: number];
}

interface LaunchScene {
  readonly game: string;
  readonly wall: ToneName;
  readonly shade: ToneName;
  /** The middle of what phones show of the picture. */
  readonly middle: number;
  readonly friends: readonly Friend[];
  readonly board: () => Svg;
  readonly boardAt?: readonly [y: number, scale: number];
}

const WIDTH = 1024;
const HEIGHT = 1536;
const TABLE_TOP = 856;

const scenes: readonly LaunchScene[] = [
  {
    game: "chess",
    wall: "night",
    shade: "brass",
    middle: 512,
    board: chessBoard,
    friends: [
      {
        at: [312, 560, 2.25],
        hair: "swept",
        beard: "full",
        hairColour: hairTones.grey,
        clothes: "walnut",
        mood: "think",
        look: [0.5, 0.7],
      },
      {
        at: [716, 572, 2.2],
        hair: "bob",
        skin: "fair",
        clothes: "ruby",
        mood: "smile",
        look: [-0.5, 0.7],
        glasses: true,
      },
    ],
  },
  {
    game: "ludo",
    wall: "dusk",
    shade: "ruby",
    middle: 512,
    board: ludoBoard,
    friends: [
      {
        at: [512, 500, 1.9],
        hair: "scarf",
        hairColour: "amber",
        clothes: "copper",
        mood: "smile",
        look: [0, 0.6],
      },
      {
        at: [262, 586, 2.15],
        hair: "curly",
        skin: "tan",
        clothes: "jade",
        mood: "laugh",
        look: [0.6, 0.3],
      },
      {
        at: [766, 586, 2.15],
        hair: "short",
        clothes: "sky",
        mood: "wink",
        look: [-0.6, 0.4],
      },
    ],
  },
  {
    game: "backgammon",
    wall: "felt",
    shade: "brass",
    middle: 512,
    board: backgammonBoard,
    boardAt: [1150, 0.74],
    friends: [
      {
        at: [312, 566, 2.25],
        hair: "bald",
        beard: "moustache",
        hairColour: hairTones.grey,
        clothes: "stone",
        mood: "laugh",
        look: [0.6, 0.4],
      },
      {
        at: [716, 566, 2.25],
        hair: "short",
        beard: "full",
        clothes: "amber",
        mood: "smile",
        look: [-0.4, 0.7],
      },
    ],
  },
  {
    game: "dominoes",
    wall: "plum",
    shade: "amber",
    middle: 559,
    board: dominoTable,
    friends: [
      {
        at: [566, 492, 1.85],
        hair: "cap",
        hairColour: "jade",
        skin: "brown",
        clothes: "ivory",
        mood: "smile",
        look: [0, 0.6],
      },
      {
        at: [322, 580, 2.15],
        hair: "long",
        hairColour: hairTones.chestnut,
        skin: "fair",
        clothes: "night",
        mood: "wink",
        look: [0.5, 0.5],
      },
      {
        at: [812, 584, 2.15],
        hair: "curly",
        hairColour: hairTones.brown,
        clothes: "ruby",
        mood: "laugh",
        look: [-0.6, 0.3],
      },
    ],
  },
  {
    game: "othello",
    wall: "night",
    shade: "jade",
    middle: 622,
    board: othelloBoard,
    friends: [
      {
        at: [424, 570, 2.2],
        hair: "bun",
        hairColour: hairTones.black,
        clothes: "rose",
        mood: "smile",
        look: [0.5, 0.6],
      },
      {
        at: [822, 566, 2.2],
        hair: "short",
        skin: "tan",
        clothes: "felt",
        mood: "think",
        look: [-0.5, 0.8],
        glasses: true,
      },
    ],
  },
  {
    game: "fourinarow",
    wall: "copper",
    shade: "sky",
    middle: 512,
    board: fourBoard,
    boardAt: [1300, 1.08],
    friends: [
      {
        at: [300, 540, 2.2],
        hair: "bob",
        hairColour: hairTones.brown,
        clothes: "amber",
        mood: "laugh",
        look: [0.6, 0.6],
      },
      {
        at: [728, 546, 2.2],
        hair: "curly",
        skin: "tan",
        clothes: "night",
        mood: "smile",
        look: [-0.6, 0.6],
      },
    ],
  },
  {
    game: "snakesladders",
    wall: "jade",
    shade: "amber",
    middle: 465,
    board: snakesBoard,
    friends: [
      {
        at: [470, 488, 1.9],
        hair: "swept",
        hairColour: hairTones.grey,
        clothes: "plum",
        mood: "smile",
        look: [0, 0.7],
        glasses: true,
      },
      {
        at: [226, 596, 2],
        hair: "short",
        skin: "fair",
        hairColour: hairTones.chestnut,
        clothes: "ruby",
        mood: "laugh",
        look: [0.6, 0.3],
      },
      { at: [714, 596, 2], hair: "long", clothes: "sky", mood: "laugh", look: [-0.6, 0.4] },
    ],
  },
  {
    game: "checkers",
    wall: "ruby",
    shade: "brass",
    middle: 590,
    board: checkersBoard,
    friends: [
      {
        at: [390, 566, 2.2],
        hair: "scarf",
        hairColour: "sky",
        clothes: "night",
        mood: "smile",
        look: [0.5, 0.7],
      },
      {
        at: [792, 560, 2.25],
        hair: "cap",
        hairColour: "amber",
        clothes: "jade",
        mood: "wink",
        look: [-0.5, 0.5],
      },
    ],
  },
];

function launchPicture(scene: LaunchScene): Svg {
  const { wall, shade, middle, friends, board, boardAt = [1158, 0.86] } = scene;
  const { base, deep } = toneOf(wall);
  const evening = (share: number) => mix(deep, SHADE, share);
  return svgDocument(
    WIDTH,
    HEIGHT,
    group(
      {},
      fill(
        box(0, 0, WIDTH, HEIGHT),
        radial(
          [mix(base, LAMP, 0.16), [0.35, mix(base, deep, 0.45)], evening(0.25), evening(0.6)],
          middle / WIDTH,
          0.26,
          0.85,
        ),
      ),
      nightWindow(middle - 214, 150, 428, 400, scene.game.length),
      place(middle - 392, 640, {}, shelf(wall)),
      place(middle + 392, 640, { flip: true }, shelf(wall)),
      lamp(middle, 236, 74, shade, 430),
      ...friends.map(({ at: [x, y, scale], ...friend }) => place(x, y, { scale }, person(friend))),
      fill(
        box(0, TABLE_TOP - 190, WIDTH, 700),
        linear(
          [
            [0, SHADE, 0],
            [0.3, SHADE, 0.42],
            [1, SHADE, 0.42],
          ],
          90,
        ),
      ),
      table(WIDTH, HEIGHT, TABLE_TOP),
      glow(middle, 1090, 560, LAMP, 0.42),
      tea(middle - 366, 1010, 1.25),
      tea(middle + 372, 1000, 1.2),
      place(middle, boardAt[0], { scale: boardAt[1] }, board()),
      soft(
        3,
        fill(
          box(0, 1300, WIDTH, 260),
          linear(
            [
              [0, SHADE, 0],
              [1, SHADE, 0.5],
            ],
            90,
          ),
        ),
      ),
    ),
  );
}

/** A wall shelf with books and a plant. */
const shelf = (wall: ToneName): Svg =>
  group(
    {},
    ...(["ruby", "jade", "amber", "sky"] as const).map((tone, i) =>
      sculpt(
        3,
        fill(
          box(-66 + i * 25, -196 - (i % 2) * 14, 22, 96 + (i % 2) * 14, 4),
          linear([tones[tone].base, tones[tone].deep], 60),
        ),
      ),
    ),
    plant(74, -100, 0.5, wall === "copper" ? "sky" : "copper"),
    mould(
      4,
      fill(box(-100, -100, 214, 17, 7), linear([tones.walnut.light, tones.walnut.deep], 90)),
    ),
  );

export default scenes.map(
  (scene): Picture => ({
    name: `launch-${scene.game}`,
    address: `/brand/tarnivo-loading-friends-${scene.game}.webp`,
    width: WIDTH,
    height: HEIGHT,
    quality: 88,
    svg: launchPicture(scene),
  }),
);
