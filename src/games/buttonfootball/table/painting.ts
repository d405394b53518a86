/*
 * Paints the still parts of the table into one canvas texture, and exports the sizes and goal
 * rectangles behind it in board pixels. paintPitch hands drawPitch to ensureCanvasTexture, and
 * drawPitch lays the picture from back to front: band, wooden frame, grass, nets, markings, posts.
 * Later layers cover the edges of earlier ones, so the order of the calls matters. The helpers
 * share the context's state, above all globalAlpha, which is put back to 1 or restored after use.
 */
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
import { PITCH_COLORS } from "./look";
import { BOARD, PITCH, UNITS_PER_PX } from "./view";

type Context = CanvasRenderingContext2D;
type Corners = [x: number, y: number][];

/** In board pixels. */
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

export const GOALS = [PITCH.y - GOAL_DEPTH, BOTTOM].map((y) => ({
  x: POSTS[0],
  y,
  width: POSTS[1] - POSTS[0],
  height: GOAL_DEPTH,
}));

export const paintPitch = (scene: Engine.Scene) =>
  ensureCanvasTexture(scene, "bf-pitch", BOARD.width, BOARD.height, { paint: drawPitch });

/**
 * Leaves the path current without painting it, so a caller can add to it first, as drawMarkings
 * does with the halfway line.
 */
function polygon(context: Context, corners: Corners): void {
  tracePolygon(
    context,
    corners.map(([x, y]) => ({ x, y })),
  );
}

export function fillPolygon(context: Context, corners: Corners, fill: string): void {
  polygon(context, corners);
  context.fillStyle = fill;
  context.fill();
}

function drawPitch(context: Context): void {
  const { band, bandEdge, woodDark, wood, woodLight, brass, chalk, text } = PITCH_COLORS;
  context.fillStyle = band;
  context.fillRect(0, 0, BOARD.width, BAND_HEIGHT);
  context.fillStyle = bandEdge;
  context.fillRect(0, BAND_HEIGHT - 2, BOARD.width, 2);
  context.fillStyle = text;
  context.fillRect(MIDDLE.x - 12, BAND_HEIGHT / 2 - 2, 24, 4);

  // Builds the path alone; the caller paints it. The inset is taken off both sides, hence twice
  // from width and height, and the area starts below the band.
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
      // The larger dark circle goes first and is shifted, so it shows as a shadow around the chalk
      // one.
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
    // The extra half pixel hides seams between stripes with fractional edges; the next stripe
    // covers it. The minimum keeps the last stripe from running past the pitch.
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
  // sx and sy point from each corner into the pitch, so one body draws all four.
  for (const [x, sx] of [
    [PITCH.x, 1],
    [RIGHT, -1],
  ] as const) {
    for (const [y, sy] of [
      [PITCH.y, 1],
      [BOTTOM, -1],
    ] as const) {
      // Reaches one pixel beyond the grass so that no green rim is left; the thick outline below
      // hides the slanted seam.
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
  // A clip can be undone only by restore. Without this inner pair, the frame drawn later would
  // lose the outer half of its stroke.
  context.save();
  context.clip();
  context.beginPath();
  // Starts one height to the left, because the falling lines move right by that much on the way
  // down; otherwise the lower left corner would lack them.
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
      // For the bottom end the height is negative, which makes the rectangle grow upwards from the
      // edge.
      context.strokeRect(MIDDLE.x - width / 2, edge, width, depth * into);
    }
    // The 96 counts from the edge of the grass, and the line is already 7 inside it, so 89 remain.
    const spot = edge + (96 - LINE_INSET) * into;
    fillCircle(context, MIDDLE.x, spot, 3.5, chalk);
    // Canvas angles grow clockwise, so 0 to π is the lower half circle, facing the middle from the
    // top end; starting at π gives the upper half.
    const from = into === 1 ? 0 : Math.PI;
    arc(spot, 84, from + 0.62, from + Math.PI - 0.62);
  }
}
