/*
 * Defines the small drawings from which the scene builds its picture. Each entry pairs a fixed 48
 * by 48 size with a function that paints on a canvas context. The scene paints them all into one
 * sheet, then places them by name at whatever size, tint and rotation it needs, so shapes are
 * drawn relative to the stamp and not to the board.
 */
import { fillCircle, fillEllipse, outline, tracePolygon } from "@/runtime/scene/canvasShapes";
import type { StampDrawing } from "@/runtime/scene/stamps";

/** White marks are tinted with the colours of the current appearance. */

const SIDE = 48;
const WHITE = "#ffffff";

type Paint = StampDrawing["paint"];

const square = (paint: Paint): StampDrawing => ({ width: SIDE, height: SIDE, paint });

export const MARKS = {
  block: square((context) => {
    context.fillStyle = WHITE;
    context.fillRect(0, 0, SIDE, SIDE);
  }),
  round: square((context) => {
    context.beginPath();
    context.roundRect(0, 0, SIDE, SIDE, 14);
    context.fillStyle = WHITE;
    context.fill();
  }),
  disc: square((context) => fillCircle(context, SIDE / 2, SIDE / 2, SIDE / 2, WHITE)),
  ring: square((context) => {
    context.beginPath();
    // The radius is 24 - 3 = 21, so the 5 wide stroke reaches 23.5 from the middle and isn't cut
    // off at the stamp's edge.
    context.arc(SIDE / 2, SIDE / 2, SIDE / 2 - 3, 0, 2 * Math.PI);
    outline(context, WHITE, 5);
  }),
  cross: square((context) => {
    context.beginPath();
    context.moveTo(8, 8);
    context.lineTo(40, 40);
    context.moveTo(40, 8);
    context.lineTo(8, 40);
    context.lineCap = "round";
    outline(context, WHITE, 9);
  }),
  gate: square((context) => {
    // The triangle points up. The scene turns it for the other edges and relies on this direction.
    tracePolygon(context, [
      { x: 4, y: 40 },
      { x: 24, y: 8 },
      { x: 44, y: 40 },
    ]);
    context.fillStyle = WHITE;
    context.fill();
  }),
  apple: square((context) => {
    // The apple brings its own colours and is placed without a tint. It is painted from back to
    // front: shadow, fruit, stalk, leaf, highlight.
    fillEllipse(context, 25, 41, 17, 4, "rgb(0 0 0 / 0.35)");
    const skin = context.createRadialGradient(18, 20, 2, 24, 27, 19);
    skin.addColorStop(0, "#ff9d8a");
    skin.addColorStop(0.45, "#e8423f");
    skin.addColorStop(1, "#a81f35");
    fillCircle(context, 18, 27, 13, skin);
    fillCircle(context, 30, 27, 13, skin);
    fillEllipse(context, 24, 31, 13, 11, skin);
    context.beginPath();
    context.moveTo(24, 17);
    context.quadraticCurveTo(23, 9, 27, 5);
    context.lineCap = "round";
    outline(context, "#6b4227", 3);
    context.beginPath();
    context.moveTo(25, 12);
    context.quadraticCurveTo(33, 2, 41, 9);
    context.quadraticCurveTo(34, 16, 25, 12);
    context.fillStyle = "#65c97a";
    context.fill();
    fillEllipse(context, 15, 21, 3.5, 5, "rgb(255 255 255 / 0.6)");
  }),
} satisfies Record<string, StampDrawing>;

/**
 * The names come from the keys of MARKS, which `satisfies` keeps literal, so a misspelt mark fails
 * to compile.
 */
export type Mark = keyof typeof MARKS;
