/**
 * Backgrounds of the launch pictures. Each one spans x -640 to 640. The product's name covers its
 * upper middle.
 */
import { eightStar } from "../../kit/cards";
import { glow, mould, polish, sculpt } from "../../kit/light";
import { cypress } from "../../kit/nature";
import { blob, box, line, oval, polygon } from "../../kit/outline";
import { fill, linear, matter, radial, skin, stroke } from "../../kit/paint";
import { LAMP, mix, SHADE, type ToneName, toneOf, tones } from "../../kit/palette";
import { greatPeak } from "../../kit/peak";
import { chance, lamp, moon, mountains, nightSky, nightWindow, plant } from "../../kit/scenery";
import { clip, group, type Point, place, type Svg } from "../../kit/svg";

const HALF = 640;
const WIDTH = 2 * HALF;
/** The table hides everything below. */
const FLOOR = 1000;

/** A wall lit by a lamp. */
const wall = (colour: ToneName, shine = 0.3): Svg => {
  const { base, deep } = toneOf(colour);
  return fill(
    box(-HALF, 0, WIDTH, FLOOR),
    radial(
      [
        mix(base, LAMP, 0.18),
        [0.4, mix(base, deep, 0.45)],
        mix(deep, SHADE, 0.3),
        mix(deep, SHADE, 0.6),
      ],
      0.5,
      shine,
      0.62,
    ),
  );
};

const sky = (seed: number, height: number): Svg =>
  place(-HALF, 0, {}, nightSky(WIDTH, height, seed));

/** A string of lights through these points. */
function bulbs(points: readonly Point[], colours: readonly string[] = ["#ffd98a"]): Svg {
  const along = points.slice(1).flatMap((to, i) => {
    const from = points[i]!;
    return [0.25, 0.5, 0.75, 1].map((share): Point => {
      const sag = 4 * share * (1 - share) * 34;
      return [from[0] + (to[0] - from[0]) * share, from[1] + (to[1] - from[1]) * share + sag];
    });
  });
  return group(
    {},
    stroke(line([points[0]!, ...along], 0.9), "#141230", 5),
    ...along.map(([x, y], i) => {
      const colour = colours[i % colours.length]!;
      return (
        glow(x, y + 15, 62, colour, 0.55) +
        fill(oval(x, y + 16, 11, 14), radial(["#fffdf0", colour], 0.45, 0.4, 0.65)) +
        fill(box(x - 5, y - 2, 10, 9, 3), "#2a2140")
      );
    }),
  );
}

/** A glowing paper lantern on a cord from the ceiling. */
const paperLantern = (x: number, y: number, size: number, colour: ToneName): Svg =>
  group(
    {},
    fill(box(x - 2, 0, 4, y - size), "#1a1430"),
    glow(x, y, size * 3.6, tones[colour].light, 0.5),
    sculpt(
      size / 7,
      fill(
        oval(x, y, size * 0.86, size),
        radial(["#fff8d8", [0.45, tones[colour].light], tones[colour].base], 0.46, 0.5, 0.6),
      ),
    ),
    stroke(
      `M${x - size * 0.45} ${y - size * 0.82}Q${x - size * 0.75} ${y} ${x - size * 0.45} ${y + size * 0.82}M${x + size * 0.45} ${y - size * 0.82}Q${x + size * 0.75} ${y} ${x + size * 0.45} ${y + size * 0.82}`,
      tones[colour].deep,
      2.5,
      { opacity: 0.35 },
    ),
    polish(
      2.5,
      fill(
        box(x - size * 0.3, y - size * 1.12, size * 0.6, size * 0.2, 4) +
          box(x - size * 0.24, y + size * 0.94, size * 0.48, size * 0.18, 4),
        skin("brass"),
      ),
    ),
  );

/** A shelf on the wall, 230 wide, with its board at y 0. */
const shelf = (...things: Svg[]): Svg =>
  group(
    {},
    ...things,
    mould(4, fill(box(-115, 0, 230, 17, 7), linear([tones.walnut.light, tones.walnut.deep], 90))),
  );

const books = (x: number, colours: readonly ToneName[]): Svg =>
  sculpt(
    3,
    ...colours.map((tone, i) => {
      const tall = 92 + ((i * 37) % 30);
      return (
        fill(
          box(x + i * 25, -tall, 22, tall, 4),
          linear([tones[tone].base, tones[tone].deep], 60),
        ) + fill(box(x + i * 25 + 4, -tall + 14, 14, 5, 2), tones.brass.light, { opacity: 0.8 })
      );
    }),
  );

/** A study with books and a view of mountains. */
export const study = (): Svg =>
  group(
    {},
    wall("night"),
    nightWindow(-214, 150, 428, 400, 5),
    place(-386, 560, {}, shelf(books(-96, ["ruby", "jade", "amber", "sky"]), plant(56, 0, 0.5))),
    place(-386, 380, {}, shelf(books(-30, ["sky", "amber", "plum", "jade", "ruby"]))),
    place(
      386,
      560,
      {},
      shelf(books(0, ["jade", "plum", "sky", "amber"]), plant(-62, 0, 0.5, "sky")),
    ),
    place(386, 380, {}, shelf(books(-96, ["amber", "ruby", "sky"]), globe(58))),
    lamp(-168, 250, 74, "brass", 430),
  );

const globe = (x: number): Svg =>
  group(
    {},
    polish(3, stroke(`M${x} -8V-22M${x - 34} -78A44 44 0 0 0 ${x + 30} -30`, skin("brass"), 7)),
    polish(2.5, fill(box(x - 26, -9, 52, 9, 4), skin("brass"))),
    sculpt(8, fill(oval(x, -60, 36), skin("sky"))),
    fill(
      blob([
        [x - 22, -80],
        [x, -84],
        [x - 2, -62],
        [x - 18, -54],
      ]) +
        blob([
          [x + 6, -58],
          [x + 26, -64],
          [x + 20, -40],
          [x + 6, -38],
        ]),
      "#bfe07a",
      { opacity: 0.8 },
    ),
  );

/** The courtyard of an old house: arches, a string of lights, a pomegranate tree. */
export function courtyard(): Svg {
  const opening = "M-88 0V-214C-88-284-34-310 0-346C34-310 88-284 88-214V0z";
  const arch = (x: number, lit: boolean) =>
    place(
      x,
      880,
      { scale: 1.36 },
      fill(opening, lit ? linear(["#6a3a5a", "#e09a4c"], 90) : linear(["#1a1c4a", "#3b2f6a"], 90)),
      lit ? glow(0, -150, 170, LAMP, 0.7) : "",
      polish(4, stroke(opening, skin("brass"), 11)),
      fill(eightStar(-112, -330, 22) + eightStar(112, -330, 22), "#58c8c0", { opacity: 0.75 }),
    );
  const branch = (side: 1 | -1) =>
    place(
      side * 470,
      250,
      { flip: side < 0 },
      mould(4, stroke("M170-60Q60-10-90 40M60-14Q20 50-30 90", skin("walnut"), 15)),
      ...[
        [150, -90, 10],
        [96, -64, -30],
        [60, -70, 20],
        [10, -36, -20],
        [-40, -10, 30],
        [-92, 14, -40],
        [-124, 56, -80],
        [-60, 60, 60],
        [30, 40, 80],
        [110, 10, 120],
        [-14, 114, -30],
        [-50, 112, 40],
        [66, -120, 0],
        [0, -90, -10],
      ].map(([x, y, turn], i) =>
        place(
          x!,
          y!,
          { turn: turn!, scale: 1.3 },
          mould(
            4,
            fill("M0-34C18-14 16 12 0 22C-16 12-18-14 0-34z", skin(i % 3 ? "felt" : "jade")),
          ),
        ),
      ),
      ...[
        [-96, 92],
        [6, 132],
        [92, 66],
      ].map(([x, y]) =>
        place(
          x!,
          y!,
          {},
          sculpt(
            9,
            fill(
              "M-8-34L-13-50L-4-43L0-52L4-43L13-50L8-34C30-30 38-12 36 6C33 28 16 38 0 38C-16 38-33 28-36 6C-38-12-30-30-8-34z",
              skin("ruby"),
            ),
          ),
        ),
      ),
    );
  return group(
    {},
    sky(6, 480),
    moon(170, 130, 42),
    place(-HALF, 0, {}, mountains(WIDTH, 420, 190, "dusk", 3, 5)),
    fill(box(-HALF, 348, WIDTH, 660), linear(["#c8866a", "#8a4f62", "#3a2450"], 90)),
    fill(
      Array.from({ length: 10 }, (_, row) =>
        Array.from({ length: 14 }, (_, i) =>
          box(-HALF + i * 96 - (row % 2) * 48, 366 + row * 40, 88, 33, 4),
        ).join(""),
      ).join(""),
      "#ffd0a0",
      { opacity: 0.12 },
    ),
    sculpt(4, fill(box(-HALF, 330, WIDTH, 28, 6), skin("copper"))),
    arch(0, true),
    arch(-330, false),
    arch(330, false),
    arch(-660, true),
    arch(660, true),
    bulbs(
      [
        [-640, 190],
        [-240, 262],
        [180, 240],
        [640, 150],
      ],
      ["#ffd98a", "#ffb0a0", "#a8e8c8"],
    ),
    branch(1),
    branch(-1),
  );
}

/** A tea house: tiles, copper plates, lanterns, a samovar. */
export function teaHouse(): Svg {
  const niche = "M-196 640V290C-196 190-90 160 0 92C90 160 196 190 196 290V640z";
  const tiles = Array.from({ length: 17 }, (_, i) => eightStar(-HALF + i * 80, 618, 32)).join("");
  const plate = (x: number, y: number, r: number) =>
    group(
      {},
      polish(5, fill(oval(x, y, r), skin("copper"))),
      fill(oval(x, y, r * 0.72), linear([tones.copper.deep, tones.copper.base], 60)),
      polish(3, fill(eightStar(x, y, r * 0.52), skin("copper"))),
    );
  return group(
    {},
    wall("felt"),
    fill(box(-HALF, 572, WIDTH, 92), linear(["#1f6a8a", "#154a70"], 90)),
    fill(tiles, "#58c8c0", { opacity: 0.8 }),
    fill(
      Array.from({ length: 17 }, (_, i) => eightStar(-HALF + i * 80, 618, 14)).join(""),
      "#ffe0a0",
    ),
    sculpt(3, fill(box(-HALF, 562, WIDTH, 12) + box(-HALF, 662, WIDTH, 12), skin("brass"))),
    clip(
      niche,
      fill(niche, linear(["#12352f", "#2a5a44", "#c98a48"], 90)),
      glow(0, 520, 260, LAMP, 0.55),
    ),
    place(0, 548, { scale: 1.15 }, samovar()),
    polish(6, stroke(niche, skin("brass"), 15)),
    plate(-300, 380, 54),
    plate(300, 380, 54),
    plate(-410, 470, 38),
    plate(410, 470, 38),
    paperLantern(-250, 214, 50, "ruby"),
    paperLantern(250, 214, 50, "amber"),
    paperLantern(-420, 292, 38, "sky"),
    paperLantern(420, 292, 38, "jade"),
  );
}

/** A brass samovar with its teapot, standing on 0,0, about 240 high. */
const samovar = (): Svg =>
  group(
    {},
    polish(5, fill("M-44 0L-32-34H32L44 0z", skin("brass"))),
    polish(
      10,
      fill("M-32-34C-70-60-74-130-46-160H46C74-130 70-60 32-34z", skin("brass")),
      stroke("M-62-130Q-92-126-88-100M62-130Q92-126 88-100", skin("brass"), 9),
    ),
    polish(4, fill(box(-52, -172, 104, 15, 7), skin("brass"))),
    polish(3, stroke("M0-62V-40M-14-62H14", skin("copper"), 9)),
    sculpt(7, fill("M-34-176C-40-206-24-222 0-222C24-222 40-206 34-176z", skin("ivory"))),
    sculpt(3, stroke("M32-192L52-208M-34-204Q-56-206-50-188Q-46-180-36-182", skin("ivory"), 7)),
    sculpt(3, fill(oval(0, -228, 8), skin("ruby"))),
  );

/** A roof terrace above the city at night. */
export function rooftop(): Svg {
  const next = chance(11);
  const row = (y: number, tall: number, tone: string, count: number) => {
    const step = WIDTH / count;
    const lights: string[] = [];
    const houses = Array.from({ length: count }, (_, i) => {
      const height = tall * (0.5 + next() * 0.5);
      const x = -HALF + i * step;
      for (let top = y - height + 18; top < y - 20; top += 27)
        for (let left = x + 12; left < x + step - 20; left += 23)
          if (next() > 0.45) lights.push(box(left, top, 10, 14, 2));
      return box(x, y - height, step - 5, height + 10, 5);
    });
    return fill(houses.join(""), tone) + fill(lights.join(""), "#ffcf7c", { opacity: 0.9 });
  };
  return group(
    {},
    sky(9, 800),
    moon(-270, 170, 46),
    place(-HALF, 0, {}, mountains(WIDTH, 600, 260, "plum", 12, 5)),
    glow(0, 600, 520, "#ff9a7a", 0.4),
    row(640, 210, "#40306e", 15),
    row(700, 170, "#2a2054", 11),
    place(
      262,
      668,
      { scale: 1.15 },
      fill("M-9 0L-5-262H5L9 0z", linear(["#f4f1ff", "#8a8cb8"], 20)),
      sculpt(
        5,
        fill("M-30-276C-30-292-18-302 0-302C18-302 30-292 30-276L15-248H-15z", skin("steel")),
      ),
      fill(box(-27, -281, 54, 5, 2), "#ffd27a"),
      fill(box(-2, -360, 4, 60), "#e8ecff"),
      glow(0, -360, 26, "#ff6a6a", 0.9),
    ),
    sculpt(8, fill(box(-HALF - 20, 668, WIDTH + 40, 360, 8), linear(["#a85a52", "#4a2444"], 90))),
    fill(
      Array.from({ length: 5 }, (_, r) =>
        Array.from({ length: 14 }, (_, i) =>
          box(-HALF + i * 96 + (r % 2) * 48, 706 + r * 44, 88, 36, 5),
        ).join(""),
      ).join(""),
      "#ffb08a",
      { opacity: 0.14 },
    ),
    sculpt(5, fill(box(-HALF - 20, 652, WIDTH + 40, 32, 10), skin("copper"))),
    bulbs([
      [-640, 170],
      [-330, 300],
      [0, 232],
      [330, 300],
      [640, 170],
    ]),
    place(-392, 656, { scale: 0.8 }, plant(0, 0, 1, "sky")),
    place(430, 656, { scale: 0.8 }, plant(0, 0, 1, "amber")),
  );
}

/** A warm room with snow outside. */
export function winterRoom(): Svg {
  const next = chance(31);
  const pane = box(-300, 130, 600, 470, 30);
  const flakes = Array.from({ length: 90 }, () =>
    oval(-300 + next() * 600, 130 + next() * 470, 2 + next() * 5),
  ).join("");
  const curtain = (side: 1 | -1) =>
    place(
      side * 330,
      96,
      { flip: side < 0 },
      mould(11, fill("M-92 0H130C120 180 130 360 150 560H30C10 380-30 170-92 0z", skin("copper"))),
      stroke(
        "M-30 20C10 180 50 380 66 540M30 20C60 200 80 400 96 540M86 20C96 200 104 400 124 540",
        tones.copper.deep,
        7,
        { opacity: 0.4 },
      ),
    );
  const pine = (x: number, y: number, scale: number) =>
    place(
      x,
      y,
      { scale },
      fill(
        "M0-170L34-112H20L52-58H30L66 0H-66L-30-58H-52L-20-112H-34z",
        linear(["#3d7a8c", "#173a5c"], 70),
      ),
      fill(
        "M0-170L34-112Q14-124 0-112Q-14-124-34-112zM-52-58L-26-92Q0-70 26-92L52-58Q24-74 0-58Q-24-74-52-58z",
        "#f4f8ff",
      ),
    );
  return group(
    {},
    wall("walnut", 0.26),
    fill(
      Array.from({ length: 16 }, (_, i) => box(-HALF + i * 80, 0, 36, FLOOR)).join(""),
      "#ffd9a0",
      { opacity: 0.07 },
    ),
    clip(
      pane,
      fill(pane, linear(["#122258", "#3a5aa6", "#a8bfe8"], 90)),
      place(0, 0, {}, greatPeak([30, 232], 330, 300)),
      fill("M-320 500Q-160 440 20 486T330 470V620H-320z", linear(["#ffffff", "#b8c8ee"], 90)),
      pine(-214, 520, 0.9),
      pine(-120, 502, 0.6),
      pine(206, 506, 0.86),
      fill(flakes, "#ffffff", { opacity: 0.85 }),
    ),
    sculpt(
      6,
      stroke(pane, matter("oak"), 22),
      fill(box(-9, 130, 18, 470) + box(-300, 330, 600, 16), matter("oak")),
    ),
    sculpt(6, fill(box(-340, 606, 680, 28, 10), matter("oak"))),
    curtain(-1),
    curtain(1),
    polish(
      4,
      fill(box(-500, 84, 1000, 17, 8) + oval(-504, 92, 17) + oval(504, 92, 17), skin("brass")),
    ),
    lamp(-178, 250, 70, "jade", 420),
  );
}

/** A playroom in the attic: bunting, toys, a round window. */
export function playroom(): Svg {
  const flags: readonly ToneName[] = ["ruby", "amber", "jade", "sky", "plum"];
  const bunting = Array.from({ length: 13 }, (_, i) => {
    const share = i / 12;
    const [x, y] = [-600 + share * 1200, 96 + 4 * share * (1 - share) * 120];
    return sculpt(
      3,
      fill(
        polygon(
          [
            [x - 34, y],
            [x + 34, y],
            [x, y + 72],
          ],
          6,
        ),
        skin(flags[i % flags.length]!),
      ),
    );
  });
  return group(
    {},
    wall("sky", 0.3),
    fill(
      Array.from({ length: 60 }, (_, i) =>
        eightStar(
          -600 + (i % 12) * 110 + (Math.floor(i / 12) % 2) * 55,
          250 + Math.floor(i / 12) * 92,
          13,
        ),
      ).join(""),
      "#fff3c0",
      { opacity: 0.2 },
    ),
    clip(
      oval(0, 366, 156),
      place(-160, 206, {}, nightSky(320, 330, 4)),
      moon(54, 304, 26),
      place(-160, 0, {}, mountains(320, 530, 130, "dusk", 8, 3)),
    ),
    sculpt(7, stroke(oval(0, 366, 156), matter("oak"), 26)),
    sculpt(3, fill(box(-7, 214, 14, 304) + box(-152, 359, 304, 14), matter("oak"))),
    stroke("M-620 92Q0 330 620 92", "#2a2140", 5),
    ...bunting,
    place(
      -386,
      560,
      {},
      shelf(
        blocks(-70),
        place(
          64,
          -41,
          { scale: 0.8 },
          sculpt(9, fill(oval(0, 0, 50), skin("ruby"))),
          stroke("M-48-10Q0 14 48-10", "#fff3e0", 13),
        ),
      ),
    ),
    place(386, 560, {}, shelf(books(20, ["amber", "ruby", "jade"]), rocket(-52))),
  );
}

const blocks = (x: number): Svg =>
  group(
    {},
    ...(
      [
        [x - 24, -24, "jade"],
        [x + 26, -24, "amber"],
        [x + 2, -72, "sky"],
      ] as const
    ).map(([bx, by, tone]) =>
      group(
        {},
        sculpt(5, fill(box(bx - 24, by - 24, 48, 48, 8), skin(tone))),
        fill(oval(bx, by, 11), "#fff6e2", { opacity: 0.85 }),
      ),
    ),
  );

const rocket = (x: number): Svg =>
  place(
    x,
    0,
    {},
    sculpt(5, fill("M-24-20L-44 0H-20zM24-20L44 0H20z", skin("ruby"))),
    sculpt(8, fill("M0-140C30-108 34-50 24-10H-24C-34-50-30-108 0-140z", skin("ivory"))),
    sculpt(5, fill("M0-140C14-126 22-110 26-94H-26C-22-110-14-126 0-140z", skin("ruby"))),
    sculpt(4, fill(oval(0, -64, 14), skin("sky"))),
  );

/** Grandmother's living room: framed pictures, a sofa, a clock. */
export function livingRoom(): Svg {
  const frame = (x: number, y: number, w: number, h: number, content: Svg, tone: ToneName) =>
    place(
      x,
      y,
      {},
      sculpt(5, fill(box(-w / 2 - 13, -h / 2 - 13, w + 26, h + 26, 10), skin(tone))),
      clip(box(-w / 2, -h / 2, w, h, 4), content),
    );
  const view = (seed: number, w: number, h: number, tone: ToneName) =>
    place(
      -w / 2,
      -h / 2,
      {},
      fill(box(0, 0, w, h), linear(["#ffd9a8", "#f09a86"], 90)),
      fill(oval(w * 0.7, h * 0.32, h * 0.11), "#fff6d8"),
      mountains(w, h, h * 0.6, tone, seed, 2),
    );
  const flower = (tone: ToneName) =>
    group(
      {},
      fill(box(-80, -80, 160, 160), "#fff3dc"),
      stroke("M0 60Q4 20 0-6", "#3a8a5a", 6),
      fill(
        [0, 1, 2, 3, 4]
          .map((i) => oval(22 * Math.sin(i * 1.257), -12 - 22 * Math.cos(i * 1.257), 15))
          .join(""),
        tones[tone].base,
      ),
      fill(oval(0, -12, 11), tones.amber.light),
    );
  return group(
    {},
    wall("jade", 0.3),
    fill(
      Array.from({ length: 72 }, (_, i) =>
        eightStar(
          -620 + (i % 12) * 112 + (Math.floor(i / 12) % 2) * 56,
          60 + Math.floor(i / 12) * 108,
          26,
        ),
      ).join(""),
      "#d8ffe8",
      { opacity: 0.07 },
    ),
    frame(0, 268, 230, 170, view(5, 230, 170, "dusk"), "brass"),
    frame(-226, 230, 110, 130, flower("ruby"), "walnut"),
    frame(226, 230, 110, 130, flower("plum"), "walnut"),
    frame(-232, 404, 130, 96, view(9, 130, 96, "jade"), "oak"),
    place(
      238,
      412,
      {},
      polish(6, fill(oval(0, 0, 62), skin("brass"))),
      fill(oval(0, 0, 48), "#fff8e8"),
      stroke("M0-28V0L20 12", "#2a2140", 7),
      fill(
        [0, 1, 2, 3]
          .map((i) => oval(39 * Math.sin(i * 1.5708), -39 * Math.cos(i * 1.5708), 4))
          .join(""),
        "#2a2140",
      ),
    ),
    mould(26, fill(box(-470, 610, 940, 420, 80), skin("plum"))),
    mould(20, fill(box(-540, 700, 130, 320, 58) + box(410, 700, 130, 320, 58), skin("plum"))),
    floorLamp(410),
    plant(-440, 640, 1.1, "copper"),
  );
}

const floorLamp = (x: number): Svg =>
  group(
    {},
    glow(x, 420, 430, LAMP, 0.7),
    fill(box(x - 6, 430, 12, 600, 5), linear(["#ffe9b0", "#a86f28"], 10)),
    sculpt(
      9,
      fill(
        `M${x - 54} 330H${x + 54}L${x + 92} 460Q${x} 484 ${x - 92} 460z`,
        linear(["#fff1c8", "#ffc468"], 90),
      ),
    ),
  );

/** A cloud at sunset, about 220 wide, lit from below. */
const cloud = (x: number, y: number, scale: number): Svg =>
  place(
    x,
    y,
    { scale },
    sculpt(
      7,
      fill(
        "M-92 24C-122 24-122-12-90-12C-88-42-46-52-30-32C-14-66 40-60 42-24C62-38 92-24 86-2C116-2 116 24 92 24z",
        linear(["#b06aa8", "#f0968e", "#ffd2a0"], 90),
        { opacity: 0.85 },
      ),
    ),
  );

/** A balcony with a view of the great mountain at sunset. */
export function balcony(): Svg {
  return group(
    {},
    fill(
      box(-HALF, 0, WIDTH, FLOOR),
      linear(["#2a2a78", "#8a4a98", [0.45, "#f07a7a"], [0.62, "#ffc48a"], "#ffc48a"], 90),
    ),
    glow(210, 470, 420, "#fff0b0", 0.8),
    fill(oval(210, 470, 52), "#fff6d0"),
    cloud(-420, 214, 1.25),
    cloud(-96, 132, 0.72),
    cloud(404, 258, 1.05),
    greatPeak([-70, 236], 520, 440),
    place(-HALF, 0, {}, mountains(WIDTH, 690, 150, "plum", 14, 7)),
    fill(
      blob([
        [-660, 650],
        [-380, 610],
        [-80, 650],
        [260, 606],
        [660, 640],
        [680, 1000],
        [-680, 1000],
      ]),
      linear(["#3a7a62", "#163a48"], 90),
    ),
    cypress(-452, 760, 1.5),
    cypress(-352, 760, 1.05),
    cypress(400, 760, 1.25),
    cypress(496, 760, 1.6),
    sculpt(
      5,
      fill(
        Array.from({ length: 22 }, (_, i) => box(-HALF + i * 60, 716, 13, 290)).join(""),
        skin("ivory"),
      ),
      fill(box(-HALF - 20, 698, WIDTH + 40, 26, 10), skin("ivory")),
    ),
    ...[-430, 430].map((x, i) => place(x, 700, {}, plant(0, 0, 0.8, i ? "ruby" : "amber"))),
    paperLantern(-236, 190, 46, "amber"),
    paperLantern(250, 150, 42, "ruby"),
  );
}
