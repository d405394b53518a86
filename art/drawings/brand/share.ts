/** What links to the product show: friends, a board and the name. */
import { glow } from "../../kit/light";
import { box } from "../../kit/outline";
import { fill, linear } from "../../kit/paint";
import { LAMP, SHADE } from "../../kit/palette";
import { hairTones, person } from "../../kit/people";
import { backdrop, farLights, lamp, nightWindow, table, tea } from "../../kit/scenery";
import { group, place, svgDocument } from "../../kit/svg";
import type { Picture } from "../../render/picture";
import { ludoBoard } from "./boards";
import { lettering } from "./logo";
import { mark } from "./mark";

const WIDTH = 1200;
const HEIGHT = 630;

const picture = group(
  {},
  backdrop(WIDTH, HEIGHT, "night"),
  farLights(WIDTH, 320, 8, 12),
  nightWindow(720, 40, 290, 250, 4),
  lamp(866, 96, 50, "ruby", 460),
  place(
    868,
    196,
    { scale: 1.12 },
    person({ hair: "scarf", hairColour: "amber", clothes: "copper", look: [0, 0.6] }),
  ),
  place(
    716,
    242,
    { scale: 1.3 },
    person({ hair: "curly", skin: "tan", clothes: "jade", mood: "laugh", look: [0.6, 0.4] }),
  ),
  place(
    1024,
    242,
    { scale: 1.3 },
    person({
      hair: "swept",
      hairColour: hairTones.grey,
      beard: "full",
      clothes: "ruby",
      look: [-0.6, 0.5],
    }),
  ),
  table(WIDTH, HEIGHT, 392),
  glow(868, 520, 360, LAMP, 0.4),
  tea(590, 500, 0.8),
  tea(1142, 492, 0.8),
  place(868, 520, { scale: 0.5 }, ludoBoard()),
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
  place(84, 470, { scale: 0.7 }, lettering),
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
