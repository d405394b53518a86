/*
 * Paints the board, the frame of the last move and the marks on 2D canvas contexts. `paintBoard`
 * works in board units and moves the origin to each cell; the other painters expect the origin at
 * the corner of a single cell. A mark is a list of strokes: `share` gives the part of a stroke
 * that is due, `trace` adds that part to the path, and `paintMark` outlines it in three layers.
 */
import { cellRect } from "@/runtime/grid/gridLayout";
import { outline, shade } from "@/runtime/scene/canvasShapes";
import { SPOTS } from "../board";
import { MARK_COLORS, type Mark } from "../marks";
import { BOARD_SIZE, CELL_RADIUS, CELL_SIZE, GRID } from "./layout";

type Context = CanvasRenderingContext2D;

const MARK_REACH = 0.28 * CELL_SIZE;
const MARK_STROKE = 0.15 * CELL_SIZE;
/** Height of the dark edge below a mark. */
const MARK_DEPTH = 3.5;

/** The corner radius matches the board's frame. */
export function paintBoard(context: Context): void {
  context.fillStyle = shade(context, 0, BOARD_SIZE, "#5b70cf", "#34449a");
  context.fillRect(0, 0, BOARD_SIZE, BOARD_SIZE);
  for (const spot of SPOTS) {
    const { x, y } = cellRect(GRID, spot);
    context.save();
    context.translate(x, y);
    paintCell(context);
    context.restore();
  }
}

function paintCell(context: Context): void {
  roundedRect(context, 0, CELL_SIZE, CELL_RADIUS);
  context.fillStyle = shade(context, 0, CELL_SIZE, "#172052", "#222e6e");
  context.fill();
  outline(context, "#7387dc", 1.5);
}

export function paintLastMove(context: Context): void {
  // The inset is half the line width, so the outline's outer edge meets the cell's edge and is not
  // cut off.
  roundedRect(context, 1.5, CELL_SIZE - 3, CELL_RADIUS - 1);
  outline(context, "rgb(255 255 255 / .6)", 3);
  context.beginPath();
  context.arc(CELL_SIZE - 11, 11, 4, 0, 2 * Math.PI);
  context.fillStyle = "rgb(255 255 255 / .9)";
  context.fill();
}

/** Paints a mark; `drawn` is the part that is complete, from 0 to 1. */
export function paintMark(context: Context, mark: Mark, drawn = 1): void {
  const { color, light, deep, dark } = MARK_COLORS[mark];
  const body = context.createLinearGradient(-MARK_REACH, -MARK_REACH, MARK_REACH, MARK_REACH);
  for (const [stop, tone] of [light, color, deep].entries()) body.addColorStop(stop / 2, tone);
  // The origin stays at the centre afterwards, so each call needs a context whose origin is at the
  // cell's corner again.
  context.translate(CELL_SIZE / 2, CELL_SIZE / 2);
  context.lineCap = "round";
  for (const stroke of STROKES[mark]) {
    const length = stroke.share(drawn);
    // Skips a stroke that has not begun, such as the second one of X while `drawn` is at most 0.5.
    if (length <= 0) continue;
    const layer = (style: string | CanvasGradient, width: number, shift: number) => {
      context.beginPath();
      context.save();
      context.translate(0, shift);
      stroke.trace(context, length);
      // The path is not part of the saved state, so the shifted points survive this and are
      // outlined without the shift.
      context.restore();
      outline(context, style, width);
    };
    layer(dark, MARK_STROKE, MARK_DEPTH);
    layer(body, MARK_STROKE, 0);
    layer("rgb(255 255 255 / .28)", MARK_STROKE / 5, -MARK_STROKE / 5);
  }
}

interface Stroke {
  /** Converts the progress of the whole mark to that of this stroke, from 0 to 1. */
  share(drawn: number): number;
  trace(context: Context, length: number): void;
}

/**
 * `from` is the side where the stroke starts at the top, -1 for left and 1 for right. The strokes
 * take turns: at `drawn` 0.75, order 0 gives 1 and order 1 gives 0.5.
 */
const slash = (from: number, order: 0 | 1): Stroke => ({
  share: (drawn) => Math.min(Math.max(2 * drawn - order, 0), 1),
  trace(context, length) {
    const [x, y] = [from * MARK_REACH, -MARK_REACH];
    context.moveTo(x, y);
    // Length 0.5 ends at the centre, and 1 at the opposite corner.
    context.lineTo(x - 2 * x * length, y - 2 * y * length);
  },
});

/**
 * Runs clockwise from the top: length 0.25 ends at angle 0, on the right.
 */
const ring: Stroke = {
  share: (drawn) => drawn,
  trace: (context, length) =>
    context.arc(0, 0, MARK_REACH, -Math.PI / 2, (2 * length - 0.5) * Math.PI),
};

const STROKES: Record<Mark, readonly Stroke[]> = { x: [slash(-1, 0), slash(1, 1)], o: [ring] };

function roundedRect(context: Context, inset: number, size: number, radius: number): void {
  context.beginPath();
  context.roundRect(inset, inset, size, size, radius);
}
