/*
 * Paints the tray, a single peg and a single clue mark onto canvas contexts. `box` and `disc` only
 * start a new path, and the caller then fills it, outlines it or does both. That order matters,
 * since the next shape replaces the path.
 */
import { GAME_COLORS } from "@/runtime/tokens";
import { CODE_LENGTH, MAX_GUESSES, PEG_OUTLINES, type PegShape, pegColors } from "../pegs";
import { DIVIDER_X, HOLE_RADIUS, holeX, MARK_SIZE, PEG_SIZE, ROW, rowY, TRAY } from "./layout";

type Context = CanvasRenderingContext2D;

/** Taken from the game's artwork. */
const WALNUT = {
  light: "#96603c",
  dark: "#6a3d24",
  groove: "#3a1e13",
  floor: "#4a2919",
  hole: "#1b0c07",
};

export type ClueMark = "exact" | "misplaced" | "none";

/**
 * The background fills the whole tray first, and everything else is painted over it. The six row
 * centres run from 38 to 318, so the last row ends at 342, inside the height of 360.
 */
export function paintTray(context: Context): void {
  const { width, height } = TRAY;
  context.fillStyle = shade(context, 0, height, WALNUT.light, WALNUT.dark);
  context.fillRect(0, 0, width, height);
  box(context, 5, 5, width - 10, height - 10, 28);
  outline(context, GAME_COLORS.brass, 2, 0.75);
  for (let row = 0; row < MAX_GUESSES; row++) paintRow(context, rowY(row));
}

/**
 * `y` is the middle of the row: for the first row, 38 gives a box from 14 to 62.
 */
function paintRow(context: Context, y: number): void {
  const top = y - ROW.height / 2;
  box(context, ROW.left, top, ROW.width, ROW.height, ROW.radius);
  context.fillStyle = shade(context, top, top + ROW.height, WALNUT.groove, WALNUT.floor);
  context.fill();
  // Filling keeps the path, so this strokes the edge of the same box.
  outline(context, "#ffffff", 1, 0.08);
  context.beginPath();
  context.moveTo(DIVIDER_X, y - 16);
  context.lineTo(DIVIDER_X, y + 16);
  outline(context, GAME_COLORS.tileEdge, 1, 0.55);
  // The holes are centred at 56, 124, 192 and 260. The last one ends at 280 and stays clear of the
  // divider at 303.
  for (let place = 0; place < CODE_LENGTH; place++) {
    disc(context, holeX(place), y, HOLE_RADIUS);
    // Darker at the top, in the shadow of the rim.
    context.fillStyle = shade(
      context,
      y - HOLE_RADIUS,
      y + HOLE_RADIUS,
      WALNUT.hole,
      WALNUT.groove,
    );
    context.fill();
    outline(context, GAME_COLORS.textLo, 1.5, 0.48);
  }
}

/**
 * Paints into a square of `PEG_SIZE` whose corner is at 0,0. The outlines are centred on 0,0, so
 * each layer is moved to the middle, 24.
 */
export function paintPeg(context: Context, shape: PegShape): void {
  const { color, dark, soft } = pegColors(shape);
  const body = new Path2D(PEG_OUTLINES[shape]);
  const middle = PEG_SIZE / 2;
  context.lineJoin = "round";
  const layer = (style: string | CanvasGradient, y: number) => {
    context.save();
    context.translate(middle, y);
    context.fillStyle = style;
    context.strokeStyle = style;
    context.lineWidth = 2;
    context.fill(body);
    // Stroking in the same style adds 1 unit all round and, with the round joins, softens the
    // corners.
    context.stroke(body);
    context.restore();
  };
  // The dark layer sits at 26.5 and the lit one at 22.5, which leaves a dark rim of 4 units below.
  layer(dark, middle + 2.5);
  // Canvas gradients follow the transform in force when they are used, so these coordinates are
  // relative to the centre of the peg, not to the tile.
  const lit = context.createLinearGradient(-14, -16, 12, 16);
  lit.addColorStop(0, soft);
  lit.addColorStop(0.45, color);
  lit.addColorStop(1, color);
  layer(lit, middle - 1.5);
  context.beginPath();
  context.moveTo(20, 15);
  context.lineTo(25, 13);
  context.lineCap = "round";
  outline(context, GAME_COLORS.textHi, 2.5, 0.8);
}

/** Filled square: right place. Ring: wrong place. Dot: no match. */
export function paintMark(context: Context, mark: ClueMark): void {
  // The marks are centred at 9 in a tile of 18. The square covers 3 to 15, and the ring reaches
  // 6.25 from the centre, because half its line lies outside the radius of 5.
  const middle = MARK_SIZE / 2;
  if (mark === "exact") {
    box(context, middle - 6, middle - 6, 12, 12, 3);
    context.fillStyle = shade(context, middle - 6, middle + 6, "#f3dca6", GAME_COLORS.brass);
    context.fill();
  } else if (mark === "misplaced") {
    disc(context, middle, middle, 5);
    outline(context, GAME_COLORS.textHi, 2.5);
  } else {
    disc(context, middle, middle, 1.8);
    context.globalAlpha = 0.42;
    context.fillStyle = GAME_COLORS.textLo;
    context.fill();
  }
}

function box(context: Context, x: number, y: number, width: number, height: number, r: number) {
  context.beginPath();
  context.roundRect(x, y, width, height, r);
}

function disc(context: Context, x: number, y: number, radius: number): void {
  // Without a new path, the arc would be joined to the previous shape by a line.
  context.beginPath();
  context.arc(x, y, radius, 0, 2 * Math.PI);
}

/**
 * Strokes the current path. Saving and restoring keeps the alpha and line style from affecting
 * later drawing, but the path itself isn't part of the saved state and remains usable.
 */
function outline(context: Context, style: string, width: number, alpha = 1): void {
  context.save();
  context.globalAlpha = alpha;
  context.strokeStyle = style;
  context.lineWidth = width;
  context.stroke();
  context.restore();
}

/**
 * `top` and `bottom` are canvas coordinates, so they must match the shape being filled; beyond
 * them the end colours simply continue.
 */
function shade(context: Context, top: number, bottom: number, from: string, to: string) {
  const gradient = context.createLinearGradient(0, top, 0, bottom);
  gradient.addColorStop(0, from);
  gradient.addColorStop(1, to);
  return gradient;
}
