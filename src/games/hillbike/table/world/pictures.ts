/*
 * Describes the stamps for the bikes, their riders, the plants and the ghost. Each entry has a
 * size in pixels and a function that paints it on a canvas, and all but the ghost's two also name
 * an image file. The painters share `circle` and `line`, which set every canvas style they depend
 * on, so no painter relies on what the previous one left behind. Coordinates are pixels within the
 * stamp, with y pointing down.
 */
import type { BoardPicture } from "@/runtime/scene/pictures";
import type { StampDrawing } from "@/runtime/scene/stamps";
import { GAME_COLORS } from "@/runtime/tokens";
import type { Environment } from "../../course";
import { HILL_ASSETS } from "../hillTable";
import { landscapePictures } from "./landscape";
import { cssColor, RIDER_COLORS } from "./palette";
import { RIDER } from "./rig";

/* Everything is also drawn in code, so that a race can start before the images load. */

type Context = CanvasRenderingContext2D;

const file = (name: string) => `${HILL_ASSETS}${name}.webp`;

/**
 * The size has nearly the proportions of `BODY` (1.64 against 1.63), because the stamp is
 * stretched to those measures when it is put on the screen.
 */
const body = (look: number): StampDrawing => ({
  width: 128,
  height: 78,
  file: file(`chassis-${look}`),
  paint: (context) => paintChassis(context, cssColor(RIDER_COLORS[look]!)),
});
/**
 * The anchor is the hip, as a share of the size: 0.25 × 72 and 0.64 × 104 give about (18, 67),
 * close to where `paintRider` starts the leg and the back. Moving one without the other would lift
 * the rider off the saddle.
 */
const rider = (look: number): StampDrawing => ({
  width: 72,
  height: 104,
  anchor: [RIDER.hipX, RIDER.hipY],
  file: file(`rider-${look}`),
  paint: (context) => paintRider(context, cssColor(RIDER_COLORS[look]!)),
});

/**
 * The keys are the names passed to `marks.put`, such as "body0" in riders.ts, so they must be
 * renamed together.
 */
export const BIKES = {
  wheel: { width: 64, height: 64, file: file("wheel"), paint: paintWheel },
  body0: body(0),
  body1: body(1),
  body2: body(2),
  rider0: rider(0),
  rider1: rider(1),
  rider2: rider(2),
  /** Plants beside the course. */
  tree: {
    width: 60,
    height: 76,
    anchor: [0.5, 1] as const,
    file: file("forest-prop"),
    paint: (context: Context) => paintPlant(context, GAME_COLORS.boardJade, 28),
  },
  cactusPlant: {
    width: 60,
    height: 76,
    anchor: [0.5, 1] as const,
    file: file("desert-prop"),
    paint: (context: Context) => paintPlant(context, GAME_COLORS.actionEdge, 9),
  },
  /** In white, for the ghost of the best ride. */
  ghostBody: {
    width: 128,
    height: 78,
    paint: (context: Context) => paintChassis(context, "#fff", true),
  },
  ghostRider: {
    width: 72,
    height: 104,
    anchor: [RIDER.hipX, RIDER.hipY] as const,
    paint: (context: Context) => paintRider(context, "#fff", true),
  },
} satisfies Record<string, StampDrawing>;

export function environmentPictures(environment: Environment): BoardPicture[] {
  return landscapePictures(environment, HILL_ASSETS);
}

/**
 * Discs from large to small leave rings: a tyre 11 pixels wide, then a rim of 3. The crossed
 * spokes reach 18 pixels from the centre, which is inside the rim, and make the rotation visible.
 */
function paintWheel(context: Context): void {
  circle(context, 32, 32, 31, GAME_COLORS.frameShadow);
  circle(context, 32, 32, 20, GAME_COLORS.textLo);
  circle(context, 32, 32, 17, GAME_COLORS.frameInner);
  line(context, [32, 14, 32, 50], 3, GAME_COLORS.textLo);
  line(context, [14, 32, 50, 32], 3, GAME_COLORS.textLo);
}

function paintChassis(context: Context, tint: string, isPlain = false): void {
  // A plain drawing uses the tint for every part, so the ghost becomes a flat silhouette.
  const tone = (color: string) => (isPlain ? tint : color);
  line(context, [97, 20, 107, 66], 6, tone(GAME_COLORS.tileEdge));
  line(context, [45, 48, 22, 66], 7, tone(GAME_COLORS.frameInner));
  circle(context, 62, 52, 14, tone(GAME_COLORS.frameInner));
  line(context, [10, 30, 44, 34, 74, 28, 100, 30], 15, tint);
  line(context, [28, 27, 62, 30], 7, tone(GAME_COLORS.frameShadow));
  line(context, [88, 12, 100, 22], 5, tone(GAME_COLORS.frameShadow));
}

function paintRider(context: Context, tint: string, isPlain = false): void {
  const tone = (color: string) => (isPlain ? tint : color);
  line(context, [20, 66, 44, 72, 36, 96], 12, tone(GAME_COLORS.frameInner));
  line(context, [20, 64, 30, 36], 18, tint);
  line(context, [32, 40, 46, 54, 64, 50], 8, tint);
  circle(context, 38, 18, 15, tint);
  line(context, [42, 18, 52, 18], 9, tone(GAME_COLORS.frameShadow));
}

function paintPlant(context: Context, tint: string, breadth: number): void {
  line(context, [30, 74, 30, 40], 7, GAME_COLORS.boardDark);
  context.fillStyle = tint;
  context.beginPath();
  context.moveTo(30, 4);
  // `fill` closes the triangle by itself. A breadth of 28 spans x from 2 to 58 and stays within
  // the 60 pixels of the stamp.
  context.lineTo(30 + breadth, 60);
  context.lineTo(30 - breadth, 60);
  context.fill();
}

function circle(context: Context, x: number, y: number, radius: number, style: string): void {
  context.fillStyle = style;
  context.beginPath();
  context.arc(x, y, radius, 0, 2 * Math.PI);
  context.fill();
}

function line(context: Context, points: readonly number[], width: number, style: string): void {
  context.lineCap = "round";
  context.lineJoin = "round";
  context.lineWidth = width;
  context.strokeStyle = style;
  context.beginPath();
  // `points` holds x and y in turn. On an empty path the first `lineTo` only sets the starting
  // point, so no `moveTo` is needed.
  for (let at = 0; at < points.length; at += 2) context.lineTo(points[at]!, points[at + 1]!);
  context.stroke();
}
