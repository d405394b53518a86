/*
 * Draws the symbol of a tile kind around a given point, in layers from back to front: dark
 * outlines, lit shapes, fine details. The canvas settings are saved first and restored at the end,
 * so the caller's drawing isn't affected.
 */
import { fillCircle } from "@/runtime/scene/canvasShapes";
import { GAME_COLORS, SEAT_PALETTE } from "@/runtime/tokens";
import { SYMBOLS, type TileSymbol } from "../symbols";

type Context = CanvasRenderingContext2D;

/**
 * The order of the entries in SYMBOLS decides which kind gets which symbol.
 */
const LOOKS: readonly TileSymbol[] = Object.values(SYMBOLS);
const STROKE = 7;
const OUTLINE = 2.5;

export function paintEmblem(context: Context, kind: number, x: number, y: number): void {
  // Kinds start at 1. Colors repeat when the palette runs out, but symbols don't, so a kind beyond
  // the last symbol would fail.
  const { color, dark, soft } = SEAT_PALETTE[(kind - 1) % SEAT_PALETTE.length]!;
  const look = LOOKS[kind - 1]!;
  const { solid, strokes, details } = look;
  context.save();
  context.translate(x, y);
  context.lineJoin = "round";
  context.lineCap = "round";
  const lit = context.createLinearGradient(-16, -26, 14, 26);
  for (const [stop, tone] of [soft, color, color, dark].entries()) lit.addColorStop(stop / 3, tone);
  // 7 + 2 × 2.5 = 12 wide, so 2.5 stays visible on both sides of the lit line.
  if (strokes) drawAlong(context, strokes, dark, STROKE + 2 * OUTLINE);
  if (solid) {
    drawAlong(context, solid, dark, 2 * OUTLINE);
    context.fillStyle = lit;
    context.fill(new Path2D(solid));
  }
  if (strokes) drawAlong(context, strokes, lit, STROKE);
  if (details) drawAlong(context, details, dark, 2.5);
  if (look === SYMBOLS.flower) paintHeart(context, dark);
  context.restore();
}

function drawAlong(context: Context, path: string, style: string | CanvasGradient, width: number) {
  context.strokeStyle = style;
  context.lineWidth = width;
  context.stroke(new Path2D(path));
}

function paintHeart(context: Context, dark: string): void {
  fillCircle(context, 0, 0, 9, dark);
  fillCircle(context, 0, 0, 7, GAME_COLORS.brass);
  fillCircle(context, -2, -2, 2.5, "rgb(255 255 255 / 0.55)");
}
