/*
 * Draws the square cells, the robot, the magnet and the tall halls of a magnet puzzle. Cells are
 * designed on a 100-unit square and go through cell, which gives them all one format. The halls
 * reuse the same crate, robot, cog and magnet as decoration, so a change to one of these also
 * shows in the backgrounds. Things on the shelves are placed by hand and depend on the shelf
 * heights in hall.
 */
import { ground, polish, sculpt } from "../../kit/light";
import { box, oval, ring } from "../../kit/outline";
import { fill, linear, skin, stroke } from "../../kit/paint";
import { group, place, type Svg } from "../../kit/svg";
import { cog } from "../../kit/tools";
import { magnet } from "../games/magnetworks";
import { grain, lamplight } from "./materials";
import { gamePieces, type PieceFile } from "./set";

/** A robot with a magnet in its hands, 150 by 160. */
const robot: Svg = group(
  {},
  ground(76, 150, 54, 9, 0.6),
  sculpt(4, fill(box(40, 128, 28, 22, 9) + box(82, 128, 28, 22, 9), skin("ebony"))),
  sculpt(6, fill(box(32, 84, 86, 52, 20), skin("jade"))),
  sculpt(5, stroke("M34 100Q16 106 26 122M116 100Q134 106 124 122", skin("stone"), 14)),
  stroke("M75 24V12", "#8fa2c8", 5),
  polish(2.5, fill(oval(75, 10, 7), skin("ruby"))),
  sculpt(8, fill(box(26, 22, 98, 66, 27), skin("ivory"))),
  fill(box(36, 32, 78, 45, 19), linear(["#12284e", "#2a4f8c"], 70)),
  fill(oval(58, 53, 8, 10) + oval(92, 53, 8, 10), "#8ff0dc"),
  stroke("M68 66Q75 71 82 66", "#8ff0dc", 3.5),
  place(75, 112, { scale: 0.2, turn: 180 }, magnet),
);

/**
 * The corner bracket is drawn once, at the upper left of the centre, and turned about 50,50 in
 * quarter turns. It fits all four corners only while the crate stays square and centred.
 */
const crate: Svg = group(
  {},
  sculpt(4, fill(box(4, 4, 92, 92, 11), skin("oak"))),
  fill(box(14, 14, 72, 72, 4), linear(["#8a5232", "#b97a48"], 60)),
  stroke("M32 16V84M50 16V84M68 16V84", "#5b2f1a", 2.5, { opacity: 0.5 }),
  sculpt(3, stroke("M20 20L80 80", skin("oak"), 13)),
  polish(
    2.5,
    ...[0, 1, 2, 3].map((i) =>
      place(50, 50, { turn: i * 90 }, fill("M-48-48H-22V-36H-36V-22H-48z", skin("steel"))),
    ),
  ),
);

/**
 * The corner marks use the same quarter turns as the crate. The even-odd rule keeps the middle of
 * the ring open whichever way its inner outline runs.
 */
const dock: Svg = group(
  {},
  sculpt(3, fill(box(5, 5, 90, 90, 15), skin("steel"))),
  fill(box(13, 13, 74, 74, 10), linear(["#0d3a3a", "#14605a"], 60)),
  ...[0, 1, 2, 3].map((i) =>
    place(50, 50, { turn: i * 90 }, stroke("M-28-14V-28H-14", "#8ff0dc", 6)),
  ),
  fill(ring(50, 50, 15, 9), "#8ff0dc", { "fill-rule": "evenodd" }),
);

/**
 * The dark square fills the cell to its edges, so adjoining walls leave no gap. The stone stops at
 * 96, which leaves a dark strip of 4 units below it and only 2 above.
 */
const wall: Svg = group(
  {},
  fill(box(0, 0, 100, 100), "#1d2740"),
  sculpt(4, fill(box(2, 2, 96, 94, 8), skin("stone"))),
  fill(box(14, 14, 72, 68, 6), linear(["#5f6f98", "#8796bc"], 60)),
  stroke("M22 68L68 22M40 74L76 38", "#4c5878", 7, { opacity: 0.4 }),
  polish(1.6, fill([9, 91].map((x) => oval(x, 9, 3.6) + oval(x, 88, 3.6)).join(""), skin("steel"))),
);

/**
 * Each hall keeps its lowest 150 units for the floor, so the planks start at 670.
 */
const [WIDTH, HEIGHT] = [420, 820];

/** A hall from the front: a shelf with things above, planks below. */
const hall = (paint: readonly string[], things: Svg): Svg =>
  group(
    {},
    fill(box(0, 0, WIDTH, HEIGHT), linear(paint, 90)),
    stroke(
      Array.from({ length: 7 }, (_, i) => `M${i * 70} 0V${HEIGHT - 150}`).join(""),
      "#ffffff",
      2,
      { opacity: 0.1 },
    ),
    ...[190, 420].map((y) => sculpt(4, fill(box(24, y, WIDTH - 48, 15, 5), skin("walnut")))),
    things,
    place(0, HEIGHT - 150, {}, grain(WIDTH, 150, "oak", 4)),
    lamplight(WIDTH, HEIGHT, "#ffe3ad"),
  );

/**
 * Here y is the top of a shelf. Large and small crates alternate, and the 14 extra units make up
 * for the smaller scale: 74 units up at scale 0.74 and 60 units up at 0.6 both bring the bottom of
 * the 100-unit square to y.
 */
const boxes = (y: number, xs: readonly number[]): Svg =>
  group(
    {},
    ...xs.map((x, i) => place(x, y - 74 + (i % 2) * 14, { scale: i % 2 ? 0.6 : 0.74 }, crate)),
  );

/**
 * The keys become file names. Shelves lie at 190 and 420, and things are placed to match: a robot
 * 160 high at scale 0.8 measures 128, so from 62 it reaches exactly 190. Moving a shelf means
 * moving what stands on it.
 */
const halls: Record<string, Svg> = {
  workshop: hall(
    ["#35608c", "#1d3a60"],
    group(
      {},
      ...[80, 190, 320].map((x, i) =>
        place(x, 132, { scale: 0.6 + i * 0.08, turn: i * 14 }, cog(i === 1 ? "copper" : "brass")),
      ),
      place(110, 356, { scale: 0.5, turn: 180 }, magnet),
      place(290, 362, { scale: 0.42, turn: 180 }, magnet),
    ),
  ),
  storage: hall(
    ["#6a4f7c", "#34284e"],
    group({}, boxes(190, [40, 130, 210, 300]), boxes(420, [60, 150, 260, 330])),
  ),
  assembly: hall(
    ["#2f7a70", "#143f46"],
    group(
      {},
      place(60, 62, { scale: 0.8 }, robot),
      place(232, 62, { scale: 0.8 }, robot),
      place(110, 362, { scale: 0.66 }, cog("steel")),
      boxes(420, [220, 300]),
    ),
  ),
};

/**
 * Gives 1.6 pixels per unit, and one shared size lets the pieces fit the same grid.
 */
const cell = (file: string, drawing: Svg): PieceFile => ({
  file,
  size: [160, 160],
  view: [100, 100],
  drawing,
});

export default gamePieces("magnetworks", [
  { file: "magnet.webp", size: [96, 96], view: [240, 240], drawing: place(120, 130, {}, magnet) },
  { file: "robot.webp", size: [300, 320], view: [150, 160], drawing: robot },
  cell("crate.webp", crate),
  cell("dock.webp", dock),
  cell("part.webp", place(50, 50, { scale: 0.6 }, cog("brass"))),
  cell("wall.webp", wall),
  ...Object.entries(halls).map(([name, drawing]) => ({
    file: `${name}.webp`,
    size: [WIDTH, HEIGHT] as const,
    view: [WIDTH, HEIGHT] as const,
    drawing,
    full: true,
    quality: 68,
  })),
]);
