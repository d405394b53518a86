/*
 * Paints the pictures of the game onto 2D canvases: the whole sea at board size, the marks and
 * effects at the size of one cell, and a hull that is one cell high. The sea is built up in layers
 * from the frame to the shadow, so the order of its steps decides what covers what. Nothing here
 * clears the canvas or moves the origin, so each picture starts at the top left of the context it
 * is given.
 */
import { seededRandom } from "@/runtime/bots/budget";
import { fillCircle, fillEllipse, outline, shade } from "@/runtime/scene/canvasShapes";
import { SEA_SPOTS, SIZE } from "../board";
import { BOARD_SIZE, CELL, GRID } from "./layout";

type Context = CanvasRenderingContext2D;

export type SeaSide = "mine" | "enemy";

const SEAS = {
  mine: {
    light: "#1b5b68",
    deep: "#0c333d",
    glow: "rgb(140 235 215 / .14)",
    rail: ["#ffffff", "#a9bbda", "#566a94"],
  },
  enemy: {
    light: "#1a4f76",
    deep: "#0c2a45",
    glow: "rgb(130 190 255 / .14)",
    rail: ["#ffe6b0", "#c9a15c", "#74502a"],
  },
} as const;

const WAVES = 26;
const MIDDLE = CELL / 2;

/** Water with a grid and a frame: white for the player's own sea, brass for the opponent's. */
export function paintSea(context: Context, side: SeaSide): void {
  const { light, deep, glow, rail } = SEAS[side];
  context.beginPath();
  context.roundRect(0, 0, BOARD_SIZE, BOARD_SIZE, 16);
  const metal = context.createLinearGradient(0, 0, BOARD_SIZE, BOARD_SIZE);
  // Three tones give the stops 0, 0.5 and 1. A fourth would give 1.5, which addColorStop rejects
  // with an error.
  for (const [index, tone] of rail.entries()) metal.addColorStop(index / 2, tone);
  context.fillStyle = metal;
  context.fill();
  // The clip keeps all layers up to `restore` inside the rounded water, so that they can be
  // painted as plain rectangles.
  context.save();
  // `from` serves for both axes, which needs GRID.x and GRID.y to be equal.
  const [from, length] = [GRID.x, SIZE * CELL];
  context.beginPath();
  context.roundRect(from, from, length, length, 11);
  context.clip();
  context.fillStyle = shade(context, from, from + length, light, deep);
  context.fillRect(from, from, length, length);
  // The circles have different centres, so the light seems to come from the upper left.
  const lamp = context.createRadialGradient(190, 110, 10, 230, 170, 330);
  lamp.addColorStop(0, glow);
  lamp.addColorStop(1, "rgb(0 0 0 / 0)");
  context.fillStyle = lamp;
  context.fillRect(from, from, length, length);
  context.fillStyle = "rgb(255 255 255 / .03)";
  for (const { row, col } of SEA_SPOTS) {
    if ((row + col) % 2 === 1) context.fillRect(from + col * CELL, from + row * CELL, CELL, CELL);
  }
  paintWaves(context);
  context.beginPath();
  // Only the inner lines, from 1 to SIZE - 1. The frame marks the outer edges.
  for (let line = 1; line < SIZE; line++) {
    const at = from + line * CELL;
    context.moveTo(at, from);
    context.lineTo(at, from + length);
    context.moveTo(from, at);
    context.lineTo(from + length, at);
  }
  // One stroke for the whole grid. With a stroke for each line, the translucent colour would be
  // stronger at the crossings.
  outline(context, "rgb(205 238 250 / .72)", 1.5);
  // Painted after the grid, so that the lines get darker towards the edges too.
  const shadow = context.createRadialGradient(250, 235, 200, 254, 254, 370);
  shadow.addColorStop(0, "rgb(2 8 18 / 0)");
  shadow.addColorStop(1, "rgb(2 8 18 / .3)");
  context.fillStyle = shadow;
  context.fillRect(from, from, length, length);
  context.restore();
  // `restore` brings back the clip but not the path, which still holds the grid, so the border is
  // traced anew. Outside the clip, its full width shows.
  context.beginPath();
  context.roundRect(from, from, length, length, 11);
  outline(context, "rgb(4 14 30 / .7)", 2);
}

/** The fixed seed gives the same waves on every device. */
function paintWaves(context: Context): void {
  const random = seededRandom(0x5ea5);
  context.lineCap = "round";
  for (let wave = 0; wave < WAVES; wave++) {
    // The order of the random calls is part of the picture: one more call would change all the
    // waves after it. The largest x is 454 and the greatest length 2 * 18 = 36, so a wave ends by
    // 490, before the edge of the water.
    const [x, y] = [14 + random() * 440, 18 + random() * 470];
    const width = 10 + 8 * random();
    context.beginPath();
    context.moveTo(x, y);
    context.quadraticCurveTo(x + width / 2, y - 6, x + width, y);
    // The control points mirror each other around the joint, so that crest and trough meet without
    // a kink.
    context.quadraticCurveTo(x + 1.5 * width, y + 6, x + 2 * width, y);
    outline(context, `rgb(205 240 255 / ${0.1 + 0.12 * random()})`, 1.8);
  }
}

export function paintMiss(context: Context): void {
  fillCircle(context, MIDDLE, MIDDLE, 15, "rgb(8 24 42 / .35)");
  // The outer ring is 2 wide, so it ends at 14 + 1 = 15, exactly at the edge of the dark disc.
  for (const [radius, strength] of [
    [14, 0.5],
    [9, 0.85],
  ] as const) {
    context.beginPath();
    context.arc(MIDDLE, MIDDLE, radius, 0, 2 * Math.PI);
    outline(context, `rgb(205 232 250 / ${strength})`, 2);
  }
  fillCircle(context, MIDDLE, MIDDLE, 3.6, "#e9f7ff");
}

/** The radii of the blast's corners, outer and inner ones in turn. */
const BLAST = [21, 9.5, 17, 10, 20, 9, 16, 10.5, 21, 9, 17.5, 9.5, 19, 10, 16, 9.5];

/** The fire of a hit. On a wreck, only its embers are left. */
export function paintHit(context: Context, isWreck: boolean): void {
  const scorch = context.createRadialGradient(MIDDLE, MIDDLE, 8, MIDDLE, MIDDLE, 27);
  scorch.addColorStop(0, "rgb(20 6 6 / .8)");
  scorch.addColorStop(1, "rgb(20 6 6 / 0)");
  fillCircle(context, MIDDLE, MIDDLE, 27, scorch);
  const size = isWreck ? 0.8 : 1;
  context.beginPath();
  for (const [corner, reach] of BLAST.entries()) {
    // The 16 corners are 22.5 degrees apart, so the number of radii must stay even for outer and
    // inner ones to alternate all the way round.
    const angle = (corner * 2 * Math.PI) / BLAST.length;
    const radius = reach * size;
    // On an empty path, the first lineTo only sets the starting point.
    context.lineTo(MIDDLE + radius * Math.cos(angle), MIDDLE + radius * Math.sin(angle));
  }
  context.closePath();
  const fire = context.createRadialGradient(MIDDLE, MIDDLE, 2, MIDDLE, MIDDLE, 20);
  const tones = isWreck
    ? ["#ff8a4a", "#a32a16", "#4a0f09"]
    : ["#fffbe0", "#ffcf4d", "#ff7a26", "#e0361a"];
  // Spreads the tones evenly: four give 0, 1/3, 2/3 and 1, three give 0, 0.5 and 1.
  for (const [index, tone] of tones.entries()) fire.addColorStop(index / (tones.length - 1), tone);
  context.fillStyle = fire;
  context.lineJoin = "round";
  context.fill();
  outline(context, isWreck ? "#2a0705" : "#7d1a0c", 1.8);
  if (!isWreck) fillCircle(context, MIDDLE, MIDDLE, 5, "rgb(255 255 255 / .85)");
}

/** White, so that they can be tinted: a ring on the water, and smoke. */
export function paintRing(context: Context): void {
  context.beginPath();
  context.arc(MIDDLE, MIDDLE, 25, 0, 2 * Math.PI);
  outline(context, "#fff", 5);
}

/**
 * Fades to nothing at 28, within the half cell of 31, so that the picture's edge doesn't show when
 * it is enlarged.
 */
export function paintSmoke(context: Context): void {
  const smoke = context.createRadialGradient(MIDDLE, MIDDLE, 2, MIDDLE, MIDDLE, 28);
  smoke.addColorStop(0, "rgb(255 255 255 / .95)");
  smoke.addColorStop(0.5, "rgb(255 255 255 / .5)");
  smoke.addColorStop(1, "rgb(255 255 255 / 0)");
  fillCircle(context, MIDDLE, MIDDLE, 28, smoke);
}

/** Used if the ship's picture can't be loaded. The bow is on the left. */
export function paintHull(context: Context, length: number): void {
  // Leaves 6 pixels free at the stern, as at the bow. For length 3, the hull runs from 6 to 3 * 62
  // - 6 = 180.
  const end = length * CELL - 6;
  context.beginPath();
  context.moveTo(6, MIDDLE);
  context.quadraticCurveTo(20, 11, 50, 10);
  context.lineTo(end - 10, 10);
  context.quadraticCurveTo(end, 12, end, MIDDLE);
  context.quadraticCurveTo(end, 50, end - 10, 52);
  context.lineTo(50, 52);
  context.quadraticCurveTo(20, 51, 6, MIDDLE);
  // The shading runs from 10 to 52, the top and bottom of the hull.
  context.fillStyle = shade(context, 10, 52, "#dfe8fa", "#7385b0", "#2c3a62");
  context.fill();
  outline(context, "#1d2949", 2);
  // One ornament on each border between two cells. For length 3, `at` must be below 160, which
  // gives 62 and 124.
  for (let at = 62; at < end - 20; at += CELL) {
    fillEllipse(context, at, MIDDLE, 16, 10, "#f3e6c8");
    fillEllipse(context, at, MIDDLE, 8, 5, "#2f78bc");
  }
}
