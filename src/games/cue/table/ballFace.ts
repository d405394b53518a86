import { fillCircle } from "@/runtime/scene/canvasShapes";
import { GAME_COLORS, GAME_FONT_FAMILY } from "@/runtime/tokens";
import { type Axis, axesOf, type Pose } from "./pose";

type Context = CanvasRenderingContext2D;

/**
 * `marking` 0 is a plain ball; other values are the ball's number. From 9 on the ball also has a
 * stripe.
 */
export interface BallAppearance {
  color: string;
  marking: number;
}

const { tileIvory, frameShadow, textHi } = GAME_COLORS;
const STRIPED_FROM = 9;
/**
 * Sizes of the white caps (at the poles, and behind the number), as the cosine of their angular
 * radius.
 */
const POLE = 0.55;
const PATCH = 0.87;
/**
 * If a number faces the viewer by less than this cosine, it is too distorted to read and isn't
 * drawn.
 */
const READABLE = 0.15;
const RIM_POINTS = 20;
/** Size of the cached canvas for each number. */
const NUMBER_PX = 64;
const written = new Map<number, HTMLCanvasElement>();

/**
 * Paints a ball in its current rotation on a square of `size`. `light` comes from `paintBallLight`.
 */
export function paintBallFace(
  context: Context,
  { color, marking }: BallAppearance,
  pose: Pose,
  light: CanvasImageSource,
  size: number,
): void {
  const radius = size / 2 - 1;
  context.clearRect(0, 0, size, size);
  context.save();
  context.beginPath();
  context.arc(size / 2, size / 2, radius, 0, 2 * Math.PI);
  context.clip();
  context.fillStyle = color;
  context.fillRect(0, 0, size, size);
  if (marking > 0) {
    context.translate(size / 2, size / 2);
    context.scale(radius, radius);
    context.fillStyle = tileIvory;
    const [right, down, front] = axesOf(pose);
    if (marking >= STRIPED_FROM) {
      paintCap(context, down, POLE);
      paintCap(context, opposite(down), POLE);
    }
    paintNumber(context, marking, right, down, front);
    paintNumber(context, marking, opposite(right), down, opposite(front));
  }
  context.restore();
  context.drawImage(light, 0, 0, size, size);
}

const opposite = ([x, y, z]: Axis): Axis => [-x, -y, -z];

function paintNumber(context: Context, number: number, right: Axis, down: Axis, at: Axis): void {
  paintCap(context, at, PATCH);
  if (at[2] <= READABLE) return;
  context.save();
  const [x, y] = [0.96 * at[0], 0.96 * at[1]];
  context.transform(right[0], right[1], down[0], down[1], x, y);
  context.drawImage(writtenNumber(number), -0.5, -0.5, 1, 1);
  context.restore();
}

/** Drawing text is slower than everything else here, so each number is cached. */
function writtenNumber(number: number): HTMLCanvasElement {
  const known = written.get(number);
  if (known) return known;
  const picture = document.createElement("canvas");
  written.set(number, picture);
  picture.width = NUMBER_PX;
  picture.height = NUMBER_PX;
  const context = picture.getContext("2d", { willReadFrequently: true })!;
  context.font = `700 ${number > 9 ? 34 : 40}px ${GAME_FONT_FAMILY}`;
  context.textAlign = "center";
  context.textBaseline = "middle";
  context.fillStyle = frameShadow;
  context.fillText(`${number}`, NUMBER_PX / 2, NUMBER_PX / 2 + 2);
  return picture;
}

/** Fills the visible part of the cap around an axis, on a ball of radius 1. */
function paintCap(context: Context, [x, y, z]: Axis, cosine: number): void {
  const reach = Math.sqrt(1 - cosine ** 2);
  if (z <= -reach) return;
  const flat = Math.hypot(x, y);
  const turn = Math.atan2(y, x);
  context.beginPath();
  if (z >= reach) {
    context.ellipse(cosine * x, cosine * y, reach * z, reach, turn, 0, 2 * Math.PI);
  } else {
    // Where the cap's edge is behind the ball, the ball's outline takes its place.
    const seen = Math.acos(clampUnit((-cosine * z) / (reach * flat)));
    for (let point = 0; point <= RIM_POINTS; point += 1) {
      const along = seen * ((2 * point) / RIM_POINTS - 1);
      const out = cosine * flat - reach * z * Math.cos(along);
      const aside = reach * Math.sin(along);
      context.lineTo(
        out * Math.cos(turn) - aside * Math.sin(turn),
        out * Math.sin(turn) + aside * Math.cos(turn),
      );
    }
    const edge = Math.acos(clampUnit(cosine / flat));
    context.arc(0, 0, 1, turn + edge, turn - edge, true);
  }
  context.fill();
}

const clampUnit = (value: number) => Math.min(1, Math.max(-1, value));

const withAlpha = (color: string, alpha: number) => color + alpha.toString(16).padStart(2, "0");

/** Light from the upper left. It is drawn over the rotated face, because it doesn't rotate. */
export function paintBallLight(context: Context, size: number): void {
  const radius = size / 2 - 1;
  const middle = size / 2;
  const shade = context.createRadialGradient(
    middle - 0.3 * radius,
    middle - 0.36 * radius,
    0.1 * radius,
    middle,
    middle,
    radius,
  );
  for (const [at, alpha] of [
    [0, 0],
    [0.6, 0x10],
    [0.86, 0x58],
    [1, 0xc8],
  ] as const) {
    shade.addColorStop(at, withAlpha(frameShadow, alpha));
  }
  fillCircle(context, middle, middle, radius, shade);
  context.save();
  context.beginPath();
  context.arc(middle, middle, radius, 0, 2 * Math.PI);
  context.clip();
  const glow = (dx: number, dy: number, reach: number, ...stops: [at: number, alpha: number][]) => {
    const [x, y] = [middle + dx * radius, middle + dy * radius];
    const light = context.createRadialGradient(x, y, 0, x, y, reach * radius);
    for (const [at, alpha] of stops) light.addColorStop(at, withAlpha(textHi, alpha));
    fillCircle(context, x, y, reach * radius, light);
  };
  glow(0.42, 0.5, 0.5, [0, 0x22], [1, 0]);
  glow(-0.36, -0.42, 0.66, [0, 0x9c], [0.5, 0x2a], [1, 0]);
  glow(-0.4, -0.46, 0.17, [0, 0xf4], [0.6, 0x90], [1, 0]);
  context.restore();
  context.beginPath();
  context.arc(middle, middle, radius - 0.5, 0, 2 * Math.PI);
  // On phones the balls are small, and the outline separates them from the cloth.
  context.lineWidth = Math.max(1, size / 16);
  context.strokeStyle = withAlpha(textHi, 0x9c);
  context.stroke();
}
