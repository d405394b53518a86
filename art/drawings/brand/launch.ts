/** The eight launch pictures: friends around a table in the evening. */
import { type Friend, gathering } from "../../kit/gathering";
import { box } from "../../kit/outline";
import { fill, linear } from "../../kit/paint";
import { SHADE } from "../../kit/palette";
import { hairTones } from "../../kit/people";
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
import {
  balcony,
  courtyard,
  livingRoom,
  playroom,
  rooftop,
  study,
  teaHouse,
  winterRoom,
} from "./places";

interface LaunchScene {
  readonly game: string;
  readonly place: () => Svg;
  /** Centre (x) of the part that phones show. */
  readonly middle: number;
  readonly friends: readonly Friend[];
  readonly board: () => Svg;
  readonly boardAt?: readonly [y: number, scale: number];
  /** The board hides the hands that play on it. */
  readonly upright?: boolean;
}

const WIDTH = 1024;
const HEIGHT = 1536;

const scenes: readonly LaunchScene[] = [
  {
    game: "chess",
    place: study,
    middle: 512,
    board: chessBoard,
    friends: [
      {
        at: [312, 560, 2.25],
        plays: [407, 990],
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
    place: courtyard,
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
        at: [292, 586, 2.15],
        plays: [365, 1104],
        hair: "curly",
        skin: "tan",
        clothes: "jade",
        mood: "laugh",
        look: [0.6, 0.3],
      },
      {
        at: [736, 586, 2.15],
        hair: "short",
        clothes: "sky",
        mood: "wink",
        look: [-0.6, 0.4],
      },
    ],
  },
  {
    game: "backgammon",
    place: teaHouse,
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
        plays: [640, 1100],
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
    place: rooftop,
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
        plays: [704, 1192],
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
    place: winterRoom,
    middle: 622,
    board: othelloBoard,
    boardAt: [1168, 0.82],
    friends: [
      {
        at: [424, 570, 2.2],
        plays: [500, 1052],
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
    place: playroom,
    middle: 512,
    board: fourBoard,
    boardAt: [1300, 0.94],
    upright: true,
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
        plays: [595, 716],
        outer: true,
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
    place: livingRoom,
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
      {
        at: [714, 596, 2],
        plays: [482, 1172],
        hair: "long",
        clothes: "sky",
        mood: "laugh",
        look: [-0.6, 0.4],
      },
    ],
  },
  {
    game: "checkers",
    place: balcony,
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
        plays: [625, 1094],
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
  const { middle, friends, board, boardAt = [1176, 0.88], upright } = scene;
  return svgDocument(
    WIDTH,
    HEIGHT,
    group(
      {},
      place(middle, 0, {}, scene.place()),
      gathering({
        width: WIDTH,
        height: HEIGHT,
        top: 856,
        middle,
        friends,
        board: place(middle, boardAt[0], { scale: boardAt[1] }, board()),
        upright,
        glasses: [
          [middle - 424, 1050, 1.25],
          [middle + 424, 1040, 1.2],
        ],
      }),
      fill(
        box(0, 1300, WIDTH, HEIGHT - 1300),
        linear(
          [
            [0, SHADE, 0],
            [1, SHADE, 0.5],
          ],
          90,
        ),
      ),
    ),
  );
}

export default scenes.map(
  (scene): Picture => ({
    name: `launch-${scene.game}`,
    address: `/brand/tarnivo-loading-friends-${scene.game}.webp`,
    width: WIDTH,
    height: HEIGHT,
    quality: 75,
    svg: launchPicture(scene),
  }),
);
