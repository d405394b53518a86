/** Where rewards are earned, bought and kept: the trail, the bazaar, the shelf and the festival. */
import { eightStar } from "../../kit/cards";
import { lantern, stall } from "../../kit/household";
import { glow, ground, lifted, polish, sculpt, soft } from "../../kit/light";
import { seal } from "../../kit/marks";
import { pine } from "../../kit/nature";
import { box, line, oval, star } from "../../kit/outline";
import { fill, linear, radial, skin, stroke } from "../../kit/paint";
import { LAMP, SHADE, type ToneName, toneOf } from "../../kit/palette";
import { coin, die, gem, goldStar, pawn } from "../../kit/pieces";
import { backdrop, chance, moon, mountains, nightSky, plant } from "../../kit/scenery";
import { group, type Point, place, type Svg } from "../../kit/svg";
import { banner, stopwatch, tent } from "../../kit/tools";
import { chest, crown, cup, pouch } from "../../kit/treasure";
import { scene, smallPictures } from "./set";

const WIDE = { width: 960, height: 570 };
const TALL = { width: 900, height: 1200 };

/** A string of lights between two points, with `sag` in the middle. */
const lights = ([x0, y0]: Point, [x1, y1]: Point, sag: number, count: number): Svg => {
  const tones: ToneName[] = ["amber", "ruby", "jade", "sky"];
  const at = (t: number): Point => [x0 + (x1 - x0) * t, y0 + (y1 - y0) * t + sag * 4 * t * (1 - t)];
  const rope = Array.from({ length: 9 }, (_, i) => at(i / 8));
  return group(
    {},
    stroke(line(rope, 1), "#1a1636", 4),
    ...Array.from({ length: count }, (_, i) => {
      const [x, y] = at((i + 0.5) / count);
      const { light, base } = toneOf(tones[i % 4]!);
      return group({}, glow(x, y + 10, 34, base, 0.6), fill(oval(x, y + 10, 8, 11), light));
    }),
  );
};

/** Seven steps that lead to a chest. */
const stones: readonly Point[] = [
  [210, 500],
  [330, 462],
  [452, 440],
  [560, 408],
  [520, 352],
  [430, 318],
  [468, 268],
];
const missions = group(
  {},
  nightSky(WIDE.width, 400, 4),
  moon(770, 96, 30),
  place(0, 0, {}, mountains(WIDE.width, 330, 190, "dusk", 8, 4)),
  fill(
    "M-10 420Q180 300 470 236Q760 300 970 420V580H-10z",
    linear(["#3f9a72", "#164a4a", "#0b2434"], 90),
  ),
  pine(190, 402, 1.1),
  pine(780, 390, 1.2),
  pine(862, 430, 1.5),
  pine(96, 452, 1.5),
  stroke(line(stones, 1), "#ffe3ad", 9, { "stroke-dasharray": "2 20", opacity: 0.7 }),
  ...stones.map(([x, y], i) => {
    const size = 1.5 - i * 0.13;
    return group(
      {},
      ground(x, y + 10 * size, 44 * size, 14 * size),
      sculpt(4, fill(oval(x, y, 31 * size, 15 * size), skin(i < 3 ? "brass" : "stone"))),
    );
  }),
  glow(470, 196, 200, "#ffd27a", 0.75),
  place(470, 196, { scale: 0.88 }, chest({ wood: "walnut", open: true })),
  place(576, 206, { scale: 0.72 }, banner("ruby")),
);

/** Goods on the counters of the stalls, about 34 high. */
const frame = (tone: ToneName): Svg =>
  group({}, fill(oval(0, 0, 12), "#1d2654"), polish(3, stroke(oval(0, 0, 13), skin(tone), 7)));
const hanging = (tone: ToneName): Svg =>
  group(
    {},
    sculpt(2, fill("M-13-17H13V18L0 9L-13 18z", skin(tone))),
    polish(1.5, stroke("M-16-17H16", skin("brass"), 4)),
    fill(star(0, -4, 7, 3.5, 5, 1), toneOf("brass").light),
  );
const jewel = (tone: ToneName): Svg => place(0, 0, { scale: 0.4 }, gem(tone));

const shop = group(
  {},
  backdrop(WIDE.width, WIDE.height, "dusk"),
  ...[160, 480, 800].map((x) =>
    group(
      {},
      fill(
        `M${x - 140} 400V170C${x - 140} 80 ${x - 50} 40 ${x} 0C${x + 50} 40 ${x + 140} 80 ${x + 140} 170V400z`,
        linear(["#2a2560", "#151338"], 90),
      ),
      polish(
        4,
        stroke(
          `M${x - 140} 400V170C${x - 140} 80 ${x - 50} 40 ${x} 0C${x + 50} 40 ${x + 140} 80 ${x + 140} 170V400`,
          skin("brass"),
          8,
        ),
      ),
    ),
  ),
  fill(box(0, 372, WIDE.width, 200), linear(["#7a4a68", "#2a1a40"], 90)),
  lights([-10, 40], [490, 30], 50, 9),
  lights([470, 30], [970, 44], 50, 9),
  glow(480, 260, 330, "#ffc66a", 0.5),
  ...[
    { x: 170, y: 286, size: 1.25, goods: [frame("brass"), frame("jade"), frame("ruby")] },
    { x: 790, y: 286, size: 1.25, goods: [hanging("sky"), hanging("ruby"), hanging("jade")] },
    { x: 480, y: 268, size: 1.7, goods: [jewel("sky"), jewel("ruby"), jewel("jade")] },
  ].map(({ x, y, size, goods }) =>
    group(
      {},
      ground(x, y + 78 * size, 100 * size, 18),
      place(
        x,
        y,
        { scale: size },
        stall(),
        glow(0, 4, 66, LAMP, 0.5),
        ...goods.map((thing, i) => place((i - 1) * 37, 7, {}, thing)),
      ),
    ),
  ),
  lifted(5, place(330, 400, { scale: 0.62 }, pouch("plum"))),
  lifted(5, place(630, 404, { scale: 0.62 }, gem("jade"))),
  lifted(5, place(690, 416, { scale: 0.44 }, gem("ruby"))),
);

const shelf = (y: number): Svg =>
  group(
    {},
    soft(6, fill(box(110, y + 16, 740, 16), SHADE, { opacity: 0.5 })),
    sculpt(5, fill(box(100, y, 760, 20, 6), skin("oak"))),
  );
const inventory = group(
  {},
  backdrop(WIDE.width, WIDE.height, "night"),
  ...Array.from({ length: 12 }, (_, i) =>
    fill(eightStar(80 + (i % 6) * 160, 70 + Math.floor(i / 6) * 210, 26), "#6f8ce0", {
      opacity: 0.14,
    }),
  ),
  glow(480, 170, 400, LAMP, 0.4),
  shelf(176),
  shelf(352),
  place(190, 128, { scale: 0.62 }, crown()),
  place(330, 176, { scale: 0.86 }, pawn("ruby")),
  place(400, 176, { scale: 0.86 }, pawn("sky")),
  place(540, 114, { scale: 0.76 }, cup()),
  place(674, 126, { scale: 0.9 }, die([5, 3])),
  place(786, 124, { scale: 0.66 }, lantern()),
  place(212, 296, { scale: 0.74 }, pouch("jade")),
  place(392, 294, { scale: 0.82 }, chest({ wood: "walnut" })),
  place(560, 308, { scale: 0.86 }, gem("sky")),
  place(760, 350, { scale: 0.5 }, plant(0, 0)),
  place(660, 306, { scale: 0.8 }, coin()),
);

/** A firework above the tents. */
function firework([x, y]: Point, r: number, tone: ToneName, rays = 14): Svg {
  const { light, base } = toneOf(tone);
  const spokes = Array.from({ length: rays }, (_, i) => {
    const turn = (i / rays) * 2 * Math.PI;
    const at = (share: number) =>
      `${(x + Math.cos(turn) * r * share).toFixed(1)} ${(y + Math.sin(turn) * r * share + share * share * r * 0.12).toFixed(1)}`;
    return `M${at(0.3)}L${at(1)}`;
  });
  return group(
    {},
    glow(x, y, r * 1.5, base, 0.45),
    stroke(spokes.join(""), light, r * 0.05, { "stroke-dasharray": `${r * 0.16} ${r * 0.1}` }),
    fill(oval(x, y, r * 0.09), "#fffdf2"),
  );
}
const festival = (() => {
  const next = chance(5);
  return group(
    {},
    nightSky(TALL.width, 800, 9),
    mountains(TALL.width, 640, 250, "dusk", 17, 4),
    firework([230, 210], 150, "amber"),
    firework([650, 160], 180, "rose", 18),
    firework([460, 370], 110, "jade"),
    ...Array.from({ length: 9 }, () =>
      place(
        60 + next() * 780,
        300 + next() * 260,
        { scale: 0.5 + next() * 0.5 },
        glow(0, 0, 60, "#ffb84a", 0.6),
        fill("M-13 14L-17-14Q0-26 17-14L13 14z", linear(["#ffdf9a", "#f09a36"], 90)),
      ),
    ),
    fill("M-10 690Q450 560 910 690V1210H-10z", linear(["#2f7a68", "#12403f", "#0a1c30"], 90)),
    lights([-10, 500], [460, 540], 60, 9),
    lights([440, 540], [910, 500], 60, 9),
    glow(450, 700, 360, "#ffc060", 0.5),
    ...(
      [
        [170, 680, 1.7, "ruby"],
        [730, 680, 1.7, "sky"],
        [450, 720, 2.3, "amber"],
      ] as const
    ).map(([x, y, scale, tone]) =>
      group({}, ground(x, y + 4, 90 * scale, 14 * scale), place(x, y, { scale }, tent(tone))),
    ),
    fill(
      box(0, 0, TALL.width, TALL.height),
      linear(
        [
          [0, SHADE, 0.08],
          [0.5, SHADE, 0.28],
          [1, SHADE, 0.82],
        ],
        90,
      ),
    ),
  );
})();

/** A round table top on which a game's picture stands. */
const stageTable = group(
  {},
  soft(12, fill(oval(480, 250, 430, 120), SHADE, { opacity: 0.6 })),
  sculpt(10, fill("M50 190V226A430 140 0 0 0 910 226V190z", linear(["#8a5232", "#4a2818"], 90))),
  sculpt(6, fill(oval(480, 190, 430, 140), linear(["#f0c890", "#b97a48"], 80))),
  fill(oval(480, 186, 372, 114), linear(["#2aa581", "#0d5448"], 70)),
  stroke(oval(480, 186, 372, 114), "#ffe0a0", 4, { opacity: 0.7 }),
  fill(
    oval(430, 166, 290, 80),
    radial([
      [0, LAMP, 0.5],
      [1, LAMP, 0],
    ]),
  ),
);

/** Boosters, which give more XP for a while. */
const boost = (stars: Svg): Svg =>
  group(
    {},
    polish(4, fill(star(0, 0, 88, 66, 12, 4), skin("plum"))),
    sculpt(6, fill(oval(0, 0, 58), linear(["#8a6ae0", "#3a2480"], 60))),
    stars,
  );

export default [
  scene("missions", WIDE.width, WIDE.height, missions),
  scene("shop", WIDE.width, WIDE.height, shop),
  scene("inventory", WIDE.width, WIDE.height, inventory),
  scene("festival", TALL.width, TALL.height, festival),
  { ...scene("stage-table", 960, 420, stageTable), cutOut: true },
  ...smallPictures(
    { group: "booster", file: (name) => `booster-${name}` },
    {
      "xp-1h": group(
        {},
        boost(place(0, 0, { scale: 0.86 }, goldStar())),
        lifted(4, place(52, 46, { scale: 0.46 }, stopwatch())),
      ),
      "xp-24h": group(
        {},
        boost(
          group(
            {},
            place(-24, 10, { scale: 0.58 }, goldStar()),
            place(24, 10, { scale: 0.58 }, goldStar()),
            place(0, -20, { scale: 0.66 }, goldStar()),
          ),
        ),
        lifted(
          4,
          place(
            56,
            48,
            {},
            polish(4, fill(star(0, 0, 38, 27, 12, 3), skin("amber"))),
            fill("M8-20A21 21 0 1 0 20 10A17 17 0 0 1 8-20z", "#2b3c8a"),
          ),
        ),
      ),
    },
  ),
  ...smallPictures(
    { group: "trust", file: (name) => `trust-${name}`, size: 168 },
    {
      seal: group(
        {},
        polish(5, fill(star(0, 0, 90, 78, 20, 4), skin("brass"))),
        fill(oval(0, 0, 62), linear(["#fffdf6", "#ecd9b4"], 60)),
        place(0, 0, { scale: 1.36 }, seal("tick")),
      ),
    },
  ),
];
