/*
 * Paints gems and the empty board onto a 2D canvas context, layer by layer from back to front.
 * Both painters work in board units: `paintGem` expects the origin at the upper left corner of its
 * cell, `paintBoard` at that of the board.
 */
import { outline, shade, tracePolygon } from "@/runtime/scene/canvasShapes";
import { GAME_COLORS } from "@/runtime/tokens";
import { CELLS } from "../board";
import { facetsOf, GEMS, topOf } from "../gems";
import { BOARD_SIZE, CELL, centreOf } from "./layout";

type Context = CanvasRenderingContext2D;
const EDGE = 3;

/** Paints the gem in the centre of its cell, lit from the upper left. */
export function paintGem(context: Context, kind: number): void {
  const gem = GEMS[kind]!;
  const { color, light, dark } = gem;
  // Everything below is relative to the gem's centre. The shift isn't undone, so the caller must
  // reset the context before painting anything else.
  context.translate(CELL / 2, CELL / 2 - 1);
  context.lineJoin = "round";
  // A canvas path keeps its shifted coordinates after `restore`, so only the tracing needs the
  // offset.
  const body = (sink: number, style: string) => {
    context.save();
    context.translate(0, sink);
    tracePolygon(context, gem.corners);
    context.restore();
    context.fillStyle = style;
    context.fill();
    outline(context, style, EDGE);
  };
  // Each copy sits higher and covers most of the one before: first the shadow, then the dark edge,
  // then the face.
  body(4.5, "rgb(2 3 7 / 0.4)");
  body(2.5, dark);
  body(0, color);
  for (const { corners, light: lamp } of facetsOf(gem)) {
    tracePolygon(context, corners);
    // `lamp` is negative for facets turned away from the light: 0.6 gives white at 0.3, and -0.6
    // gives dark blue at 0.25.
    context.fillStyle =
      lamp > 0 ? `rgb(255 255 255 / ${lamp / 2})` : `rgb(8 10 32 / ${-lamp / 2.4})`;
    context.fill();
  }
  tracePolygon(context, topOf(gem));
  const gloss = context.createLinearGradient(-CELL / 4, -CELL / 4, CELL / 4, CELL / 4);
  // The stops are 0, 0.5 and 1, so the light tone fades out by the middle and the rest stays
  // plain.
  for (const [stop, tone] of [light, color, color].entries()) gloss.addColorStop(stop / 2, tone);
  context.fillStyle = gloss;
  context.fill();
  outline(context, "rgb(255 255 255 / 0.38)", 1.2);
  // The current path is the top by now, so the outer corners are traced again for the rim.
  tracePolygon(context, gem.corners);
  outline(context, "rgb(255 255 255 / 0.3)", 1);
  context.beginPath();
  context.ellipse(-7, -11, 6, 2.6, -0.6, 0, 2 * Math.PI);
  context.fillStyle = "rgb(255 255 255 / 0.62)";
  context.fill();
}

export function paintBoard(context: Context): void {
  const box = (inset: number, radius: number) => {
    context.beginPath();
    context.roundRect(inset, inset, BOARD_SIZE - 2 * inset, BOARD_SIZE - 2 * inset, radius);
  };
  box(0, 18);
  const ground = context.createLinearGradient(0, 0, BOARD_SIZE, BOARD_SIZE);
  ground.addColorStop(0, "#2b3350");
  ground.addColorStop(1, "#10142a");
  context.fillStyle = ground;
  context.fill();
  for (let cell = 0; cell < CELLS; cell++) paintSlot(context, centreOf(cell));
  // Half of a 2 unit line lies on either side of its path, so an inset of 1 keeps it on the board.
  box(1, 17);
  outline(context, GAME_COLORS.brass, 2);
}

function paintSlot(context: Context, { x, y }: { x: number; y: number }): void {
  // Leaves 3 units free on each side, which makes slots of 64 units, the size of the cell frames.
  const [left, top, size] = [x - CELL / 2 + 3, y - CELL / 2 + 3, CELL - 6];
  context.beginPath();
  context.roundRect(left, top, size, size, 12);
  context.fillStyle = shade(context, top, top + size, "#0c1022", "#1a2140");
  context.fill();
  outline(context, "rgb(246 248 255 / 0.07)", 1.2);
}
