/*
 * Paints the twelve tile pictures on a canvas. `paintEmblem` takes a kind, counted from 1, looks
 * up its colours and its shape builder, and layers dark outlines, gradient fills and thin details.
 * The builders create their `Path2D` objects when called, so loading the module creates none, and
 * each painting builds its paths anew.
 */
import { fillCircle } from "@/runtime/scene/canvasShapes";
import { GAME_COLORS, SEAT_PALETTE } from "@/runtime/tokens";

type Context = CanvasRenderingContext2D;

/** One picture within 27 units of its middle: a solid shape, and lines in its colour or on it. */
interface Emblem {
  solid?: Path2D;
  strokes?: Path2D;
  details?: Path2D;
}

const STROKE = 7;
/**
 * The visible width on one side. A stroke is centred on its path, so outlines are drawn with twice
 * this added.
 */
const OUTLINE = 2.5;

/** Paints the picture of a kind around a point; kinds in the same colour have unlike shapes. */
export function paintEmblem(context: Context, kind: number, x: number, y: number): void {
  // Colours repeat once the palette is used up, but a kind above the number of emblems has no
  // builder and fails on the next line.
  const { color, dark, soft } = SEAT_PALETTE[(kind - 1) % SEAT_PALETTE.length]!;
  const { solid, strokes, details } = EMBLEMS[kind - 1]!();
  context.save();
  context.translate(x, y);
  context.lineJoin = "round";
  context.lineCap = "round";
  const lit = context.createLinearGradient(-16, -26, 14, 26);
  // The stops lie at 0, 1/3, 2/3 and 1. The repeated colour keeps the middle third even.
  for (const [stop, tone] of [soft, color, color, dark].entries()) lit.addColorStop(stop / 3, tone);
  // The dark stroke, 7 + 2 × 2.5 = 12 wide, must come before the lit one, which leaves 2.5 of it
  // showing on each side.
  if (strokes) strokePath(context, strokes, dark, STROKE + 2 * OUTLINE);
  if (solid) {
    strokePath(context, solid, dark, 2 * OUTLINE);
    context.fillStyle = lit;
    context.fill(solid);
  }
  if (strokes) strokePath(context, strokes, lit, STROKE);
  if (details) strokePath(context, details, dark, 2.5);
  if (kind === FLOWER) paintHeart(context, dark);
  context.restore();
}

function strokePath(context: Context, path: Path2D, style: string | CanvasGradient, width: number) {
  context.strokeStyle = style;
  context.lineWidth = width;
  context.stroke(path);
}

/**
 * The position of the flower in `EMBLEMS`, counted from 1. It must follow if the list is
 * reordered.
 */
const FLOWER = 4;

function paintHeart(context: Context, dark: string): void {
  fillCircle(context, 0, 0, 9, dark);
  fillCircle(context, 0, 0, 7, GAME_COLORS.brass);
  fillCircle(context, -2, -2, 2.5, "rgb(255 255 255 / 0.55)");
}

const shape = (solid: string, details?: string) => (): Emblem => ({
  solid: new Path2D(solid),
  ...(details && { details: new Path2D(details) }),
});

/** Discs around the middle, the first one at this angle. */
const discs = (count: number, ring: number, radius: number, turn: number) => (): Emblem => {
  const solid = new Path2D();
  for (let disc = 0; disc < count; disc++) {
    const angle = turn + (disc / count) * 2 * Math.PI;
    const [x, y] = [Math.cos(angle) * ring, Math.sin(angle) * ring];
    // Moves to the start of the circle first; otherwise `arc` would join it to the previous disc
    // with a straight line.
    solid.moveTo(x + radius, y);
    solid.arc(x, y, radius, 0, 2 * Math.PI);
  }
  return { solid };
};

function star(): Emblem {
  const points = Array.from({ length: 10 }, (_, point) => {
    // Ten points, 36° apart and starting at the top, alternate between tips at 27 and notches at
    // 12.
    const [angle, radius] = [(point / 5 - 0.5) * Math.PI, point % 2 === 0 ? 27 : 12];
    return `${Math.cos(angle) * radius} ${Math.sin(angle) * radius}`;
  });
  return { solid: new Path2D(`M${points.join("L")}Z`) };
}

function sun(): Emblem {
  const rays = Array.from({ length: 8 }, (_, ray) => {
    const [x, y] = [Math.cos((ray * Math.PI) / 4), Math.sin((ray * Math.PI) / 4)];
    return `M${x * 21} ${y * 21}L${x * 25} ${y * 25}`;
  });
  const solid = new Path2D();
  solid.arc(0, 0, 14, 0, 2 * Math.PI);
  return { solid, strokes: new Path2D(rays.join("")) };
}

function clover(): Emblem {
  const { solid } = discs(4, 11 * Math.SQRT2, 12, Math.PI / 4)();
  // The four discs sit at (±11, ±11) with radius 12 and leave a hole in the middle, which this
  // square fills.
  solid!.rect(-8, -8, 16, 16);
  solid!.addPath(new Path2D("M-3 4C1 14 4 21 9 28L14 25C9 18 6 11 4 2Z"));
  return { solid: solid! };
}

const wave = (y: number) => `M-24 ${y + 4}L-12 ${y - 5} 0 ${y + 4} 12 ${y - 5} 24 ${y + 4}`;

/** Leaf, sun, drop, flower, moon, star, diamond, lightning, heart, crown, clover, waves. */
const EMBLEMS: readonly (() => Emblem)[] = [
  shape("M-20 21C-27-6-8-25 24-25 26 6 8 27-20 21Z", "M-24 25 12-13M-7 8-8-8M-7 8 9 8"),
  sun,
  shape("M0-27C6-16 18-4 18 8A18 18 0 0 1-18 8C-18-4-6-16 0-27Z"),
  discs(5, 16, 10, -Math.PI / 2),
  shape("M9-26A26 26 0 1 0 25 10 21 21 0 0 1 9-26Z"),
  star,
  shape("M0-27 24 0 0 27-24 0Z", "M-24 0H24M0-27-8 0 0 27 8 0Z"),
  shape("M8-27-19 5-4 5-8 27 19-7 4-7Z"),
  shape("M0 25C-34 2-28-23-13-23-6-23-1-19 0-13 1-19 6-23 13-23 28-23 34 2 0 25Z"),
  shape("M-22 20-26-15-12-3 0-24 12-3 26-15 22 20Z", "M-22 11H22"),
  clover,
  () => ({ strokes: new Path2D([-16, 1, 18].map(wave).join("")) }),
];
