/*
 * Paints the board and the stones on 2D canvas contexts. Geometry comes from the layout module and
 * colours from the seat palette, so this code keeps no state between calls. Both painters work
 * from back to front, and each later shape covers part of the earlier ones.
 */
import { hexCorners } from "@/runtime/grid/hexagons";
import { fillCircle, shade, tracePolygon } from "@/runtime/scene/canvasShapes";
import { SEAT_PALETTE } from "@/runtime/tokens";
import { type Seat, SPOTS } from "../board";
import { BOARD, CELL_REACH, cellCentre, edgeLines, RADIUS } from "./layout";

type Context = CanvasRenderingContext2D;

export const STONE_RADIUS = 19;
/**
 * Leaves room for the shadow: it is centred 4 below the middle, so it ends at 24 + 4 + 19 = 47 of
 * 48.
 */
export const STONE_SIZE = 48;

export function paintBoard(context: Context): void {
  const { width, height } = BOARD;
  context.fillStyle = shade(context, 0, height, "#39456a", "#202946");
  context.fillRect(0, 0, width, height);
  for (const seat of [0, 1] as const) {
    const { dark, color, soft } = SEAT_PALETTE[seat];
    // Shadow, body and highlight, in this order. The cells painted afterwards cover the inner part
    // of these lines.
    paintEdges(context, seat, 2, 13, dark);
    paintEdges(context, seat, 0, 11, color);
    paintEdges(context, seat, -2.5, 2, soft);
  }
  for (const spot of SPOTS) {
    const centre = cellCentre(spot);
    tracePolygon(context, hexCorners(centre, CELL_REACH));
    context.fillStyle = shade(context, centre.y - RADIUS, centre.y + RADIUS, "#8291c4", "#6373a8");
    context.fill();
    tracePolygon(context, hexCorners({ x: centre.x, y: centre.y + 0.75 }, CELL_REACH - 2.5));
    context.fillStyle = shade(context, centre.y - RADIUS, centre.y + RADIUS, "#141b30", "#202b4a");
    context.fill();
  }
}

/** `shift` moves the lines down, to draw their shadow. */
function paintEdges(
  context: Context,
  seat: Seat,
  shift: number,
  width: number,
  color: string,
): void {
  // Without a new path, the lines of the previous pass would be stroked again in this colour and
  // width.
  context.beginPath();
  for (const [from, to] of edgeLines(seat)) {
    context.moveTo(from.x, from.y + shift);
    context.lineTo(to.x, to.y + shift);
  }
  context.lineCap = "round";
  context.lineWidth = width;
  context.strokeStyle = color;
  context.stroke();
}

export function paintStone(context: Context, seat: Seat): void {
  const { color, dark, soft } = SEAT_PALETTE[seat];
  const r = STONE_RADIUS;
  // Puts the origin at the centre of the stone. The shift isn't undone, so the context must start
  // untransformed.
  context.translate(STONE_SIZE / 2, STONE_SIZE / 2);
  fillCircle(context, 1, 4, r, "rgb(0 0 0 / .35)");
  fillCircle(context, 0, 2.5, r, dark);
  const body = context.createRadialGradient(-0.35 * r, -0.45 * r, 1, 0, 0, 1.05 * r);
  for (const [stop, tone] of [soft, color, dark].entries()) {
    body.addColorStop([0, 0.55, 1][stop]!, tone);
  }
  fillCircle(context, 0, 0, r, body);
  context.beginPath();
  context.ellipse(-0.32 * r, -0.42 * r, 0.36 * r, 0.2 * r, -0.4, 0, 2 * Math.PI);
  context.fillStyle = "rgb(255 255 255 / .5)";
  context.fill();
}
