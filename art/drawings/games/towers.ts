/*
 * Draws seven hexagonal tiles with stepped towers of two players on them. Positions are in board
 * units, and a stage turns them into the picture. The loose towers use the same function with a
 * smaller stage.
 */
import { SIDES } from "../../../src/games/towers/table/sides";
import { lifted } from "../../kit/light";
import type { Tone } from "../../kit/palette";
import { prism, stage } from "../../kit/stage";
import { group, type Point, type Svg } from "../../kit/svg";
import { gameSet } from "./set";

const on = stage({ y: 74, unit: 80, tilt: 40, far: 13 });
/**
 * The half step puts corners at 30, 90, 150 degrees and so on, so flat sides face left and right.
 * Hexagons of radius 1 then fit at 1.74 across (about the root of 3) and 1.5 between rows; the
 * tiles use 0.94 to leave a gap.
 */
const hexagon = (x: number, y: number, r: number): Point[] =>
  Array.from(
    { length: 6 },
    (_, i): Point => [
      x + r * Math.cos(((i + 0.5) * Math.PI) / 3),
      y + r * Math.sin(((i + 0.5) * Math.PI) / 3),
    ],
  );

/** The colours of the two players and of the board. */
const TEAL: Tone = { light: "#86f5e8", base: SIDES[0].color, deep: SIDES[0].dark };
const CORAL: Tone = { light: "#ffc0b0", base: SIDES[1].color, deep: SIDES[1].dark };
const SLATE: Tone = { light: "#8394d6", base: "#4c5b9c", deep: "#232c56" };

/**
 * Floor i = 2 has radius 0.52 and runs from 1.72 to 2.44 in height. Zero floors give an empty
 * group, and a seventh floor would have no radius left.
 */
const tower = (x: number, y: number, floors: number, tone: Tone, at = on): Svg =>
  group(
    {},
    ...Array.from({ length: floors }, (_, i) =>
      prism(at, hexagon(x, y, 0.78 - i * 0.13), [0.12 + i * 0.8, 0.84 + i * 0.8], tone, 0.05),
    ),
  );

/** Position, floors and colour, from the back row to the front. */
const towers: [number, number, number, Tone][] = [
  [-0.87, 1.5, 3, TEAL],
  [0.87, 1.5, 2, CORAL],
  [-1.74, 0, 0, TEAL],
  [0, 0, 0, CORAL],
  [1.74, 0, 1, TEAL],
  [-0.87, -1.5, 3, CORAL],
  [0.87, -1.5, 0, TEAL],
];

const small = stage({ y: 40, unit: 52, tilt: 40, far: 13 });

/**
 * The tiles are painted before the towers, so no tile can cover a tower behind it.
 */
export default gameSet({
  id: "towers",
  loading: 3,
  ground: "plum",
  motif: group(
    {},
    lifted(
      9,
      ...towers.map(([x, y]) => prism(on, hexagon(x, y, 0.94), [-0.25, 0.08], SLATE, 0.05)),
    ),
    ...towers.map(([x, y, floors, tone]) => tower(x, y, floors, tone)),
  ),
  loose: [tower(0, 0, 3, CORAL, small), tower(0, 0, 2, TEAL, small), tower(0, 0, 1, CORAL, small)],
});
