/*
 * Defines the drawings for the sheet of marks, by name. Small helpers such as `shape` and `disc`
 * return functions that paint with the context's current style, so the same helpers serve white
 * marks, which get their colour when placed, and signs, which have fixed colours. `GLYPHS` holds
 * the symbol of each kind of feature, `sign` puts it on a framed plate, and `MARKS` joins
 * everything with the bikes. The keys of `MARKS` are the names that other modules pass to `put`.
 */
import type { StampDrawing } from "@/runtime/scene/stamps";
import { GAME_COLORS } from "@/runtime/tokens";
import type { FeatureKind } from "../../course";
import { BIKES } from "./pictures";

/* All small objects of the course, painted once on a shared sheet. */

type Context = CanvasRenderingContext2D;
type Part = (context: Context) => void;

const SIGN = 44;
const INK = GAME_COLORS.frameShadow;
const IVORY = GAME_COLORS.tileIvory;

/** White drawings are tinted when they are placed. */
const white = (width: number, height: number, part: Part, anchor?: [number, number]) => ({
  width,
  height,
  ...(anchor && { anchor }),
  // Sets both styles before the part runs, so parts needn't choose a colour. A part that does,
  // like the one of `puff`, must stay white to be tinted correctly.
  paint(context: Context) {
    context.fillStyle = "#fff";
    context.strokeStyle = "#fff";
    part(context);
  },
});

/**
 * Takes x and y in turn, so the number of arguments must be even.
 */
const shape =
  (...points: readonly number[]): Part =>
  (context) => {
    context.beginPath();
    // On an empty path the first `lineTo` only sets the starting point, so no `moveTo` is needed.
    for (let at = 0; at < points.length; at += 2) context.lineTo(points[at]!, points[at + 1]!);
    context.closePath();
    context.fill();
  };
const disc =
  (x: number, y: number, radius: number): Part =>
  (context) => {
    context.beginPath();
    context.arc(x, y, radius, 0, 2 * Math.PI);
    context.fill();
  };
/**
 * Angles are in half turns, from 0 at the right and clockwise: 0 to 2 is a full circle, and −0.9
 * to −0.1 is an arch over the top.
 */
const arc =
  (x: number, y: number, radius: number, from: number, to: number): Part =>
  (context) => {
    context.beginPath();
    context.arc(x, y, radius, from * Math.PI, to * Math.PI);
    context.stroke();
  };
/**
 * A horizontal arrow that points left if `to` is less than `from`. The tip reaches 2 beyond `to`:
 * from −7 to 4 it ends at 6, and from 7 to −4 at −6.
 */
const arrow =
  (y: number, from: number, to: number): Part =>
  (context) => {
    const way = Math.sign(to - from);
    context.beginPath();
    context.moveTo(from, y);
    context.lineTo(to, y);
    context.stroke();
    shape(to + 2 * way, y, to - way, y - 2.5, to - way, y + 2.5)(context);
  };

/** Coordinates run from −9 to 9. */
const GLYPHS: Readonly<Record<FeatureKind, readonly Part[]>> = {
  kicker: [shape(-8, 6, 3, 6, 3, -1), arc(5, 2, 5, -0.85, -0.2)],
  flip: [shape(-9, 7, -2, 7, -2, 3), arc(2, -2, 5, 0.75, 2.35), shape(-3.5, 0.5, -1, -3, -6, -2.5)],
  tabletop: [shape(-9, 6, -4, -1, 4, -1, 9, 6)],
  double: [shape(-9, 6, -1, 6, -4, -2), shape(1, 6, 9, 6, 4, -2)],
  gap: [shape(-9, 1, -3, 1, -3, 7, -9, 7), shape(3, 1, 9, 1, 9, 7, 3, 7), arc(0, 1, 5, -0.9, -0.1)],
  stepup: [shape(-9, 3, -1, 3, -1, 7, -9, 7), shape(1, -2, 9, -2, 9, 7, 1, 7)],
  drop: [
    shape(-9, -2, -1, -2, -1, 7, -9, 7),
    shape(1, 3, 9, 3, 9, 7, 1, 7),
    shape(3, -1, 7, -1, 5, 2),
  ],
  whoops: [disc(-6, 6, 3), disc(0, 6, 3), disc(6, 6, 3), shape(-9, 5, 9, 5, 9, 7, -9, 7)],
  log: [
    shape(-9, 6, 9, 6, 9, 7, -9, 7),
    disc(0, 2, 4),
    (context) => {
      // This colour stays set for later parts, so the ring has to be the last part of its glyph.
      context.strokeStyle = GAME_COLORS.brass;
      arc(0, 2, 2, 0, 2)(context);
    },
  ],
  rock: [shape(-7, 7, -5, 0, -1, -3, 4, -1, 7, 7)],
  climb: [shape(-9, 7, 9, 7, 9, -1), arrow(-5, -7, 4)],
  descent: [shape(-9, -1, -9, 7, 9, 7), arrow(-5, 7, -4)],
};

const DANGEROUS: readonly FeatureKind[] = ["gap", "drop", "stepup"];

function sign(kind: FeatureKind): StampDrawing {
  return {
    width: SIGN,
    height: SIGN,
    paint(context) {
      context.beginPath();
      // The outline runs 2 inside the edge and its stroke is 4 wide, so the frame fills the outer
      // 4 units without being cut off.
      context.roundRect(2, 2, SIGN - 4, SIGN - 4, 7);
      context.fillStyle = GAME_COLORS.brass;
      context.fill();
      context.lineWidth = 4;
      context.strokeStyle = DANGEROUS.includes(kind) ? "#c8324b" : INK;
      context.stroke();
      // Moves the origin to the centre before scaling, so that glyphs can use coordinates around
      // 0. At a scale of 1.76, a glyph's 9 becomes 15.8, which stays within the frame's inner edge
      // at 18.
      context.translate(SIGN / 2, SIGN / 2);
      context.scale(SIGN / 25, SIGN / 25);
      context.fillStyle = INK;
      context.strokeStyle = INK;
      context.lineWidth = 1.8;
      for (const part of GLYPHS[kind]) part(context);
    },
  };
}

/** A chequered pattern. */
const chequered = (columns: number, rows: number, side: number): StampDrawing => ({
  width: columns * side,
  height: rows * side,
  paint(context) {
    for (let at = 0; at < columns * rows; at++) {
      const [column, row] = [at % columns, Math.floor(at / columns)];
      // The upper left square is ivory, and neighbours always differ because one step changes the
      // sum by 1.
      context.fillStyle = (column + row) % 2 === 1 ? INK : IVORY;
      context.fillRect(column * side, row * side, side, side);
    }
  },
});

/**
 * Built from the keys of `GLYPHS`, so a new kind of feature needs only a glyph, which the record's
 * type demands. The cast restores the key type that `Object.fromEntries` loses.
 */
const signs = Object.fromEntries(
  (Object.keys(GLYPHS) as FeatureKind[]).map((kind) => [kind, sign(kind)]),
) as Record<FeatureKind, StampDrawing>;

/**
 * A union of the exact names, which works because `MARKS` is checked with `satisfies`. A type
 * annotation with string keys would accept any name here.
 */
export type Mark = keyof typeof MARKS;

/**
 * Names must differ between the bikes, the signs and the entries below, because a later entry
 * silently replaces an earlier one.
 */
export const MARKS = {
  ...BIKES,
  ...signs,
  /**
   * Stretched to draw lines; the anchor is the starting point. The shape exceeds its box, so that
   * the edges stay sharp.
   */
  line: white(8, 8, shape(-1, -1, 9, -1, 9, 9, -1, 9), [0, 0.5]),
  disc: white(48, 48, disc(24, 24, 23)),
  ring: white(96, 96, (context) => {
    // The stroke reaches 3 beyond the radius of 43, which leaves 2 units free at the edge of the
    // box.
    context.lineWidth = 6;
    arc(48, 48, 43, 0, 2)(context);
  }),
  /** With soft edges, for dust and smoke. */
  puff: white(48, 48, (context) => {
    const soft = context.createRadialGradient(24, 24, 2, 24, 24, 24);
    soft.addColorStop(0, "#fff");
    soft.addColorStop(0.55, "#ffffffd0");
    soft.addColorStop(1, "#ffffff00");
    context.fillStyle = soft;
    context.fillRect(0, 0, 48, 48);
  }),
  flag: white(36, 24, shape(0, 0, 36, 10, 0, 22), [0, 0.2]),
  /** The tip points left, and the anchor is at the right end. */
  flame: white(40, 16, shape(40, 0, 0, 8, 40, 16), [1, 0.5]),
  arrow: white(16, 24, shape(0, 0, 16, 12, 0, 24), [0, 0.5]),
  balloon: white(44, 54, (context) => {
    context.beginPath();
    context.ellipse(22, 25, 20, 24, 0, 0, 2 * Math.PI);
    context.fill();
    shape(18, 53, 22, 47, 26, 53)(context);
  }),
  gate: chequered(8, 2, 8),
  tower: { ...chequered(1, 6, 8), anchor: [1, 1] as const },
  bush: white(
    72,
    56,
    (context) => {
      // The two lower discs end at 56, the bottom of the box, and the rectangle fills the hollows
      // between them, so the bush has a flat base at its anchor.
      for (const part of [disc(18, 38, 18), disc(52, 40, 16), disc(36, 26, 24)]) part(context);
      shape(2, 40, 68, 40, 68, 56, 2, 56)(context);
    },
    [0.5, 1],
  ),
  cactus: white(
    48,
    64,
    (context) => {
      // Each entry is x, y, width, height and corner radius: the trunk, then two arms, each with
      // its connecting piece. The trunk is 70 high in a box of 64, so its lower rounded corners
      // lie below the base.
      for (const box of [
        [18, 0, 13, 70, 6],
        [4, 18, 8, 24, 4],
        [8, 34, 14, 7, 0],
        [37, 10, 8, 22, 4],
        [28, 26, 14, 7, 0],
      ] as const) {
        const [x, y, width, height, corner] = box;
        context.beginPath();
        context.roundRect(x, y, width, height, corner);
        context.fill();
      }
    },
    [0.5, 1],
  ),
} satisfies Record<string, StampDrawing>;
