/*
 * Paints the canvas textures of the board: a dark back plate, a panel with transparent holes, the
 * two disc faces and the marker for the last disc. A disc drawn between plate and panel shows only
 * through a hole, so both sizes derive from `DISC_RADIUS`. The plate and panel use board units,
 * while disc and marker are painted inside one cell of `CELL_SIZE`. `circle` and `ring` begin a
 * new path and so discard the one that was open.
 */
import { cellCentre } from "@/runtime/grid/gridLayout";
import { spotsOf } from "@/runtime/grid/spots";
import { shade } from "@/runtime/scene/canvasShapes";
import { COLUMNS, ROWS } from "../board";
import { DISC_COLORS, type DiscColor } from "./discs";
import { CELL_SIZE, DISC_RADIUS, FRAME, GRID } from "./layout";

type Context = CanvasRenderingContext2D;

const CENTRES = spotsOf(ROWS, COLUMNS).map((spot) => cellCentre(GRID, spot));

/** The layer behind the discs. */
export function paintBack(context: Context): void {
  context.beginPath();
  // The plate is 6 units smaller than the panel on each side, so its edge stays hidden behind the
  // panel.
  context.roundRect(FRAME.x + 6, FRAME.y + 6, FRAME.width - 12, FRAME.height - 12, FRAME.radius);
  context.fillStyle = "#17213d";
  context.fill();
  for (const { x, y } of CENTRES) {
    // Shadow of the panel, which gives the empty holes depth.
    const shade = context.createRadialGradient(
      x,
      y + 9,
      DISC_RADIUS * 0.45,
      x,
      y + 3,
      DISC_RADIUS + 3,
    );
    shade.addColorStop(0, "rgb(10 16 36 / 0)");
    shade.addColorStop(1, "rgb(6 10 26 / .85)");
    circle(context, x, y, DISC_RADIUS + 1);
    context.fillStyle = shade;
    context.fill();
  }
}

/** The layer in front of the discs, with transparent holes. */
export function paintFront(context: Context): void {
  const { x: left, y: top, width, height, radius } = FRAME;
  const panel = () => {
    context.beginPath();
    context.roundRect(left, top, width, height, radius);
  };
  panel();
  for (const { x, y } of CENTRES) {
    // Without this move, `arc` would join each hole to the previous subpath with a straight line.
    context.moveTo(x + DISC_RADIUS, y);
    context.arc(x, y, DISC_RADIUS, 0, 2 * Math.PI, true);
  }
  context.fillStyle = shade(context, top, top + height, "#3f60b8", "#334f9e", "#1b2d68");
  // By the even-odd rule a point in a hole lies inside two outlines, panel and circle, and stays
  // unfilled.
  context.fill("evenodd");

  for (const { x, y } of CENTRES) {
    // The lower edge of each hole catches the light.
    ring(
      context,
      x,
      y,
      DISC_RADIUS + 1.5,
      3,
      shade(context, y - 30, y + 30, "#101a3d", "#24397c", "#7f9be0"),
    );
    ring(context, x, y, DISC_RADIUS + 5, 1.5, "rgb(109 135 204 / .22)");
  }
  context.save();
  panel();
  // Clipping to the panel leaves only the inner half of the stroke, 2.5 of 5 units, so the border
  // doesn't spill over the edge.
  context.clip();
  panel();
  context.lineWidth = 5;
  context.strokeStyle = shade(
    context,
    top,
    top + height,
    "rgb(160 185 255 / .55)",
    "#101a3d",
    "#0b1230",
  );
  context.stroke();
  context.restore();
}

/** The colours also differ by a symbol: a dot or a diamond. */
export function paintDisc(context: Context, color: DiscColor): void {
  const { face, light, deep, rim } = DISC_COLORS[color];
  const middle = CELL_SIZE / 2;
  // One unit more than the hole's radius, 30 against 29, so the panel covers the disc's outermost
  // edge and no gap shows.
  const radius = DISC_RADIUS + 1;
  // This shift isn't undone, so later drawing on the same context would start from the cell's
  // middle, not its corner.
  context.translate(middle, middle);

  circle(context, 0, 0, radius);
  context.fillStyle = rim;
  context.fill();
  const body = context.createRadialGradient(-10, -12, 2, 0, 0, radius);
  for (const [stop, tone] of [light, face, deep].entries()) body.addColorStop(stop / 2, tone);
  circle(context, 0, 0, radius - 2.5);
  context.fillStyle = body;
  context.fill();

  // The dish in the disc: dark at the top, bright at the bottom.
  ring(
    context,
    0,
    0,
    19.5,
    2,
    shade(context, -20, 20, "rgb(60 10 20 / .4)", "transparent", "rgb(255 255 255 / .55)"),
  );
  context.fillStyle = rim;
  context.globalAlpha = 0.75;
  context.beginPath();
  if (color === "red") {
    context.arc(0, 0, 6.5, 0, 2 * Math.PI);
    context.fill();
  } else {
    context.moveTo(0, -9.5);
    for (const [x, y] of [
      [9.5, 0],
      [0, 9.5],
      [-9.5, 0],
    ] as const)
      context.lineTo(x, y);
    context.closePath();
    context.lineWidth = 3;
    context.lineJoin = "round";
    context.strokeStyle = rim;
    context.stroke();
  }
  context.globalAlpha = 1;
}

export function paintLastDisc(context: Context): void {
  const middle = CELL_SIZE / 2;
  // Reaches 34 + 1.5 = 35.5 units from the middle, inside the half cell of 38; a much larger ring
  // would be cut off by the texture.
  ring(context, middle, middle, 34, 3, "rgb(255 255 255 / .72)");
  circle(context, middle + 23, middle - 23, 3.5);
  context.fillStyle = "rgb(255 255 255 / .9)";
  context.fill();
}

function circle(context: Context, x: number, y: number, radius: number): void {
  context.beginPath();
  context.arc(x, y, radius, 0, 2 * Math.PI);
}

function ring(
  context: Context,
  x: number,
  y: number,
  radius: number,
  width: number,
  style: string | CanvasGradient,
) {
  circle(context, x, y, radius);
  context.lineWidth = width;
  context.strokeStyle = style;
  context.stroke();
}
