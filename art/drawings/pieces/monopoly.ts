/*
 * Draws three city scenes and a set of tool icons for a property game. The scenes are painted from
 * back to front, with the nearer layers covering the feet of those behind. The icons are drawn
 * around 0,0 and are centred, enlarged and lifted together in the export. Both kinds become files
 * there, the scenes through scene and the icons through their keys in tools.
 */
import { glow, lifted, polish, sculpt } from "../../kit/light";
import { arrow } from "../../kit/marks";
import { box, oval, polygon } from "../../kit/outline";
import { fill, linear, skin, stroke } from "../../kit/paint";
import type { ToneName } from "../../kit/palette";
import { book, sheet } from "../../kit/papers";
import { coin } from "../../kit/pieces";
import { mountains, nightSky } from "../../kit/scenery";
import { group, place, type Svg } from "../../kit/svg";
import { house } from "../games/monopoly";
import { gamePieces } from "./set";
import { gate, tower } from "./tehran";

const blocks = (width: number, y: number, tall: number, tone: string, seed: number): Svg => {
  // Buildings stand 34 apart and are 32 wide, which leaves a narrow gap. A width of 548 gives 16,
  // and one more is added because the row starts at -6; the last one begins at 538 and runs over
  // the edge.
  const count = Math.round(width / 34);
  return group(
    {},
    ...Array.from({ length: count + 1 }, (_, i) => {
      // Between half and all of tall. The sine makes the skyline uneven but the same on every run,
      // and the seed sets two rows apart.
      const height = tall * (0.5 + 0.5 * Math.abs(Math.sin(i * 1.7 + seed)));
      const x = i * 34 - 6;
      // One row of windows fewer than would fit, so the roof stays clear: a height of 70 gives
      // three. The remainders decide which are lit. With seed 2, the first building shows only its
      // left window on row 0 and none on row 2.
      const windows = Array.from({ length: Math.floor(height / 15) - 1 }, (_, floor) =>
        (i * 7 + floor * 3 + seed) % 4
          ? box(x + 7, y - height + 9 + floor * 15, 6, 7, 1) +
            ((i + floor) % 3 ? box(x + 19, y - height + 9 + floor * 15, 6, 7, 1) : "")
          : "",
      );
      // The 4 extra units reach below y, where the next layer can hide the base.
      return fill(box(x, y - height, 32, height + 4, 3), tone) + fill(windows.join(""), "#ffce7a");
    }),
  );
};

/**
 * The second row of blocks is lower, darker and nearer. The curved ground comes after both and
 * covers their feet, then the road is laid on it and the gate stands on the road.
 */
const tehran: Svg = group(
  {},
  nightSky(548, 548, 5),
  glow(300, 330, 330, "#ffb070", 0.42),
  mountains(548, 392, 210, "dusk", 6, 4),
  blocks(548, 398, 74, "#33407a", 2),
  place(430, 404, {}, tower),
  blocks(548, 424, 52, "#232c5c", 5),
  fill("M0 416Q274 392 548 416V548H0z", linear(["#3c8a62", "#1a5248", "#0d2f38"], 90)),
  fill("M150 548Q210 452 262 424H286Q338 452 398 548z", linear(["#f0dcb4", "#b08a60"], 90)),
  place(274, 446, { scale: 1.04 }, gate),
);

/** A street of theatres with warm lights. */
const lalehzar: Svg = group(
  {},
  nightSky(480, 320, 3),
  ...(["copper", "plum", "ruby", "walnut"] as ToneName[]).map((tone, i) =>
    group(
      {},
      sculpt(4, fill(box(i * 122 - 6, 62 + (i % 2) * 26, 118, 220, 6), skin(tone, 80))),
      ...[0, 1, 2].flatMap((column) =>
        [0, 1].map((floor) =>
          fill(
            `M${i * 122 + 14 + column * 32} ${134 + (i % 2) * 20 + floor * 46}v-18a10 10 0 0 1 20 0v18z`,
            linear(["#fff3c0", "#ffb84a"], 90),
          ),
        ),
      ),
      fill(box(i * 122 + 34, 226, 38, 50, 5), linear(["#ffe29a", "#c8702a"], 90)),
      sculpt(3, fill(box(i * 122, 202, 106, 17, 8), i % 2 ? "#ffe9b0" : "#fff6e2")),
      ...[0, 1, 2, 3, 4, 5].map((bulb) =>
        fill(oval(i * 122 + 13 + bulb * 16, 210.5, 3.4), "#ff8a3d"),
      ),
    ),
  ),
  fill(box(0, 268, 480, 60), linear(["#4a4468", "#232240"], 90)),
  ...[70, 240, 410].map((x) =>
    group(
      {},
      glow(x, 150, 110, "#ffe3ad", 0.55),
      stroke(`M${x} 296V160`, "#1a1a34", 6),
      polish(2, fill(oval(x, 150, 12, 14), linear(["#fffbe8", "#ffcf70"], 90))),
    ),
  ),
);

/** Houses among trees at the foot of the mountains. */
const tehranpars: Svg = group(
  {},
  fill(box(0, 0, 480, 320), linear(["#8fc4ee", "#d8e4f2", "#ffe6c0"], 90)),
  mountains(480, 214, 150, "stone", 9, 4),
  fill("M0 206Q240 176 480 206V320H0z", linear(["#8cc872", "#3c8a54"], 90)),
  place(96, 262, { scale: 0.9 }, house("sky", 3)),
  place(372, 262, { scale: 0.9 }, house("amber", 3)),
  place(236, 272, { scale: 0.95 }, house("rose", 2)),
  ...[22, 168, 306, 452].map((x, i) =>
    group(
      {},
      stroke(`M${x} 284V240`, "#6e4426", 8),
      sculpt(6, fill(oval(x, 226 - (i % 2) * 6, 25, 33), skin(i % 2 ? "leaf" : "felt"))),
    ),
  ),
  fill(box(0, 284, 480, 40), linear(["#7c86a4", "#4c5878"], 90)),
  stroke("M12 304H468", "#fff6e2", 4, { "stroke-dasharray": "26 22" }),
);

/**
 * Handle and head are drawn upright and tilted together. The block below is outside that turn and
 * stays level.
 */
const gavel: Svg = group(
  {},
  place(
    -4,
    -8,
    { turn: -38 },
    sculpt(4, fill(box(-9, 10, 18, 92, 8), skin("oak"))),
    sculpt(6, fill(box(-54, -34, 108, 48, 12), skin("walnut"))),
    polish(3, fill(box(-38, -36, 11, 52, 4) + box(27, -36, 11, 52, 4), skin("brass"))),
  ),
  sculpt(5, fill(box(-70, 56, 84, 20, 9), skin("oak"))),
);

/**
 * Reaches 78 units to each side, about 81 after the enlargement in the export, which still fits
 * the 100 on either side of the centre.
 */
const bank: Svg = group(
  {},
  sculpt(
    5,
    fill(
      polygon(
        [
          [0, -76],
          [78, -26],
          [-78, -26],
        ],
        8,
      ),
      skin("ivory"),
    ),
  ),
  sculpt(4, ...[-50, -17, 17, 50].map((x) => fill(box(x - 10, -20, 20, 66, 5), skin("ivory")))),
  sculpt(4, fill(box(-76, 48, 152, 22, 7), skin("brass"))),
  polish(2, fill(oval(0, -42, 11), skin("brass"))),
);

/**
 * Centred on 0,0, so draft can fan out two of them by turning each about its own middle.
 */
const deedCard = (tone: ToneName): Svg =>
  group(
    {},
    sculpt(4, fill(box(-46, -60, 92, 120, 11), linear(["#fffdf6", "#f2e0bd"], 60))),
    fill(box(-36, -50, 72, 26, 6), skin(tone)),
    fill(box(-30, -8, 60, 8, 4) + box(-30, 10, 44, 8, 4) + box(-30, 28, 52, 8, 4), "#8fa6d8"),
  );

/**
 * The keys become part of the file names, and bank takes its key from the constant's name. In
 * joined drawings the later part lies on top, so the coin covers the cards.
 */
const tools: Record<string, Svg> = {
  activity: sheet(4),
  auction: gavel,
  bank,
  bargain: place(6, -34, {}, arrow("jade")) + place(-6, 38, { turn: 180 }, arrow("amber")),
  book: book("jade"),
  draft:
    place(-22, 4, { turn: -10 }, deedCard("sky")) +
    place(26, 4, { turn: 9 }, deedCard("ruby")) +
    place(46, 50, { scale: 0.6 }, coin()),
};

/**
 * Size and view are equal, so one unit is one pixel and the drawings can use the final
 * measurements directly.
 */
const scene = (file: string, width: number, height: number, drawing: Svg) => ({
  file,
  size: [width, height] as const,
  view: [width, height] as const,
  drawing,
  full: true,
  quality: 78,
});

export default gamePieces("monopoly", [
  scene("tehran.webp", 548, 548, tehran),
  scene("lalehzar.webp", 480, 320, lalehzar),
  scene("tehranpars.webp", 480, 320, tehranpars),
  ...Object.entries(tools).map(([tool, drawing]) => ({
    file: `tool-${tool}.webp`,
    size: [120, 120] as const,
    view: [200, 200] as const,
    drawing: lifted(4, place(100, 98, { scale: 1.04 }, drawing)),
  })),
]);
