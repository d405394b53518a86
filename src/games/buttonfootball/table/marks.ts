import type { Engine } from "@/runtime/engine/engine";
import { fillCircle, outline } from "@/runtime/scene/canvasShapes";
import { paintStampSheet, type StampDrawing, type Stamps } from "@/runtime/scene/stamps";
import type { Point } from "../pitch";
import { INKS, PITCH_COLORS, TEAM_MARKS, TEAMS } from "./look";
import { BALL_PX, DISC_PX, fillPolygon } from "./painting";

/**
 * Drawings for everything that changes on the pitch. They share one texture, so that a frame is
 * drawn in a single batch.
 */

type Context = CanvasRenderingContext2D;

export type Marks = Stamps<keyof typeof MARKS>;

const WHITE = "#ffffff";
const DISC_SIZE = 70;
const BALL_SIZE = 38;
export const PLAQUE = { width: 148, height: 49, radius: 12 };
/** Space for the plaque's outline, half of which is outside its edge. */
const PLAQUE_ROOM = 2;
const EMBLEM_PX = 19;
const RING_PX = DISC_PX + 5;
const RING_ROOM = 2;
const SIGHT_PX = DISC_PX + 9;
/** The distance between the centres of two dots. */
export const DOT_GAP = 16;
const DOT_PX = 4.6;
/** Long rows of dots are composed of these, so that a guide needs only a few images. */
const PARTS = [16, 8, 4, 2, 1] as const;
/** The radius of the ring that shows the power of a pull. */
const GAUGE_PX = DISC_PX + 10;
const GAUGE_WIDTH = 7;
const WHOLE_GAUGE = 100;

const MARKS = {
  disc0: disc(0, false),
  keeper0: disc(0, true),
  disc1: disc(1, false),
  keeper1: disc(1, true),
  ball: square(BALL_SIZE, paintBall),
  plaque0: plaque(0),
  plaque1: plaque(1),
  /** Marks the team whose turn it is. */
  turn: onPlaque((context) => outline(context, PITCH_COLORS.brass, 4)),
  ring: square(2 * (RING_PX + RING_ROOM), (context) => ring(context, RING_PX, 3)),
  /** Marks where a disc stops if it hits nothing. */
  rest: square(2 * (BALL_PX + 3), (context) => ring(context, BALL_PX + 1.5, 3)),
  sight: square(2 * (SIGHT_PX + 8), (context) => {
    ring(context, SIGHT_PX, 5, PITCH_COLORS.brass);
    for (let side = 0; side < 4; side += 1) {
      context.rotate(Math.PI / 2);
      context.fillStyle = PITCH_COLORS.brass;
      context.fillRect(SIGHT_PX, -2.5, 8, 5);
    }
  }),
  gauge: square(2 * (GAUGE_PX + GAUGE_WIDTH), (context) => ring(context, GAUGE_PX, GAUGE_WIDTH)),
  gauge16: gauge(16),
  gauge8: gauge(8),
  gauge4: gauge(4),
  gauge2: gauge(2),
  gauge1: gauge(1),
  spark: square(18, (context) => fillCircle(context, 0, 0, 9, WHITE)),
  dots16: dots(16),
  dots8: dots(8),
  dots4: dots(4),
  dots2: dots(2),
  dots1: dots(1),
  arrow: fromStart(10, 16, (context) =>
    fillPolygon(
      context,
      [
        [10, 8],
        [0, 0],
        [0, 16],
      ],
      WHITE,
    ),
  ),
  line: fromStart(16, 16, (context) => {
    context.fillStyle = WHITE;
    context.fillRect(0, 0, 16, 16);
  }),
} satisfies Record<string, StampDrawing>;

export const paintMarks = (scene: Engine.Scene) => paintStampSheet(scene, "bf-marks", MARKS);

export function putMark(
  marks: Marks,
  name: keyof typeof MARKS,
  x: number,
  y: number,
  tint?: number,
  alpha?: number,
  rotation?: number,
): void {
  const { width, height } = MARKS[name];
  marks.put(name, x, y, width, height, tint, alpha, rotation);
}

export function putRing(
  marks: Marks,
  x: number,
  y: number,
  radius: number,
  tint: number,
  alpha: number,
): void {
  const size = (MARKS.ring.width * radius) / RING_PX;
  marks.put("ring", x, y, size, size, tint, alpha);
}

export function putLine(
  marks: Marks,
  [x, y]: Readonly<Point>,
  [toX, toY]: Readonly<Point>,
  width: number,
  tint: number,
  alpha: number,
): void {
  const length = Math.hypot(toX - x, toY - y);
  marks.put("line", x, y, length, width, tint, alpha, Math.atan2(toY - y, toX - x));
}

/** Draws dots along a path. Their distance stays the same around corners. */
export function putDots(marks: Marks, way: readonly Point[], tint: number, alpha: number): void {
  let next = DOT_GAP;
  for (let index = 1; index < way.length; index += 1) {
    const [x, y] = way[index - 1]!;
    const [toX, toY] = way[index]!;
    const length = Math.hypot(toX - x, toY - y);
    const angle = Math.atan2(toY - y, toX - x);
    for (const row of PARTS) {
      while (next + (row - 1) * DOT_GAP <= length) {
        const start = next - DOT_GAP / 2;
        const [startX, startY] = [x + Math.cos(angle) * start, y + Math.sin(angle) * start];
        putMark(marks, `dots${row}`, startX, startY, tint, alpha, angle);
        next += row * DOT_GAP;
      }
    }
    next -= length;
  }
}

/** Shows the power of a pull, clockwise from the top. */
export function putGauge(marks: Marks, x: number, y: number, share: number, tint: number): void {
  putMark(marks, "gauge", x, y, INKS.ink, 0.35);
  const all = Math.round(share * WHOLE_GAUGE);
  let done = 0;
  for (const part of PARTS) {
    for (; done + part <= all; done += part) {
      putMark(marks, `gauge${part}`, x, y, tint, 1, (2 * Math.PI * done) / WHOLE_GAUGE);
    }
  }
}

/** A drawing whose origin is its centre. */
function square(size: number, paint: (context: Context) => void): StampDrawing {
  return {
    width: size,
    height: size,
    paint(context) {
      context.translate(size / 2, size / 2);
      paint(context);
    },
  };
}

/** A drawing that is placed by its left end, and extends to the right until it is rotated. */
function fromStart(width: number, height: number, paint: (context: Context) => void): StampDrawing {
  return { width, height, anchor: [0, 0.5], paint };
}

function dots(count: number): StampDrawing {
  return fromStart(count * DOT_GAP, 10, (context) => {
    for (let dot = 0.5; dot < count; dot += 1) fillCircle(context, dot * DOT_GAP, 5, DOT_PX, WHITE);
  });
}

/**
 * An arc of `count` hundredths of the ring, clockwise from the top. It is placed by the ring's
 * centre.
 */
function gauge(count: number): StampDrawing {
  const size = GAUGE_PX + GAUGE_WIDTH;
  return {
    width: size,
    height: size,
    anchor: [0, 1],
    paint(context) {
      const up = -Math.PI / 2;
      context.beginPath();
      // Slightly longer, to avoid a gap before the next part.
      context.arc(0, size, GAUGE_PX, up, up + (2 * Math.PI * count) / WHOLE_GAUGE + 0.02);
      outline(context, WHITE, GAUGE_WIDTH);
    },
  };
}

function ring(context: Context, radius: number, width: number, color = WHITE): void {
  context.beginPath();
  context.arc(0, 0, radius, 0, 2 * Math.PI);
  outline(context, color, width);
}

function onPlaque(paint: (context: Context) => void): StampDrawing {
  const { width, height, radius } = PLAQUE;
  return {
    width: width + 2 * PLAQUE_ROOM,
    height: height + 2 * PLAQUE_ROOM,
    paint(context) {
      context.beginPath();
      context.roundRect(PLAQUE_ROOM, PLAQUE_ROOM, width, height, radius);
      paint(context);
    },
  };
}

/** A team's emblem on the outer half of the plaque. The score is on the inner half. */
function plaque(seat: 0 | 1): StampDrawing {
  const { color, dark, soft } = TEAMS[seat];
  return onPlaque((context) => {
    context.fillStyle = dark;
    context.fill();
    context.globalAlpha = 0.64;
    outline(context, soft, 2);
    context.globalAlpha = 1;
    const middle = PLAQUE_ROOM + PLAQUE.width / 2 + (seat === 0 ? -42 : 42);
    const height = PLAQUE_ROOM + PLAQUE.height / 2;
    fillCircle(context, middle, height, EMBLEM_PX, color);
    drawEmblem(context, seat, middle, height, 13);
  });
}

/** `size` is half the emblem's height in pixels. */
function drawEmblem(context: Context, seat: 0 | 1, x: number, y: number, size: number): void {
  const scale = size / 10;
  context.save();
  context.translate(x - 12 * scale, y - 12 * scale);
  context.scale(scale, scale);
  context.fillStyle = PITCH_COLORS.chalk;
  context.fill(new Path2D(TEAM_MARKS[seat]));
  context.restore();
}

function disc(seat: 0 | 1, isKeeper: boolean): StampDrawing {
  const { color, dark, soft } = TEAMS[seat];
  const { ink, chalk } = PITCH_COLORS;
  const face = -1.5;
  const arc = (context: Context, y: number, radius: number, from = 0, to = 2 * Math.PI) => {
    context.beginPath();
    context.arc(0, y, radius, from, to);
  };
  return square(DISC_SIZE, (context) => {
    context.globalAlpha = 0.55;
    fillCircle(context, 2, 4, DISC_PX, ink);
    context.globalAlpha = 1;
    fillCircle(context, 0, 0, DISC_PX, dark);
    arc(context, 0, 28.5);
    outline(context, soft, 2.5);
    fillCircle(context, 0, face, 25, color);
    context.globalAlpha = 0.82;
    arc(context, face, 23, 3.55, 5.38);
    outline(context, soft, 3.5);
    context.globalAlpha = 1;
    if (isKeeper) {
      arc(context, face, 20);
      outline(context, chalk, 3.2);
    }
    drawEmblem(context, seat, 0, -0.5, isKeeper ? 13 : 17);
  });
}

function paintBall(context: Context): void {
  const { ink, text, ballPatch } = PITCH_COLORS;
  const patch = (x: number, y: number, radius: number) => {
    const corners = Array.from({ length: 5 }, (_, corner): [number, number] => {
      const angle = (corner * 2 * Math.PI) / 5;
      return [x + Math.sin(angle) * radius, y - Math.cos(angle) * radius];
    });
    fillPolygon(context, corners, ballPatch);
  };
  context.globalAlpha = 0.35;
  fillCircle(context, 1.5, 2.5, 15, ink);
  context.globalAlpha = 1;
  fillCircle(context, 0, 0, 16, text);
  patch(0, 0, 5.7);
  for (let side = 0; side < 5; side += 1) {
    const angle = ((36 + 72 * side) * Math.PI) / 180;
    patch(12 * Math.sin(angle), -12 * Math.cos(angle), 3);
  }
  context.globalAlpha = 0.88;
  ring(context, 16, 2, ink);
}
