/** Meeting places: the tea house, and an alliance's citadel and pavilion. */
import { eightStar } from "../../kit/cards";
import { glow, lifted, polish, sculpt, soft } from "../../kit/light";
import { blob, box, line, oval } from "../../kit/outline";
import { fill, linear, radial, skin, stroke } from "../../kit/paint";
import { LAMP, SHADE, type ToneName } from "../../kit/palette";
import { backdrop, moon, mountains, nightSky, tea } from "../../kit/scenery";
import { clip, group, place, type Svg } from "../../kit/svg";
import { banner } from "../../kit/tools";
import { scene } from "./set";

const lantern = (x: number, y: number, size: number, tone: ToneName) =>
  group(
    {},
    stroke(`M${x} -10L${x + 0.1} ${y - size}`, "#2a1830", 3),
    glow(x, y, size * 3.4, "#ffc66a", 0.6),
    place(
      x,
      y,
      { scale: size / 40 },
      sculpt(
        5,
        fill(
          "M0-40C26-34 30 20 0 40C-30 20-26-34 0-40z",
          radial(["#fff6cc", "#ffc04a"], 0.5, 0.5, 0.7),
        ),
      ),
      stroke("M0-38V38M-14-32Q-24 4-8 34M14-32Q24 4 8 34", skin(tone), 4),
      polish(3, fill(box(-13, -48, 26, 12, 4) + box(-9, 36, 18, 10, 4), skin("brass"))),
    ),
  );

const ARCH = "M300 470V210C300 110 400 90 480 40C560 90 660 110 660 210V470";

/** A tea house: an illuminated arch, cushions and a samovar. */
const lounge = group(
  {},
  backdrop(960, 570, "plum"),
  clip(
    ARCH,
    fill(ARCH, linear(["#1a2c6e", "#7a5aa0", "#ffb884"], 90)),
    moon(548, 176, 22),
    place(302, 0, {}, mountains(356, 400, 130, "dusk", 6, 3)),
  ),
  polish(6, stroke(ARCH, skin("brass"), 15)),
  ...[120, 210, 750, 840].map((x, i) =>
    fill(eightStar(x, 210 + (i % 2) * 66, 24), "#c88ae0", { opacity: 0.28 }),
  ),
  lantern(170, 120, 44, "ruby"),
  lantern(790, 120, 44, "jade"),
  lantern(66, 186, 30, "sky"),
  lantern(894, 186, 30, "amber"),
  fill(box(0, 440, 960, 130), linear(["#7c3450", "#3a1838"], 90)),
  sculpt(5, fill("M120 452H840L930 570H30z", linear(["#d3485a", "#7a1e40"], 90))),
  stroke("M150 470H810L880 552H80z", "#ffd98a", 5, { opacity: 0.7 }),
  ...(
    [
      [186, "amber"],
      [290, "sky"],
      [670, "jade"],
      [774, "amber"],
    ] as const
  ).map(([x, tone]) =>
    lifted(
      6,
      sculpt(
        13,
        fill(
          blob(
            [
              [x - 54, 396],
              [x, 388],
              [x + 54, 396],
              [x + 60, 462],
              [x, 470],
              [x - 60, 462],
            ],
            0.7,
          ),
          skin(tone),
        ),
      ),
    ),
  ),
  polish(
    7,
    fill("M446 396Q480 380 514 396L526 440Q526 484 480 484Q434 484 434 440z", skin("brass")),
  ),
  polish(
    4,
    fill(
      box(452, 372, 56, 18, 7) + box(470, 354, 20, 20, 6) + box(446, 484, 68, 16, 6),
      skin("brass"),
    ),
  ),
  polish(3, stroke("M480 458L480.1 470M468 470H492", skin("copper"), 7)),
  tea(400, 518, 0.6),
  tea(560, 518, 0.6),
);

const TALL = { width: 900, height: 1200 };

const tower = (x: number, y: number, width: number, height: number, flag?: ToneName): Svg =>
  group(
    {},
    fill(
      box(x - width / 2, y - height, width, height),
      linear(["#7a86c8", "#3a4688", "#1c2450"], 10),
    ),
    fill(
      [0, 1, 2, 3]
        .map((i) =>
          box(
            x - width * 0.6 + i * width * 0.34,
            y - height - width * 0.34,
            width * 0.2,
            width * 0.24,
          ),
        )
        .join("") + box(x - width * 0.6, y - height - width * 0.14, width * 1.22, width * 0.2),
      linear(["#8f9ad8", "#2a3470"], 30),
    ),
    fill(
      box(x - width * 0.1, y - height * 0.72, width * 0.2, width * 0.36, width * 0.1),
      "#ffc860",
    ),
    glow(x, y - height * 0.68, width * 0.8, "#ffc860", 0.45),
    flag
      ? place(x + width * 0.2, y - height - width * 0.34 - 62, { scale: 0.8 }, banner(flag))
      : "",
  );

const citadel = group(
  {},
  nightSky(TALL.width, TALL.height * 0.8, 12),
  moon(690, 170, 46),
  mountains(TALL.width, 720, 330, "dusk", 7, 4),
  fill(
    "M-20 760Q200 560 450 540Q700 560 920 760V1200H-20z",
    linear(["#4a5698", "#232c62", "#0d1434"], 90),
  ),
  tower(300, 640, 92, 190),
  tower(600, 640, 92, 190),
  tower(450, 620, 130, 300, "plum"),
  fill(box(210, 560, 480, 130), linear(["#5a68ac", "#252e66"], 80)),
  fill(Array.from({ length: 12 }, (_, i) => box(210 + i * 41, 544, 26, 20)).join(""), "#5a68ac"),
  fill("M410 690V630A40 40 0 0 1 490 630V690z", linear(["#fff0b0", "#f09a36"], 90)),
  glow(450, 660, 190, "#ffb84a", 0.6),
  tower(196, 700, 84, 190, "ruby"),
  tower(704, 700, 84, 190, "jade"),
  fill(
    line(
      [
        [420, 690],
        [380, 800],
        [520, 920],
        [300, 1210],
      ],
      1,
    ) +
      line(
        [
          [640, 1210],
          [640, 920],
          [470, 800],
          [480, 690],
        ],
        1,
      ).replace("M", "L") +
      "z",
    linear(["#e8b878", "#5a4a7a"], 90),
    { opacity: 0.5 },
  ),
  fill(
    box(0, 0, TALL.width, TALL.height),
    linear(
      [
        [0, SHADE, 0.1],
        [0.55, SHADE, 0.3],
        [1, SHADE, 0.8],
      ],
      90,
    ),
  ),
);

/** Inside a large tent that is open to the night. */
const pavilion = group(
  {},
  nightSky(TALL.width, 760, 3),
  mountains(TALL.width, 700, 300, "dusk", 21, 4),
  fill(box(0, 690, TALL.width, 510), linear(["#3a4a8a", "#131c46"], 90)),
  ...[-1, 1].map((side) =>
    place(
      450,
      0,
      { flip: side < 0 },
      sculpt(
        12,
        fill(
          "M0-20H470V900H330C360 700 330 480 230 330C150 220 60 170 0 150z",
          linear(["#8a4fb0", "#4a2470", "#241040"], 20),
        ),
      ),
      stroke("M330 900C360 700 330 480 230 330C150 220 60 170 0 150", "#e2b860", 9),
      stroke("M400 900C430 620 380 380 270 230C180 130 80 90 0 80", "#c88ae0", 5, { opacity: 0.3 }),
    ),
  ),
  lantern(450, 250, 56, "ruby"),
  lantern(190, 420, 36, "jade"),
  lantern(710, 420, 36, "amber"),
  fill("M120 900H780L960 1200H-60z", linear(["#a83450", "#4a1638"], 90)),
  stroke("M150 925H750L880 1160H20z", "#ffd98a", 6, { opacity: 0.45 }),
  ...[260, 450, 640].map((x) => fill(eightStar(x, 1030, 42), "#ffd98a", { opacity: 0.3 })),
  soft(30, fill(oval(450, 940, 300, 90), LAMP, { opacity: 0.25 })),
  fill(
    box(0, 0, TALL.width, TALL.height),
    linear(
      [
        [0, SHADE, 0.12],
        [0.5, SHADE, 0.34],
        [1, SHADE, 0.78],
      ],
      90,
    ),
  ),
);

export default [
  scene("lounge", 960, 570, lounge),
  scene("citadel", TALL.width, TALL.height, citadel),
  scene("pavilion", TALL.width, TALL.height, pavilion),
];
