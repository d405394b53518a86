/*
 * Paints the board, the dots, and each seat's line and claimed box onto canvas contexts. The board
 * and dots use the full board coordinates of the layout, while a line and a claim are drawn in
 * their own small canvas from its upper left corner, to be placed later. Shapes are layered from
 * back to front, so the order of the calls decides what stays visible.
 */
import { spotsOf } from "@/runtime/grid/spots";
import { fillCircle, outline, shade } from "@/runtime/scene/canvasShapes";
import { DOTS } from "../board";
import { BOARD_SIZE, dotAt, PITCH } from "./layout";
import { SEATS, type SeatIndex } from "./seats";

type Context = CanvasRenderingContext2D;

/**
 * Boxes are 96 units wide, so a centred claim leaves 7 units free on each side for the lines.
 */
export const CLAIM_SIZE = 82;
/** Includes the room for the rounded ends and the shadow. */
export const STROKE = { length: PITCH + 10, breadth: 18 };

/** Fills the whole canvas: the frame around it rounds the corners. */
export function paintBoard(context: Context): void {
  context.fillStyle = shade(context, 0, BOARD_SIZE, "#6a55b8", "#33266b");
  context.fillRect(0, 0, BOARD_SIZE, BOARD_SIZE);
  // The inner square measures 564 - 28 = 536 units, which leaves a rim of 14 all round.
  roundedSquare(context, BOARD_SIZE / 2, BOARD_SIZE - 28, 22);
  context.fillStyle = shade(context, 0, BOARD_SIZE, "#463687", "#2b2059");
  context.fill();
  outline(context, "rgb(214 200 255 / .22)", 2);
}

/** A separate layer, drawn above the lines. */
export function paintDots(context: Context): void {
  for (const { x, y } of spotsOf(DOTS, DOTS).map(dotAt)) {
    fillCircle(context, x + 1, y + 2.5, 7.5, "rgb(0 0 0 / .4)");
    const body = context.createRadialGradient(x - 2.5, y - 3, 0.5, x, y, 7.5);
    body.addColorStop(0, "#fff8dc");
    body.addColorStop(0.45, "#f0cd78");
    body.addColorStop(1, "#a97c35");
    fillCircle(context, x, y, 7.5, body);
  }
}

/** A horizontal line. */
export function paintLine(context: Context, seat: SeatIndex): void {
  const { color, dark } = SEATS[seat];
  const middle = STROKE.breadth / 2;
  const bar = (y: number, height: number, fill: string | CanvasGradient) => {
    context.beginPath();
    // The round ends are centred at x = 5 and x = 101, one pitch apart, whatever the height. The 9
    // unit bar runs from 0.5 to 105.5 and so fits the 106 units of the canvas.
    context.roundRect(5 - height / 2, y - height / 2, PITCH + height, height, height / 2);
    context.fillStyle = fill;
    context.fill();
  };
  bar(middle + 2, 9, dark);
  bar(middle, 9, color);
  bar(middle - 2, 2.2, "rgb(255 255 255 / .35)");
}

/** The sides also differ by a symbol, not only by colour. */
export function paintClaim(context: Context, seat: SeatIndex): void {
  const { color, dark } = SEATS[seat];
  const middle = CLAIM_SIZE / 2;
  roundedSquare(context, middle, CLAIM_SIZE - 3, 10);
  context.globalAlpha = 0.26;
  context.fillStyle = shade(context, 0, CLAIM_SIZE, color, dark);
  context.fill();
  context.globalAlpha = 0.45;
  outline(context, color, 1.5);
  // The symbol must be opaque; without this reset it would keep the transparency of the frame.
  context.globalAlpha = 1;
  const mark = (shift: number, fill: string | CanvasGradient) => {
    context.beginPath();
    if (seat === 0) {
      context.arc(middle, middle + shift, 15, 0, 2 * Math.PI);
    } else {
      context.moveTo(middle, middle - 18 + shift);
      context.lineTo(middle + 18, middle + shift);
      context.lineTo(middle, middle + 18 + shift);
      context.lineTo(middle - 18, middle + shift);
      context.closePath();
    }
    context.fillStyle = fill;
    context.fill();
  };
  // The dark copy, 2.5 units lower, has to come first so that the bright symbol covers all but its
  // lower edge.
  mark(2.5, dark);
  mark(0, shade(context, middle - 18, middle + 20, "#ffffff", color, color));
}

/**
 * Only sets the current path. The caller has to fill or stroke it before another path begins.
 */
function roundedSquare(context: Context, middle: number, size: number, radius: number): void {
  context.beginPath();
  context.roundRect(middle - size / 2, middle - size / 2, size, size, radius);
}
