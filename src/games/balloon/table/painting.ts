/*
 * Paints the board's textures on canvases and holds the geometry they share. Each `paint…`
 * function pairs a texture key and size with a drawing routine, and the scene passes the result on
 * to its images. Sky and shards cover the whole board and are drawn around the anchor, while the
 * balloon, pins and ribbon have their own small canvases that the scene places by an origin. Those
 * origins and scales depend on the sizes here, so both sides must change together.
 */
import type { Engine } from "@/runtime/engine/engine";
import { fillCircle, fillEllipse, outline, tracePolygon } from "@/runtime/scene/canvasShapes";
import { ensureCanvasTexture } from "@/runtime/scene/canvasTexture";
import { mixColors } from "@/runtime/scene/mixColors";
import { GAME_COLORS, hexColorToInt, SEAT_PALETTE } from "@/runtime/tokens";
import { LAST_TICK } from "../count";

type Context = CanvasRenderingContext2D;

export const BOARD = 640;
/** The centre of the balloon and of the dial. */
export const ANCHOR = { x: 320, y: 302 };
const DIAL_RADIUS = 267;
/**
 * The disc sits 36 inside the lamps. The pin's tip is 41 from the disc's centre, so it ends at 231
 * + 41 = 272, just past the lamps at 267.
 */
export const PIN_RADIUS = DIAL_RADIUS - 36;

/** The size of a pin's texture, and the distance from its top to the centre of the disc. */
export const PIN = { width: 50, height: 72, middle: 25 };

/** The size of the balloon's texture. The point (x, y) of it lies on the anchor. */
const BALLOON = { width: 420, height: 450, x: 210, y: 210 };
/**
 * Drawn around its own origin, from -186 to 186 across and from -204 down to about 225 at the
 * knot. Shifted by 210 it fits the 420 by 450 texture with a margin for the stroke.
 */
const OUTLINE =
  "M0 198C-44 180-186 99-186-22C-186-133-107-204 0-204C107-204 186-133 186-22C186 99 44 180 0 198L17 221Q0 229-17 221Z";

const [{ color: red, soft, dark }] = SEAT_PALETTE;
const { brass, boardHighlight, danger, textHi, frameShadow } = GAME_COLORS;
/**
 * The padding restores leading zeros that the number loses: 0x00ff00 would otherwise become
 * "ff00".
 */
const mix = (from: string, to: string, percent: number) =>
  `#${mixColors(hexColorToInt(from), hexColorToInt(to), percent).toString(16).padStart(6, "0")}`;

/** The position of a tick on the dial, clockwise from the lower left. */
export function dialPoint(tick: number, radius = DIAL_RADIUS): { x: number; y: number } {
  // Canvas angles grow clockwise because y points down. Tick 0 lies at 0.74π, about (137, 497);
  // half the count lies at 1.5π, straight up; the last tick lies at 2.26π, at the lower right. The
  // gap at the bottom leaves room for the ribbon.
  const angle = Math.PI * (0.74 + (1.52 * tick) / LAST_TICK);
  return { x: ANCHOR.x + Math.cos(angle) * radius, y: ANCHOR.y + Math.sin(angle) * radius };
}

export const paintSky = (scene: Engine.Scene) =>
  ensureCanvasTexture(scene, "sky", BOARD, BOARD, { paint: drawSky, soft: true });

export const paintBalloon = (scene: Engine.Scene) =>
  ensureCanvasTexture(scene, "latex", BALLOON.width, BALLOON.height, {
    paint: (context) => drawBalloon(context, soft, red, dark),
  });

/**
 * Has the same shape and size as the normal balloon, so the scene can lay it exactly on top and
 * fade it in as the danger grows.
 */
export const paintPressure = (scene: Engine.Scene) =>
  ensureCanvasTexture(scene, "pressure", BALLOON.width, BALLOON.height, {
    paint: (context) => drawBalloon(context, "#fff3e0", "#ff5a4d", "#b3122e"),
  });

export const paintShards = (scene: Engine.Scene) =>
  ensureCanvasTexture(scene, "pop", BOARD, BOARD, { paint: drawShards });

export const paintRibbon = (scene: Engine.Scene) =>
  ensureCanvasTexture(scene, "ribbon", 112, 210, { paint: drawRibbon });

/** The lamps are painted white, because each gets a tint. */
export const LAMP_RADIUS = 7;
export const paintLamp = (scene: Engine.Scene) =>
  ensureCanvasTexture(scene, "lamp", 16, 16, {
    paint: (context) => fillCircle(context, 8, 8, LAMP_RADIUS, "#fff"),
  });

/**
 * The seat's colour is part of the picture, so each seat needs its own key.
 */
export const paintPin = (scene: Engine.Scene, seat: number) =>
  ensureCanvasTexture(scene, `pin-${seat}`, PIN.width, PIN.height, {
    paint: (context) => drawPin(context, SEAT_PALETTE[seat]!.color),
  });

export const paintSpark = (scene: Engine.Scene) =>
  ensureCanvasTexture(scene, "spark", 64, 64, { paint: drawSpark });

/**
 * White, so that a tint gives each scrap its colour. The burst stretches the width of 8 to between
 * 6 and 11.
 */
export const paintScrap = (scene: Engine.Scene) =>
  ensureCanvasTexture(scene, "scrap", 8, 20, {
    paint(context) {
      context.fillStyle = "#fff";
      context.fillRect(0, 0, 8, 20);
    },
  });

export const paintRing = (scene: Engine.Scene) =>
  ensureCanvasTexture(scene, "ring", 252, 252, {
    paint(context) {
      context.beginPath();
      context.arc(126, 126, 120, 0, 2 * Math.PI);
      outline(context, textHi, 10);
    },
  });

function drawSky(context: Context): void {
  const { x, y } = ANCHOR;
  const glow = context.createRadialGradient(x, y, 10, x, y, BOARD / 2);
  glow.addColorStop(0, "rgb(110 140 230 / 0.42)");
  glow.addColorStop(0.6, "rgb(70 90 190 / 0.18)");
  glow.addColorStop(1, "rgb(50 60 140 / 0)");
  context.fillStyle = glow;
  context.fillRect(0, 0, BOARD, BOARD);
  for (let sparkle = 0; sparkle < 67; sparkle += 1) {
    // Scatters the sparkles without randomness, so the sky looks the same each time. The distance
    // runs from 194 to 368, which keeps the middle free: sparkle 1 lies at 253, sparkle 3 at 196.
    // Those beyond the board's edge are cut off.
    const way = 194 + ((59 * sparkle) % 175);
    const at = { x: x + Math.cos(2.4 * sparkle) * way, y: y + Math.sin(2.4 * sparkle) * way };
    const size = 1.3 + (sparkle % 4);
    if (sparkle % 7 === 0) {
      drawStar(context, at.x, at.y, 4 * size);
      continue;
    }
    context.globalAlpha = 0.35;
    fillCircle(context, at.x, at.y, 0.62 * size, textHi);
    // Stars are drawn without setting the alpha, so it must be back at 1 before the next one.
    context.globalAlpha = 1;
  }
}

function drawStar(context: Context, x: number, y: number, reach: number): void {
  context.beginPath();
  context.moveTo(x, y - reach);
  for (const [toX, toY] of [
    [reach, 0],
    [0, reach],
    [-reach, 0],
    [0, -reach],
  ] as const) {
    // The control point is the star's centre, which bends each side inwards. The last curve ends
    // at the top, where the path began.
    context.quadraticCurveTo(x, y, x + toX, y + toY);
  }
  context.fillStyle = boardHighlight;
  context.fill();
}

/**
 * Moves and turns the context without restoring it, so anything painted afterwards on the same
 * canvas would be shifted too.
 */
function drawBalloon(context: Context, light: string, base: string, deep: string): void {
  context.translate(BALLOON.x, BALLOON.y);
  fillEllipse(context, 0, 197, 18, 8, mix(deep, frameShadow, 40));
  const shape = new Path2D(OUTLINE);
  const skin = context.createRadialGradient(-62, -92, 12, 0, -10, 232);
  skin.addColorStop(0, light);
  skin.addColorStop(0.34, base);
  skin.addColorStop(1, deep);
  context.fillStyle = skin;
  context.fill(shape);
  context.strokeStyle = danger;
  context.lineWidth = 3;
  context.stroke(shape);
  // Turns the highlights around the anchor, towards the light at the upper left. The large one
  // moves from (-22, -152) to about (-92, -123).
  context.rotate(-0.5);
  context.globalAlpha = 0.75;
  fillEllipse(context, -22, -152, 46, 17, "#fff");
  context.globalAlpha = 0.4;
  fillEllipse(context, -104, -92, 12, 26, "#fff");
  context.globalAlpha = 1;
}

function drawPin(context: Context, color: string): void {
  context.translate(PIN.width / 2, PIN.middle);
  context.lineJoin = "round";
  tracePolygon(context, [
    { x: -11, y: 22 },
    { x: 11, y: 22 },
    { x: 0, y: 41 },
  ]);
  context.fillStyle = color;
  context.fill();
  outline(context, frameShadow, 4);
  fillCircle(context, 0, 0, 22, color);
  outline(context, frameShadow, 5);
  fillCircle(context, 0, 0, 7, textHi);
}

function drawSpark(context: Context): void {
  const corners = Array.from({ length: 16 }, (_, corner) => {
    // Long and short corners alternate, which makes a star with eight points.
    const radius = corner % 2 === 0 ? 27 : 10;
    const angle = (corner * Math.PI) / 8;
    return { x: 32 + Math.cos(angle) * radius, y: 32 + Math.sin(angle) * radius };
  });
  tracePolygon(context, corners);
  context.fillStyle = danger;
  context.fill();
  outline(context, textHi, 4);
}

function drawShards(context: Context): void {
  for (let shard = 0; shard < 25; shard += 1) {
    const way = 136 + ((37 * shard) % 56);
    // Each shard is turned around the anchor from a fresh start. Without `save` and `restore`, the
    // shifts and turns would add up from shard to shard.
    context.save();
    context.translate(ANCHOR.x, ANCHOR.y);
    context.rotate(((shard + 1) * 2 * Math.PI) / 25);
    context.beginPath();
    context.moveTo(-7, way);
    context.quadraticCurveTo(-12, way + 15, 9, way + 35);
    context.lineTo(6, way + 10);
    context.closePath();
    context.fillStyle = shard % 3 === 0 ? boardHighlight : red;
    context.fill();
    context.restore();
  }
}

function drawRibbon(context: Context): void {
  context.lineCap = "round";
  context.beginPath();
  context.moveTo(56, 2);
  // The control points lie outside the 112 pixels of width, but the curve itself stays within
  // about 20 to 91.
  context.bezierCurveTo(181, 45, -71, 57, 55, 104);
  context.bezierCurveTo(156, 147, -36, 149, 58, 202);
  // The order matters: the thinner, brighter stroke follows the same path and must lie on top.
  outline(context, brass, 5);
  outline(context, boardHighlight, 2);
}
