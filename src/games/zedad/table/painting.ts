/*
 * Paints the board, tiles, canal previews and gardens on 2D canvas contexts. Tiles and gardens are
 * described in a square of 64 units, so their painters first scale the context and then hand lists
 * of shapes to `paintShapes`. `paintTile`, `paintCanals` and `paintGarden` leave the context
 * scaled, and the first two also leave it turned, so each call needs a context with a fresh
 * transform.
 */
import { cellCentre, cellRect } from "@/runtime/grid/gridLayout";
import { fillCircle, outline } from "@/runtime/scene/canvasShapes";
import { GARDENS, type Seat, SPOTS, type ZedadTile } from "../board";
import { canalShapes, gardenShapes, SEATS, type Shape, SLAB, WATER } from "../pictures";
import { BOARD_SIZE, GARDEN_SIZE, GRID, gardenCentre, PITCH } from "./layout";

type Context = CanvasRenderingContext2D;

const BRASS = "#9b7b45";
/**
 * The size is the board less the inset on both sides: 648 - 2 * 65 = 518.
 */
const FIELD = { inset: 65, size: BOARD_SIZE - 130, corner: 16 };
const PLATE = { inset: 12, size: BOARD_SIZE - 24, corner: 38 };

export function paintBoard(context: Context): void {
  context.fillStyle = lamplight(context, "#f3cf94", "#c08a4e", "#7d4f2a");
  context.fillRect(0, 0, BOARD_SIZE, BOARD_SIZE);
  context.beginPath();
  context.roundRect(PLATE.inset, PLATE.inset, PLATE.size, PLATE.size, PLATE.corner);
  context.fillStyle = lamplight(context, "#d8875a", "#b0603a", "#7c3c25");
  context.fill();
  outline(context, "rgb(60 32 12 / .7)", 3);
  context.beginPath();
  context.roundRect(FIELD.inset, FIELD.inset, FIELD.size, FIELD.size, FIELD.corner);
  context.fillStyle = "#2b1510";
  context.fill();
  outline(context, BRASS, 3);
  for (const garden of GARDENS) {
    const cell = cellCentre(GRID, garden);
    const bed = gardenCentre(garden);
    // The wider brass line comes first, so 3 units of it remain visible on both sides of the bed.
    // The channel ends halfway to the cell's centre, 37 units from it and just outside the cell's
    // edge at 36.
    for (const [color, width] of [
      [BRASS, 24],
      [WATER.bed, 18],
    ] as const) {
      context.beginPath();
      context.moveTo(bed.x, bed.y);
      context.lineTo((bed.x + cell.x) / 2, (bed.y + cell.y) / 2);
      outline(context, color, width);
    }
  }
  for (const spot of SPOTS) {
    const { x, y } = cellRect(GRID, spot);
    context.beginPath();
    context.roundRect(x + 3, y + 3, PITCH - 6, PITCH - 6, 11);
    context.fillStyle = (spot.row + spot.col) % 2 === 0 ? "#5a3226" : "#4a281e";
    context.fill();
    outline(context, "rgb(234 210 163 / .62)", 2);
  }
}

/** A gradient from the upper left to the lower right. */
function lamplight(context: Context, ...tones: string[]): CanvasGradient {
  const light = context.createLinearGradient(0, 0, BOARD_SIZE, BOARD_SIZE);
  // Made for three tones, at 0, 0.5 and 1. A fourth would get 1.5, which `addColorStop` rejects.
  for (const [index, tone] of tones.entries()) light.addColorStop(index / 2, tone);
  return light;
}

/** `seat` is null for the spring. */
export function paintTile(
  context: Context,
  { tile, rotation }: Pick<ZedadTile, "tile" | "rotation">,
  seat: Seat | null,
  isWet: boolean,
): void {
  const scale = PITCH / 64;
  context.scale(scale, scale);
  paintShapes(context, SLAB);
  // Painted before the turn, so the owner's marks stay upright in every rotation.
  if (seat !== null) for (const corner of CORNERS) paintMark(context, seat, corner, 5.5);
  paintTurned(context, canalShapes(tile, isWet), rotation);
  if (tile !== "source") return;
  // The context is still turned here, which does not matter for circles around the centre of the
  // tile.
  for (const [radius, color] of [
    [21, BRASS],
    [17, WATER.bed],
    [14, WATER.body],
    [6, WATER.light],
  ] as const) {
    fillCircle(context, 32, 32, radius, color);
  }
}

/** Previews the canals of a tile on an empty cell. */
export function paintCanals(
  context: Context,
  { tile, rotation }: Pick<ZedadTile, "tile" | "rotation">,
): void {
  context.scale(PITCH / 64, PITCH / 64);
  context.beginPath();
  context.roundRect(6, 6, 52, 52, 9);
  context.clip();
  // Skips the first two canal shapes, so this depends on the order in which `canalShapes` lists
  // them.
  paintTurned(context, canalShapes(tile).slice(2), rotation);
}

function paintTurned(context: Context, shapes: readonly Shape[], rotation: number): void {
  // Moves the origin to the centre of the 64-unit square, so the quarter turns, clockwise on a
  // canvas, keep the tile in its place.
  context.translate(32, 32);
  context.rotate((rotation * Math.PI) / 2);
  context.translate(-32, -32);
  paintShapes(context, shapes);
}

const CORNERS = [
  [11.5, 11.5],
  [52.5, 11.5],
  [11.5, 51.5],
  [52.5, 51.5],
] as const;

export function paintGarden(context: Context, state: Seat | "dry" | "lost"): void {
  const scale = GARDEN_SIZE / 64;
  context.scale(scale, scale);
  paintShapes(context, gardenShapes(state));
  // Seats are numbers and seat 0 is valid, hence the check of the type and not of truthiness.
  if (typeof state === "number") paintMark(context, state, [52, 12], 8);
}

function paintMark(
  context: Context,
  seat: Seat,
  [x, y]: readonly [number, number],
  radius: number,
): void {
  const { color, dark, mark } = SEATS[seat];
  fillCircle(context, x, y, radius + 1.5, dark);
  // Restored at the end because `paintTile` calls this for four corners in a row, and each
  // position is relative to the untouched tile.
  context.save();
  context.translate(x, y);
  // A point 16 units from the mark's centre lands on the radius: for radius 8 the scale is 0.5.
  // The next step moves the mark's centre at (32, 32) to the origin.
  context.scale(radius / 16, radius / 16);
  context.translate(-32, -32);
  context.fillStyle = color;
  context.fill(new Path2D(mark));
  context.restore();
}

function paintShapes(context: Context, shapes: readonly Shape[]): void {
  // Later shapes cover earlier ones, so the order of the list matters.
  for (const { d, fill, stroke, width = 1, opacity = 1, round } of shapes) {
    const path = new Path2D(d);
    context.globalAlpha = opacity;
    if (fill) {
      context.fillStyle = fill;
      context.fill(path);
    }
    if (!stroke) continue;
    context.lineCap = round ? "round" : "butt";
    context.strokeStyle = stroke;
    context.lineWidth = width;
    context.stroke(path);
  }
  // Opacity stays set on the context, and a translucent last shape would make the marks and
  // circles painted next translucent too.
  context.globalAlpha = 1;
}
