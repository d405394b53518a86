/*
 * Paints the board, the tiles and their markings onto canvas contexts, each painter starting from
 * the top left corner of its own picture. The tile painters share TILE, FACE, BACK and EMBLEM, so
 * that a lock, ring or side mark fits when laid over a tile. Most shapes follow one pattern: box
 * starts a path, then a fill or an outline uses it.
 */
import { outline, shade } from "@/runtime/scene/canvasShapes";
import { GAME_COLORS, SEAT_PALETTE } from "@/runtime/tokens";
import { paintEmblem } from "./emblems";
import { BOARD, TILE } from "./layout";

type Context = CanvasRenderingContext2D;

const FELT = SEAT_PALETTE[2]!.dark;
const FACE = { height: 82, radius: 11 };
/** The height of the jade back that is visible below the ivory. */
const BACK = 8;
/**
 * The middle of the width, but 2 above the middle of the face, which is 82 high.
 */
const EMBLEM = { x: 46, y: 39 };
const BRASS = GAME_COLORS.boardHighlight;
const BRASS_EDGE = "#6d4c12";

export function paintBoard(context: Context): void {
  const { width, height } = BOARD;
  box(context, 0, 0, width, height, 12);
  context.fillStyle = "#0a1f1a";
  context.fill();
  context.globalAlpha = 0.8;
  context.fillStyle = FELT;
  context.fill();
  // The alpha must return to 1 here, or the shading and everything after it would be drawn too
  // faint.
  context.globalAlpha = 1;
  context.fillStyle = shade(context, 0, height, "rgb(255 255 255 / 0.1)", "rgb(0 0 0 / 0.28)");
  context.fill();
  // Moved in by 1, so that the line of width 2 lies fully inside the board.
  box(context, 1, 1, width - 2, height - 2, 11);
  outline(context, "rgb(246 248 255 / 0.14)", 2);
  paintOrnament(context);
}

/** Becomes visible when tiles are removed: a brass frame, and a flower in the middle. */
function paintOrnament(context: Context): void {
  const { width, height } = BOARD;
  const ink = "rgb(215 185 120 / 0.34)";
  box(context, 18, 18, width - 36, height - 36, 22);
  outline(context, ink, 2);
  context.save();
  context.translate(width / 2, height / 2);
  for (let petal = 0; petal < 12; petal++) {
    // The rotation adds up: twelve turns of 30 degrees make a full circle. The restore below
    // undoes both this and the shift to the middle.
    context.rotate(Math.PI / 6);
    context.beginPath();
    context.ellipse(0, -62, 17, 46, 0, 0, 2 * Math.PI);
    outline(context, ink, 2);
  }
  context.restore();
}

/** An ivory tile with a jade back. Without a kind, it is face down. */
export function paintTile(context: Context, kind: number | null): void {
  const { width } = TILE;
  // The shadow ends at 96, the bottom of the picture, and so shows 6 below the back, which ends at
  // 90.
  box(context, 2, 2 * BACK, width - 2, TILE.height - 2 * BACK, FACE.radius);
  context.fillStyle = "rgb(2 3 7 / 0.42)";
  context.fill();
  // The back is as large as the face but lies 8 lower. The face, painted later, covers all but
  // that strip.
  box(context, 0, BACK, width, FACE.height, FACE.radius);
  // The gradient is centred on the lower edge of the face, from 74 to 90, so the visible strip
  // gets its darker half.
  context.fillStyle = shade(context, FACE.height - BACK, FACE.height + BACK, "#39b688", "#0f5a45");
  context.fill();
  box(context, 0, 0, width, FACE.height, FACE.radius);
  context.fillStyle = shade(context, 0, FACE.height, "#fffaf0", "#f7ecd6", "#e9d5b0");
  context.fill();
  box(context, 1.5, 1.5, width - 3, FACE.height - 3, FACE.radius - 1.5);
  outline(context, shade(context, 0, FACE.height, "#ffffff", "rgb(150 112 52 / 0.35)"), 2);
  if (kind !== null) paintEmblem(context, kind, EMBLEM.x, EMBLEM.y);
  else paintBlank(context);
}

function paintBlank(context: Context): void {
  const side = 48;
  box(context, EMBLEM.x - side / 2, EMBLEM.y - side / 2, side, side, 9);
  context.fillStyle = "rgb(215 185 120 / 0.22)";
  context.fill();
  outline(context, GAME_COLORS.brass, 4);
}

export function paintLock(context: Context): void {
  // Darkens face and back, 90 high together, and leaves out the shadow below them.
  box(context, 0, 0, TILE.width, FACE.height + BACK, FACE.radius);
  context.fillStyle = "rgb(38 30 22 / 0.42)";
  context.fill();
  const [x, y] = [TILE.width - 16, FACE.height - 15];
  context.beginPath();
  // From pi to 0 the arc runs over the top and makes the bow of the lock. The two lines extend it
  // down into the body, which is painted afterwards and hides their ends.
  context.arc(x, y - 3, 4.5, Math.PI, 0);
  context.lineTo(x + 4.5, y);
  context.moveTo(x - 4.5, y - 3);
  context.lineTo(x - 4.5, y);
  outline(context, "rgb(255 250 240 / 0.85)", 2.5);
  box(context, x - 7.5, y - 1, 15, 11, 3);
  context.fillStyle = "rgb(255 250 240 / 0.85)";
  context.fill();
}

export function paintOpenSides(context: Context, left: boolean, right: boolean): void {
  context.lineCap = "round";
  context.beginPath();
  // A closed side gives null and no line. The lines stand at x = 6 and x = 92 - 6 = 86, at the
  // height of the emblem.
  for (const x of [left ? 6 : null, right ? TILE.width - 6 : null]) {
    if (x === null) continue;
    context.moveTo(x, EMBLEM.y - 10);
    context.lineTo(x, EMBLEM.y + 10);
  }
  outline(context, "#1c9a6c", 4);
}

export type Ring = "selected" | "hinted" | "lifted" | "glint";

/** A brass outline. The selected tile also has a tick, and the tiles of a hint have a dot. */
export function paintRing(context: Context, ring: Ring): void {
  const inset = 2.5;
  box(context, inset, inset, TILE.width - 5, FACE.height + BACK - 5, FACE.radius - 1);
  if (ring === "glint") {
    context.fillStyle = "rgb(255 212 106 / 0.4)";
    context.fill();
  }
  // The wide dark line goes first. The brass line of 4 on top leaves a dark edge of 1.5 on each
  // side.
  outline(context, BRASS_EDGE, 7);
  outline(context, BRASS, 4);
  if (ring === "selected" || ring === "hinted") paintBadge(context, ring === "selected");
}

/**
 * Tick and dot differ in size as well as shape, with a radius of 11 against 6, so the two rings
 * can be told apart without color.
 */
function paintBadge(context: Context, isTick: boolean): void {
  const [x, y] = [TILE.width - 15, 15];
  context.beginPath();
  context.arc(x, y, isTick ? 11 : 6, 0, 2 * Math.PI);
  context.fillStyle = BRASS;
  context.fill();
  outline(context, BRASS_EDGE, 2);
  if (!isTick) return;
  context.lineCap = "round";
  context.lineJoin = "round";
  context.beginPath();
  context.moveTo(x - 5, y);
  context.lineTo(x - 1, y + 4);
  context.lineTo(x + 5, y - 4);
  outline(context, "#3b2704", 3);
}

/**
 * Starting a new path matters: without it, the next fill would paint the earlier boxes again.
 */
function box(
  context: Context,
  x: number,
  y: number,
  width: number,
  height: number,
  radius: number,
) {
  context.beginPath();
  context.roundRect(x, y, width, height, radius);
}
