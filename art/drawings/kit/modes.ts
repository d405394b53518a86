/** Icons of the game modes. The large ones are published as SVG. */
import { phone, robot } from "../../kit/devices";
import { bead, flatPawn, raised, shade } from "../../kit/flat";
import { lifted } from "../../kit/light";
import { box, oval, polygon, star } from "../../kit/outline";
import { fill, linear, stroke } from "../../kit/paint";
import { goldStar, pawn } from "../../kit/pieces";
import { group, place, type Svg, svgDocument } from "../../kit/svg";
import type { Picture } from "../../render/picture";
import { smallPictures } from "./set";

const vector = (mode: string, drawing: Svg): Picture => ({
  name: `mode/raised-${mode}`,
  address: `/assets/raised-${mode}-[hash].svg`,
  width: 200,
  height: 200,
  cutOut: true,
  svg: svgDocument(200, 200, place(100, 100, {}, drawing)),
});

const face = group(
  {},
  stroke("M0-50L0.1-74", "#a9b8d6", 8),
  bead(0, -76, 12, "amber"),
  raised(box(-88, -14, 24, 44, 10), "steel", 4),
  raised(box(64, -14, 24, 44, 10), "steel", 4),
  raised(box(-72, -54, 144, 118, 40), "sky", 9),
  fill(box(-54, -34, 108, 76, 26), linear(["#0d1638", "#26387a"], 70)),
  fill(oval(-25, -2, 10, 14) + oval(25, -2, 10, 14), "#a8fff0"),
  stroke("M-13 22Q0 32 13 22", "#a8fff0", 6),
);

const summit = group(
  {},
  raised(
    "M-14-40Q0-52 14-40C34-4 60 36 84 62Q90 72 76 72H-76Q-90 72-84 62C-60 36-34-4-14-40z",
    "jade",
    7,
  ),
  fill(
    "M-14-40Q0-52 14-40L40 0Q34 12 26 0Q18-8 12 10Q4 22-2 6Q-10-6-16 8Q-24 20-30 6Q-36 0-40 0z",
    linear(["#ffffff", "#d5e2fa"], 60),
  ),
  fill(box(-3, -86, 7, 46, 3), "#fff6e2"),
  raised("M4-86C18-94 30-74 50-82V-56C30-48 18-68 4-60z", "ruby", 3),
);

const bolt = group(
  {},
  stroke("M-86-26H-52M-92 6H-60M-80 38H-52", "#8fd0f5", 10, { opacity: 0.85 }),
  raised(
    polygon(
      [
        [22, -84],
        [-40, 12],
        [-2, 12],
        [-16, 78],
        [62, -20],
        [18, -20],
        [40, -84],
      ],
      8,
    ),
    "amber",
    7,
  ),
);

const table = group(
  {},
  shade(0, 74, 86, 16),
  place(0, -14, { scale: 0.66 }, flatPawn("amber")),
  fill("M-18 30H18L26 72H-26z", linear(["#c98d5c", "#5b2f1a"], 20)),
  raised(oval(0, 16, 84, 34), "oak", 12),
  fill(oval(0, 16, 62, 23), linear(["#4fae86", "#12594a"], 60)),
  place(-52, 26, { scale: 0.8 }, flatPawn("ruby")),
  place(52, 26, { scale: 0.8 }, flatPawn("sky")),
);

const shared = group(
  {},
  shade(0, 74, 84, 16),
  raised(box(-44, -80, 88, 152, 18), "steel", 6),
  fill(box(-35, -70, 70, 130, 10), linear(["#4f8fe8", "#233f96"], 60)),
  fill(box(-22, -54, 44, 44, 8) + box(-22, 0, 44, 44, 8), "#fff", { opacity: 0.16 }),
  place(-54, 70, { scale: 0.92 }, flatPawn("ruby")),
  place(54, 70, { scale: 0.92 }, flatPawn("jade")),
);

const alone = group(
  {},
  shade(0, 76, 62, 14),
  place(0, 70, { scale: 1.16 }, flatPawn("plum")),
  ...[
    [-62, -34, 17],
    [0, -72, 22],
    [62, -34, 17],
  ].map(([x, y, r]) => raised(star(x!, y!, r!, r! * 0.5, 5, 3), "amber", 3)),
);

export default [
  vector("bot", face),
  vector("ranked", summit),
  vector("quick", bolt),
  vector("room", table),
  vector("local", shared),
  vector("solo", alone),
  ...smallPictures(
    { group: "mode" },
    {
      bot: robot(),
      local: group(
        {},
        phone(),
        lifted(4, place(-44, 70, { scale: 0.9 }, pawn("ruby"))),
        lifted(4, place(44, 70, { scale: 0.9 }, pawn("jade"))),
      ),
      solo: group(
        {},
        place(-10, 74, { scale: 1.4 }, pawn("plum")),
        lifted(4, place(46, -38, { scale: 0.62 }, goldStar())),
      ),
    },
  ),
];
