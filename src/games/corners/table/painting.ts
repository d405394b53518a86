/*
 * Paints the board and single piece squares on a canvas, stacking filled rounded shapes from back
 * to front, so the order of calls decides what stays visible. Board painting uses board units,
 * while a tile is drawn from the context's origin, so the caller has to move the origin first.
 */
import { cellRect, type GridLayout } from "@/runtime/grid/gridLayout";
import { spotsOf } from "@/runtime/grid/spots";
import { shade } from "@/runtime/scene/canvasShapes";
import { SEAT_PALETTE } from "@/runtime/tokens";
import { BOARD_SIZE } from "./layout";

type Context = CanvasRenderingContext2D;

export function paintBoard(context: Context, grid: GridLayout): void {
  fillSquare(context, 0, 0, BOARD_SIZE, 0, shade(context, 0, BOARD_SIZE, "#c3cde6", "#66729a"));
  // Starts 18 units in, while the squares start at 24, so a rim of 6 units stays visible.
  fillSquare(
    context,
    18,
    18,
    BOARD_SIZE - 36,
    14,
    shade(context, 0, BOARD_SIZE, "#8b97bb", "#6d799e"),
  );
  const radius = Math.max(2, grid.cell / 9);
  for (const spot of spotsOf(grid.rows, grid.cols)) {
    const { x, y, width } = cellRect(grid, spot);
    const tone = (spot.row + spot.col) % 2 === 0 ? "#1e232f" : "#282e3d";
    // One unit less on each side leaves a gap of 2 between neighbours.
    fillSquare(context, x + 1, y + 1, width - 2, radius, tone);
  }
}

/** One square of a piece. */
export function paintTile(context: Context, seat: number, cell: number): void {
  const { color, dark, soft } = SEAT_PALETTE[seat]!;
  const inset = Math.max(1, cell / 20);
  const radius = Math.max(3, cell / 6);
  const size = cell - 2 * inset;
  // Sits lower than the body painted next, so a dark edge of 3.5 units remains below it.
  fillSquare(context, inset, inset + 1.5, size, radius, dark);
  context.beginPath();
  context.roundRect(inset, inset, size, size - 2, radius);
  context.fillStyle = shade(context, inset, cell, soft, color, color, dark);
  context.fill();
  context.beginPath();
  context.roundRect(inset + 2, inset + 2, size - 4, size - 6, radius - 1.5);
  context.fillStyle = color;
  context.fill();
  context.globalAlpha = 0.4;
  context.beginPath();
  context.roundRect(inset + 3, inset + 3, size - 6, Math.max(2, cell / 7), radius / 2);
  context.fillStyle = soft;
  context.fill();
  // Later drawing on this context would otherwise stay faint.
  context.globalAlpha = 1;
}

function fillSquare(
  context: Context,
  x: number,
  y: number,
  size: number,
  radius: number,
  fill: string | CanvasGradient,
): void {
  // Without a new path, fill would paint the earlier shapes again.
  context.beginPath();
  context.roundRect(x, y, size, size, radius);
  context.fillStyle = fill;
  context.fill();
}
