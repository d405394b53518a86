import { tracePolygon } from "@/runtime/scene/canvasShapes";

type Corners = readonly (readonly [x: number, y: number])[];

const DIAMOND: Corners = [
  [0, -1.15],
  [1.15, 0],
  [0, 1.15],
  [-1.15, 0],
];
const TRIANGLE: Corners = [
  [0, -1.15],
  [1.15, 0.85],
  [-1.15, 0.85],
];
const SQUARE: Corners = [
  [-0.9, -0.9],
  [0.9, -0.9],
  [0.9, 0.9],
  [-0.9, 0.9],
];

/** The same marks as text. */
export const SEAT_GLYPHS = ["●", "◆", "▲", "■"];

/** Traces the shape of a seat. Not everybody can tell players apart by colour. */
export function traceSeatMark(
  context: CanvasRenderingContext2D,
  x: number,
  y: number,
  seat: number,
  radius: number,
): void {
  const corners = [null, DIAMOND, TRIANGLE, SQUARE][seat];
  if (corners) {
    tracePolygon(
      context,
      corners.map(([right, down]) => ({ x: x + right * radius, y: y + down * radius })),
    );
  } else {
    context.beginPath();
    context.arc(x, y, radius, 0, 2 * Math.PI);
  }
}
