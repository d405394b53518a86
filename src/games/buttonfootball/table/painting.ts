import type { Engine } from "@/runtime/engine/engine";
import { fillCircle, outline, tracePolygon } from "@/runtime/scene/canvasShapes";
import { ensureCanvasTexture } from "@/runtime/scene/canvasTexture";
import {
  BALL_RADIUS,
  CORNER_CUT,
  DISC_RADIUS,
  NET_DEPTH,
  POST_LEFT_X,
  POST_RIGHT_X,
} from "../pitch";
import { PITCH_COLORS, TEAM_MARKS, TEAMS } from "./look";
import { BOARD, PITCH, UNITS_PER_PX } from "./view";

type Context = CanvasRenderingContext2D;
type Corners = [x: number, y: number][];

/** On the board. */
export const DISC_PX = DISC_RADIUS / UNITS_PER_PX;
export const BALL_PX = BALL_RADIUS / UNITS_PER_PX;
export const BAND_HEIGHT = 64;
const CUT = CORNER_CUT / UNITS_PER_PX;
const RIGHT = PITCH.x + PITCH.width;
const BOTTOM = PITCH.y + PITCH.height;
const MIDDLE = { x: PITCH.x + PITCH.width / 2, y: PITCH.y + PITCH.height / 2 };
const GOAL_DEPTH = NET_DEPTH / UNITS_PER_PX;
const POSTS = [POST_LEFT_X, POST_RIGHT_X].map((x) => PITCH.x + x / UNITS_PER_PX) as [
  number,
  number,
];

/** Both goals on the board, the upper one first. */
export const GOALS = [PITCH.y - GOAL_DEPTH, BOTTOM].map((y) => ({
  x: POSTS[0],
  y,
  width: POSTS[1] - POSTS[0],
  height: GOAL_DEPTH,
}));

const DISC_SIZE = 70;
const FLASH_SIZE = 18;
const BALL_SIZE = 38;

export const paintPitch = (scene: Engine.Scene) =>
  ensureCanvasTexture(scene, "bf-pitch", BOARD.width, BOARD.height, { paint: drawPitch });

export const paintDisc = (scene: Engine.Scene, seat: 0 | 1, isKeeper: boolean) =>
  ensureCanvasTexture(scene, `bf-disc-${seat}${isKeeper ? "-keeper" : ""}`, DISC_SIZE, DISC_SIZE, {
    paint: (context) => drawDisc(context, seat, isKeeper),
  });

export const paintBall = (scene: Engine.Scene) =>
  ensureCanvasTexture(scene, "bf-ball", BALL_SIZE, BALL_SIZE, { paint: drawBall });

/** What lights up where something was touched, in white. */
export const paintFlash = (scene: Engine.Scene) =>
  ensureCanvasTexture(scene, "bf-flash", FLASH_SIZE, FLASH_SIZE, {
    paint: (context) => fillCircle(context, FLASH_SIZE / 2, FLASH_SIZE / 2, FLASH_SIZE / 2, "#fff"),
  });

export const paintEmblem = (scene: Engine.Scene, seat: 0 | 1) =>
  ensureCanvasTexture(scene, `bf-emblem-${seat}`, 38, 38, {
    paint(context) {
      fillCircle(context, 19, 19, 19, TEAMS[seat].color);
      drawEmblem(context, seat, 19, 19, 13);
    },
  });

function polygon(context: Context, corners: Corners): void {
  tracePolygon(
    context,
    corners.map(([x, y]) => ({ x, y })),
  );
}

function fillPolygon(context: Context, corners: Corners, fill: string): void {
  polygon(context, corners);
  context.fillStyle = fill;
  context.fill();
}

function drawPitch(context: Context): void {
  const { band, bandEdge, woodDark, wood, woodLight, brass, chalk } = PITCH_COLORS;
  context.fillStyle = band;
  context.fillRect(0, 0, BOARD.width, BAND_HEIGHT);
  context.fillStyle = bandEdge;
  context.fillRect(0, BAND_HEIGHT - 2, BOARD.width, 2);

  const frame = (inset: number, radius: number) => {
    const [width, height] = [BOARD.width - 2 * inset, BOARD.height - BAND_HEIGHT - 2 * inset];
    context.beginPath();
    context.roundRect(inset, BAND_HEIGHT + inset, width, height, radius);
  };
  frame(0, 28);
  context.fillStyle = woodDark;
  context.fill();
  frame(4, 24);
  context.fillStyle = wood;
  context.fill();
  frame(5, 24);
  context.globalAlpha = 0.88;
  outline(context, woodLight, 3);
  context.globalAlpha = 1;

  for (const x of [13, BOARD.width - 13]) {
    context.beginPath();
    context.moveTo(x, 106);
    context.lineTo(x, 1074);
    outline(context, woodDark, 3);
    for (const y of [360, 590, 820]) {
      const diamond: Corners = [
        [x, y - 9],
        [x + 4, y],
        [x, y + 9],
        [x - 4, y],
      ];
      fillPolygon(context, diamond, brass);
    }
  }

  drawGrass(context);
  for (const goal of GOALS) drawNet(context, goal);
  context.globalAlpha = 0.85;
  drawMarkings(context);
  context.globalAlpha = 1;
  for (const y of [PITCH.y, BOTTOM]) {
    for (const x of POSTS) {
      fillCircle(context, x + 1, y + 2, 7, woodDark);
      fillCircle(context, x, y, 6, chalk);
    }
  }
}

function drawGrass(context: Context): void {
  const { grass, grassStripe, chalk, wood, woodDark, brass } = PITCH_COLORS;
  const band = PITCH.height / 10;
  for (let index = 0; index < 10; index += 1) {
    const top = PITCH.y + band * index;
    context.fillStyle = index % 2 === 0 ? grass : grassStripe;
    context.fillRect(PITCH.x, top, PITCH.width, Math.min(band + 0.5, BOTTOM - top));
    context.globalAlpha = 0.036;
    const chevron: Corners = [
      [PITCH.x, top],
      [MIDDLE.x, top + band / 2],
      [RIGHT, top],
      [RIGHT, top + band / 2],
      [MIDDLE.x, top + band],
      [PITCH.x, top + band / 2],
    ];
    fillPolygon(context, chevron, chalk);
    context.globalAlpha = 1;
  }
  for (const [x, sx] of [
    [PITCH.x, 1],
    [RIGHT, -1],
  ] as const) {
    for (const [y, sy] of [
      [PITCH.y, 1],
      [BOTTOM, -1],
    ] as const) {
      const corner: Corners = [
        [x - sx, y - sy],
        [x + CUT * sx, y - sy],
        [x - sx, y + CUT * sy],
      ];
      fillPolygon(context, corner, wood);
      context.beginPath();
      context.moveTo(x + CUT * sx, y);
      context.lineTo(x, y + CUT * sy);
      outline(context, woodDark, 5);
      const [headX, headY] = [x + 2 * sx, y + 2 * sy];
      fillCircle(context, headX, headY, 5, brass);
      context.beginPath();
      context.moveTo(headX - 2, headY + 2);
      context.lineTo(headX + 2, headY - 2);
      outline(context, woodDark, 2);
    }
  }
}

function drawNet(context: Context, { x, y, width, height }: (typeof GOALS)[number]): void {
  const { netShade, net, chalk } = PITCH_COLORS;
  context.save();
  context.beginPath();
  context.rect(x, y, width, height);
  context.fillStyle = netShade;
  context.fill();
  context.save();
  context.clip();
  context.beginPath();
  for (let at = x - height; at < x + width; at += 18) {
    context.moveTo(at, y);
    context.lineTo(at + height, y + height);
    context.moveTo(at + height, y);
    context.lineTo(at, y + height);
  }
  context.globalAlpha = 0.63;
  outline(context, net, 2);
  context.restore();
  context.beginPath();
  context.rect(x, y, width, height);
  context.globalAlpha = 0.92;
  outline(context, chalk, 5);
  context.restore();
}

/** So far within the edge of the pitch its outline runs. */
const LINE_INSET = 7;

function drawMarkings(context: Context): void {
  const { chalk } = PITCH_COLORS;
  const [left, right] = [PITCH.x + LINE_INSET, RIGHT - LINE_INSET];
  const [top, bottom] = [PITCH.y + LINE_INSET, BOTTOM - LINE_INSET];
  const cut = CUT - LINE_INSET * (2 - Math.SQRT2);
  polygon(context, [
    [left + cut, top],
    [right - cut, top],
    [right, top + cut],
    [right, bottom - cut],
    [right - cut, bottom],
    [left + cut, bottom],
    [left, bottom - cut],
    [left, top + cut],
  ]);
  context.moveTo(left, MIDDLE.y);
  context.lineTo(right, MIDDLE.y);
  outline(context, chalk, 3);
  const arc = (y: number, radius: number, from: number, to: number) => {
    context.beginPath();
    context.arc(MIDDLE.x, y, radius, from, to);
    outline(context, chalk, 3);
  };
  arc(MIDDLE.y, 100, 0, 2 * Math.PI);
  fillCircle(context, MIDDLE.x, MIDDLE.y, 4, chalk);
  for (const [edge, into] of [
    [top, 1],
    [bottom, -1],
  ] as const) {
    for (const [width, depth] of [
      [344, 144],
      [168, 50],
    ] as const) {
      context.strokeStyle = chalk;
      context.lineWidth = 3;
      context.strokeRect(MIDDLE.x - width / 2, edge, width, depth * into);
    }
    const spot = edge + (96 - LINE_INSET) * into;
    fillCircle(context, MIDDLE.x, spot, 3.5, chalk);
    const from = into === 1 ? 0 : Math.PI;
    arc(spot, 84, from + 0.62, from + Math.PI - 0.62);
  }
}

/** An emblem of so many pixels from its middle to the top. */
function drawEmblem(context: Context, seat: 0 | 1, x: number, y: number, size: number): void {
  const scale = size / 10;
  context.save();
  context.translate(x - 12 * scale, y - 12 * scale);
  context.scale(scale, scale);
  context.fillStyle = PITCH_COLORS.chalk;
  context.fill(new Path2D(TEAM_MARKS[seat]));
  context.restore();
}

function drawDisc(context: Context, seat: 0 | 1, isKeeper: boolean): void {
  const { color, dark, soft } = TEAMS[seat];
  const { ink, chalk } = PITCH_COLORS;
  const middle = DISC_SIZE / 2;
  const face = middle - 1.5;
  const ring = (y: number, radius: number, from = 0, to = 2 * Math.PI) => {
    context.beginPath();
    context.arc(middle, y, radius, from, to);
  };
  context.globalAlpha = 0.55;
  fillCircle(context, middle + 2, middle + 4, DISC_PX, ink);
  context.globalAlpha = 1;
  fillCircle(context, middle, middle, DISC_PX, dark);
  ring(middle, 28.5);
  outline(context, soft, 2.5);
  fillCircle(context, middle, face, 25, color);
  context.globalAlpha = 0.82;
  ring(face, 23, 3.55, 5.38);
  outline(context, soft, 3.5);
  context.globalAlpha = 1;
  if (isKeeper) {
    ring(face, 20);
    outline(context, chalk, 3.2);
  }
  drawEmblem(context, seat, middle, middle - 0.5, isKeeper ? 13 : 17);
}

function drawBall(context: Context): void {
  const { ink, text, ballPatch } = PITCH_COLORS;
  const middle = BALL_SIZE / 2;
  const patch = (x: number, y: number, radius: number) => {
    const corners = Array.from({ length: 5 }, (_, corner): [number, number] => {
      const angle = (corner * 2 * Math.PI) / 5;
      return [x + Math.sin(angle) * radius, y - Math.cos(angle) * radius];
    });
    fillPolygon(context, corners, ballPatch);
  };
  context.globalAlpha = 0.35;
  fillCircle(context, middle + 1.5, middle + 2.5, 15, ink);
  context.globalAlpha = 1;
  fillCircle(context, middle, middle, 16, text);
  patch(middle, middle, 5.7);
  for (let side = 0; side < 5; side += 1) {
    const angle = ((36 + 72 * side) * Math.PI) / 180;
    patch(middle + 12 * Math.sin(angle), middle - 12 * Math.cos(angle), 3);
  }
  context.globalAlpha = 0.88;
  context.beginPath();
  context.arc(middle, middle, 16, 0, 2 * Math.PI);
  outline(context, ink, 2);
  context.globalAlpha = 1;
}
