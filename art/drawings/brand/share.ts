/** Preview picture for links to the site: friends, a board and the name. */
import { gathering } from "../../kit/gathering";
import { box } from "../../kit/outline";
import { fill, linear } from "../../kit/paint";
import { SHADE } from "../../kit/palette";
import { hairTones } from "../../kit/people";
import { backdrop, farLights, lamp, nightWindow } from "../../kit/scenery";
import { group, place, svgDocument } from "../../kit/svg";
import type { Picture } from "../../render/picture";
import { ludoBoard } from "./boards";
import { lettering } from "./logo";
import { mark } from "./mark";

/**
 * These two sizes feed the scene, the svg document and the exported entry, so the three stay
 * equal. Most positions below are plain numbers and don't follow a change here.
 */
const WIDTH = 1200;
const HEIGHT = 630;

/**
 * Later children are painted over earlier ones. The scene comes first, then a shade over the left
 * 640 units, then the mark and the lettering, which would be dimmed if they came before the shade.
 * The shade's opacity falls from 0.72 to 0 at its last stop, so no hard edge shows where the box
 * ends. The board is placed at x 868, the same as the gathering's `middle`; move both together.
 */
const picture = group(
  {},
  backdrop(WIDTH, HEIGHT, "night"),
  farLights(WIDTH, 320, 8, 12),
  nightWindow(720, 40, 290, 250, 4),
  lamp(866, 64, 46, "ruby", 460),
  gathering({
    width: WIDTH,
    height: HEIGHT,
    top: 392,
    middle: 868,
    friends: [
      {
        at: [868, 196, 1.12],
        hair: "scarf",
        hairColour: "amber",
        clothes: "copper",
        look: [0, 0.6],
      },
      {
        at: [716, 242, 1.3],
        plays: [786, 484],
        hair: "curly",
        skin: "tan",
        clothes: "jade",
        mood: "laugh",
        look: [0.6, 0.4],
      },
      {
        at: [1024, 242, 1.3],
        hair: "swept",
        hairColour: hairTones.grey,
        beard: "full",
        clothes: "ruby",
        look: [-0.6, 0.5],
      },
    ],
    board: place(868, 524, { scale: 0.5 }, ludoBoard()),
    glasses: [
      [600, 520, 0.8],
      [1142, 512, 0.8],
    ],
  }),
  fill(
    box(0, 0, 640, HEIGHT),
    linear(
      [
        [0, SHADE, 0.72],
        [0.6, SHADE, 0.4],
        [1, SHADE, 0],
      ],
      0,
    ),
  ),
  place(70, 110, { scale: 0.92 }, mark()),
  place(74, 470, { scale: 0.64 }, lettering),
);

export default [
  {
    name: "share",
    address: "/brand/tarnivo-share.jpg",
    width: WIDTH,
    height: HEIGHT,
    quality: 86,
    svg: svgDocument(WIDTH, HEIGHT, picture),
  },
] satisfies Picture[];
