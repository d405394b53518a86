/*
 * Paints the board, both sides of a card, its frames and its flash with canvas paths and
 * gradients. The card painters share `trace`, which outlines the face from the card's upper left
 * corner, and `paintSlab`, which lays that face over a darker edge. Sides with a symbol call these
 * first and only then move the origin to the middle of the face. `paintBack`, `paintFace` and
 * `paintRim` leave the origin moved, so each must begin with an untransformed context.
 */
import { cellCentre } from "@/runtime/grid/gridLayout";
import { fillCircle, outline, shade } from "@/runtime/scene/canvasShapes";
import { GAME_COLORS } from "@/runtime/tokens";
import { CARDS } from "../board";
import { SYMBOLS } from "../symbols";
import { BOARD_SIZE, CARD, GRID, LAMP_RADIUS, LAMPS, spotOf } from "./layout";
import { OWNER_COLORS, type Owner, SIGNS } from "./seatMarks";

type Context = CanvasRenderingContext2D;

const BRASS = GAME_COLORS.brass;
const AMBER = "#f5a81c";
const RIM = 5;
const FACE_HEIGHT = CARD.height - CARD.edge;

export function paintBoard(context: Context): void {
  // Only sets the current path, so a fill or an outline must follow before the next call.
  const box = (inset: number, radius: number) => {
    const size = BOARD_SIZE - 2 * inset;
    context.beginPath();
    context.roundRect(inset, inset, size, size, radius);
  };
  box(0, 30);
  context.fillStyle = shade(context, 0, BOARD_SIZE, "#2b3350", "#161b30", "#10142a");
  context.fill();
  // Both the inset and the radius change by 2, which keeps this line parallel to the board's
  // rounded corners.
  box(2, 28);
  outline(context, "rgb(246 248 255 / 0.16)", 2);
  for (const index of CARDS) {
    const { x, y } = cellCentre(GRID, spotOf(index));
    const top = y - CARD.height / 2;
    context.beginPath();
    context.roundRect(x - CARD.width / 2, top, CARD.width, CARD.height, CARD.radius);
    context.fillStyle = shade(context, top, top + CARD.height, "#090c1a", "#141a33");
    context.fill();
    outline(context, "rgb(246 248 255 / 0.05)", 1.5);
  }
  for (const { x, y } of LAMPS) fillCircle(context, x, y, LAMP_RADIUS, "rgb(2 3 7 / 0.55)");
}

export function paintBack(context: Context): void {
  paintSlab(context, ["#6f9af0", "#3f69c8", "#2b51ae"], "#1a3273");
  trace(context, 9, 10);
  outline(context, "rgb(255 224 160 / 0.6)", 2.5);
  // The middle of the face, not of the whole card: 52, 51 with the edge left out.
  context.translate(CARD.width / 2, FACE_HEIGHT / 2);
  // The smaller star is turned by 45 degrees and painted first, so that its tips show between
  // those of the larger one.
  for (const [turn, size, tone] of [
    [Math.PI / 4, 26, "#b98a3a"],
    [0, 33, "#ffe0a0"],
  ] as const) {
    context.save();
    context.rotate(turn);
    const star = fourPointStar(size);
    context.fillStyle = shade(context, -size, size, tone, BRASS);
    context.fill(star);
    context.restore();
  }
  fillCircle(context, 0, 0, 5, "#2b51ae");
}

export function paintFace(context: Context, face: number): void {
  const { tones, outline: path, accent } = SYMBOLS[face]!;
  paintSlab(context, ["#fffaf0", "#f3e6cb", "#ecd8b2"], "#b59a6a");
  trace(context, 6, 12);
  // Appends a hexadecimal alpha of about one third, so the tone must be a six-digit hex colour.
  outline(context, `${tones[1]}55`, 2);
  context.translate(CARD.width / 2, FACE_HEIGHT / 2);
  context.lineJoin = "round";
  context.lineCap = "round";
  const shape = new Path2D(path);
  // Paints a shadow 3.5 units lower. Restoring the context brings the symbol itself back to the
  // middle.
  context.save();
  context.translate(0, 3.5);
  context.fillStyle = "rgb(70 45 20 / 0.32)";
  context.fill(shape);
  context.restore();
  context.fillStyle = shade(context, -32, 32, ...tones);
  context.fill(shape);
  // Stroking with the same gradient rounds the symbol's corners and widens it by 1.5 units on each
  // side.
  context.strokeStyle = context.fillStyle;
  context.lineWidth = 3;
  context.stroke(shape);
  context.fillStyle = GAME_COLORS.textHi;
  context.fill(new Path2D(accent));
}

/** Paints the frame of the turn's first card, or of a matched card with its owner's symbol. */
export function paintRim(context: Context, rim: Owner | "first"): void {
  const color = rim === "first" ? AMBER : OWNER_COLORS[rim];
  // A stroke is centred on its path, so half its width as inset keeps the frame within the face.
  // The radius shrinks equally, to 14.5.
  trace(context, RIM / 2, CARD.radius - RIM / 2);
  outline(context, color, RIM);
  if (rim === "first" || rim === "solo") return;
  const sign = new Path2D(SIGNS[rim]);
  context.translate(CARD.width - 27, 3);
  context.fillStyle = color;
  context.fill(sign);
  context.strokeStyle = GAME_COLORS.textHi;
  context.lineWidth = 2.5;
  context.stroke(sign);
}

export function paintFlash(context: Context): void {
  trace(context, 0, CARD.radius);
  context.fillStyle = "#fff";
  context.fill();
}

/**
 * Leaves out the card's lower edge: an inset of 6 gives a path 92 wide and 90 high.
 */
function trace(context: Context, inset: number, radius: number): void {
  context.beginPath();
  context.roundRect(inset, inset, CARD.width - 2 * inset, FACE_HEIGHT - 2 * inset, radius);
}

/**
 * The edge colour goes first, shifted down by `CARD.edge`. The face then covers all of it but a
 * strip at the bottom.
 */
function paintSlab(context: Context, tones: string[], edge: string): void {
  context.beginPath();
  context.roundRect(0, CARD.edge, CARD.width, FACE_HEIGHT, CARD.radius);
  context.fillStyle = edge;
  context.fill();
  trace(context, 0, CARD.radius);
  context.fillStyle = shade(context, 0, FACE_HEIGHT, ...tones);
  context.fill();
  trace(context, 1, CARD.radius - 1);
  outline(context, shade(context, 0, FACE_HEIGHT, "rgb(255 255 255 / 0.5)", "transparent"), 2);
}

/**
 * Each quarter turn adds a tip and the inner corner that follows it clockwise. Size 33 begins with
 * 0, -33, then 8.58, -8.58, then the right tip at 33, 0.
 */
function fourPointStar(size: number): Path2D {
  const waist = size * 0.26;
  const corners = [0, 1, 2, 3].flatMap((quarter) => {
    const [cos, sin] = [Math.cos((quarter * Math.PI) / 2), Math.sin((quarter * Math.PI) / 2)];
    const at = (x: number, y: number) => `${x * cos - y * sin} ${x * sin + y * cos}`;
    return [at(0, -size), at(waist, -waist)];
  });
  return new Path2D(`M${corners.join("L")}Z`);
}
