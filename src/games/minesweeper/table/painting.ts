/*
 * Draws the background, the panel and the cells on a 2D canvas context. Cell painters work in a
 * square of `CELL_SIZE` units at the origin, so the caller positions the context first.
 * `paintCell` chooses the layers: covered looks get a raised tile with an optional flag and cross,
 * the others a hole with a mine, dot or digit. The small helpers at the end build paths, which are
 * then filled or stroked. Painters leave their colours and line settings on the context, so each
 * one sets those it needs.
 */
import { fillCircle, fillEllipse, outline, shade } from "@/runtime/scene/canvasShapes";
import { GAME_FONT_FAMILY } from "@/runtime/tokens";
import type { CellLook } from "./finale";
import { BOARD_SIZE, CELL_SIZE, PANEL } from "./layout";

type Context = CanvasRenderingContext2D;

const SIZE = CELL_SIZE;
/**
 * 28.5, the centre of a cell on both axes.
 */
const HALF = SIZE / 2;

/** Indexed by the number of adjacent mines. */
const DIGIT_COLORS = [
  "",
  "#57d7ed",
  "#9ee58d",
  "#ffd166",
  "#ff8d78",
  "#ca9cff",
  "#74e1bd",
  "#f6b3d4",
  "#f2f5fb",
];

export function paintBackground(context: Context): void {
  // The background image fades into this colour.
  context.fillStyle = "#0b1a34";
  context.fillRect(0, 0, BOARD_SIZE, BOARD_SIZE);
}

/** The panel is translucent, so that the background image remains visible. */
export function paintPanel(context: Context): void {
  context.beginPath();
  // Spans 19 to 575 of the 594 units, which leaves an equal margin of 19 on all sides.
  context.roundRect(PANEL.x, PANEL.y, PANEL.size, PANEL.size, PANEL.radius);
  context.fillStyle = "rgb(7 14 34 / .34)";
  context.fill();
  outline(context, "rgb(215 185 120 / .35)", 1.5);
}

/** Paints a cell at 0,0. `digit` is the number of adjacent mines in localized digits. */
export function paintCell(context: Context, look: CellLook, flagging: boolean, digit = ""): void {
  if (look === "covered" || look === "flag" || look === "wrongflag") {
    paintTile(context, flagging);
    // Layers are painted from back to front: a wrong flag is a tile, then the flag, then the cross
    // on top.
    if (look !== "covered") paintFlag(context);
    if (look === "wrongflag") paintCross(context);
    return;
  }
  paintHole(context);
  // Zero is tested before the general number case, since it gets a faint dot instead of a digit.
  // For 1 to 8, `look` selects only the colour; the caller must pass the matching `digit`, or no
  // figure appears.
  if (look === "mine") paintExplodedMine(context);
  else if (look === "defused" || look === "buried") paintQuietMine(context, look === "defused");
  else if (look === 0) fillCircle(context, HALF, HALF, 3, "rgb(87 215 237 / .28)");
  else if (typeof look === "number") paintDigit(context, digit, DIGIT_COLORS[look]!);
}

export function paintHover(context: Context): void {
  // The same shape as the face in `paintTile`, so that the highlight covers exactly the raised
  // part. Change both together.
  box(context, 1.5, 1, SIZE - 3, SIZE - 7, 9);
  context.fillStyle = "rgb(255 255 255 / .2)";
  context.fill();
}

/** Paints a covered cell. `flagging` uses other colours, because a tap then places a flag. */
function paintTile(context: Context, flagging: boolean): void {
  const [light, body, deep, edge] = flagging
    ? ["#74d3dc", "#3f9db0", "#2a7a90", "#123c4e"]
    : ["#8db0ec", "#5a82c8", "#3f64a8", "#182c58"];
  box(context, 0.5, 1, SIZE - 1, SIZE - 1, 10);
  context.fillStyle = edge;
  context.fill();
  // The face ends at y = 51 and the edge beneath it at 57. The strip of 6 units left visible makes
  // the tile look thick.
  box(context, 1.5, 1, SIZE - 3, SIZE - 7, 9);
  const face = context.createLinearGradient(0, 0, SIZE * 0.7, SIZE);
  // Dividing by 2 spreads the three tones over the stops 0, 0.5 and 1.
  for (const [stop, tone] of [light, body, deep].entries()) face.addColorStop(stop / 2, tone);
  context.fillStyle = face;
  context.fill();
  box(context, 3, 2.5, SIZE - 6, SIZE - 10, 7.5);
  outline(context, shade(context, 0, SIZE * 0.6, "rgb(255 255 255 / .5)", "transparent"), 1.6);
}

function paintHole(context: Context): void {
  box(context, 0.5, 0.5, SIZE - 1, SIZE - 1, 7);
  context.fillStyle = "rgb(8 16 38 / .58)";
  context.fill();
  outline(context, shade(context, 0, SIZE, "rgb(0 0 0 / .5)", "rgb(150 190 240 / .2)"), 1.4);
}

function paintDigit(context: Context, digit: string, color: string): void {
  // The font must be set before the text is measured.
  context.font = `700 36px ${GAME_FONT_FAMILY}`;
  context.textAlign = "center";
  context.textBaseline = "alphabetic";
  const { actualBoundingBoxAscent: up, actualBoundingBoxDescent: down } =
    context.measureText(digit);
  // Centres the visible glyph rather than its line box. With 26 units above the baseline and 0
  // below, the baseline is at 28.5 + 13 = 41.5, and the digit spans 15.5 to 41.5.
  const y = HALF + (up - down) / 2;
  context.fillStyle = "rgb(0 0 0 / .45)";
  context.fillText(digit, HALF, y + 2);
  context.fillStyle = color;
  context.fillText(digit, HALF, y);
}

function paintFlag(context: Context): void {
  const [pole, top, foot] = [0.4 * SIZE, 0.17 * SIZE, 0.74 * SIZE];
  fillEllipse(context, pole + 3, foot + 1.5, 13, 3.6, "rgb(8 16 40 / .45)");
  context.lineCap = "round";
  line(context, [pole, top, pole, foot], "#8a6420", 5.4);
  // Thinner and slightly further left than the dark line, which therefore shows as a wider rim on
  // the right.
  line(context, [pole - 0.4, top, pole - 0.4, foot], "#ffdc8b", 3);
  line(context, [pole - 8, foot, pole + 9, foot], "#ffdc8b", 4);
  // Only builds the path. It is used twice: first moved down by 2 as a dark underside, then in
  // place as the bright cloth.
  const pennant = (shift: number) => {
    context.beginPath();
    context.moveTo(pole + 1.5, top + shift);
    context.lineTo(0.8 * SIZE, top + 10 + shift);
    context.lineTo(pole + 1.5, top + 20 + shift);
    context.closePath();
  };
  context.lineJoin = "round";
  pennant(2);
  context.fillStyle = "#8e2334";
  context.fill();
  outline(context, "#8e2334", 3);
  pennant(0);
  context.fillStyle = shade(context, top, top + 20, "#ff8d80", "#e8475a");
  context.fill();
  outline(context, "#f5606c", 2.2);
}

function paintCross(context: Context): void {
  context.lineCap = "round";
  // Runs from 11.4 to 41.6, so the cross is centred at 26.5, near the middle of the raised face
  // and not of the whole cell.
  const [from, to] = [0.2 * SIZE, 0.8 * SIZE - 4];
  // Both dark strokes come before the bright ones; otherwise the second dark stroke would cut
  // through the first bright one.
  for (const [color, width] of [
    ["rgb(20 10 20 / .6)", 8],
    ["#ff7a3d", 4.5],
  ] as const) {
    line(context, [from, from, to, to], color, width);
    line(context, [to, from, from, to], color, width);
  }
}

function paintExplodedMine(context: Context): void {
  const glow = context.createRadialGradient(HALF, HALF, 4, HALF, HALF, 30);
  glow.addColorStop(0, "rgb(255 150 60 / .95)");
  glow.addColorStop(1, "rgb(232 60 40 / .3)");
  box(context, 1, 1, SIZE - 2, SIZE - 2, 7);
  context.fillStyle = glow;
  context.fill();
  // Painted before the body, whose radius of 15 hides the inner ends starting at 10.
  spikes(context, 10, 21, 4.5, "#5b1d12");
  const body = context.createRadialGradient(HALF - 5, HALF - 6, 2, HALF, HALF, 16);
  for (const [stop, tone] of ["#d58a4a", "#7c3a1c", "#35130b"].entries()) {
    body.addColorStop(stop / 2, tone);
  }
  fillCircle(context, HALF, HALF, 15, body);
  // Strokes the current path, so it relies on the circle that `fillCircle` has just drawn.
  outline(context, "rgb(255 224 160 / .75)", 1.6);
  fillCircle(context, HALF - 5, HALF - 6, 3, "rgb(255 255 255 / .9)");
}

/** Paints a mine that didn't explode. `found`: it was flagged or the field was cleared. */
function paintQuietMine(context: Context, found: boolean): void {
  // Without saving and restoring, the reduced `globalAlpha` would also fade whatever is painted
  // next.
  context.save();
  if (found) {
    context.beginPath();
    context.arc(HALF, HALF, 0.41 * SIZE, 0, 2 * Math.PI);
    context.fillStyle = "rgb(101 225 177 / .16)";
    context.fill();
    outline(context, "#65e1b1", 3);
  } else context.globalAlpha = 0.85;
  const [edge, light, deep] = found
    ? ["#b98a35", "#ffe7a6", "#d9a648"]
    : ["#5d6f96", "#a9b9dc", "#5d6f96"];
  spikes(context, 8, 15.5, 4, edge);
  const body = context.createRadialGradient(HALF - 3, HALF - 4, 1, HALF, HALF, 11);
  body.addColorStop(0, light);
  body.addColorStop(1, deep);
  fillCircle(context, HALF, HALF, 10, body);
  context.restore();
}

function spikes(context: Context, from: number, to: number, width: number, color: string): void {
  context.lineCap = "round";
  for (let spike = 0; spike < 8; spike++) {
    // Eight directions, 45 degrees apart. Spike 0 points right; with `from` 10 and `to` 21 it runs
    // from x = 38.5 to 49.5.
    const [x, y] = [Math.cos((spike * Math.PI) / 4), Math.sin((spike * Math.PI) / 4)];
    const ends = [HALF + x * from, HALF + y * from, HALF + x * to, HALF + y * to] as const;
    line(context, ends, color, width);
  }
}

function line(
  context: Context,
  [fromX, fromY, toX, toY]: readonly [number, number, number, number],
  color: string,
  width: number,
): void {
  context.beginPath();
  context.moveTo(fromX, fromY);
  context.lineTo(toX, toY);
  outline(context, color, width);
}

function box(context: Context, ...shape: Parameters<Context["roundRect"]>): void {
  // Starts a new path, or the next fill would paint earlier shapes again. The caller does the
  // painting.
  context.beginPath();
  context.roundRect(...shape);
}
