/*
 * Draws the wooden board and the men with plain canvas calls. The scene hands both painters to its
 * texture helper, so the drawing ends up in images that it can reuse. Nothing is kept between
 * calls: the size constants and the look passed in decide the result.
 */
import { seededRandom } from "@/runtime/bots/budget";
import { fillCircle, outline } from "@/runtime/scene/canvasShapes";
import { EDGES, POINTS } from "../board";
import { BOARD_SIZE, MAN_RADIUS, pointCenter } from "./layout";
import type { ManLook } from "./sides";

type Context = CanvasRenderingContext2D;

const COLORS = {
  wood: ["#8d5a33", "#7a4a28", "#5f381d"],
  fibres: "rgb(50 26 10 / .16)",
  groove: "rgb(48 24 8 / .75)",
  inlay: "#e3cfa5",
  hole: "#3f2513",
};
/**
 * Leaves 5 units or more around the man. The shadow is the lowest part: it ends 3 units beyond the
 * radius below the middle, so it still fits.
 */
export const MAN_SIZE = Math.ceil(2 * MAN_RADIUS + 10);

/** The corner radius matches the board's frame. */
export function paintBoard(context: Context): void {
  const wood = context.createRadialGradient(150, 120, 40, 250, 250, 480);
  // Three tones give the stops 0, 0.5 and 1. A fourth would give 1.5, which addColorStop rejects
  // with an error.
  for (const [index, tone] of COLORS.wood.entries()) wood.addColorStop(index / 2, tone);
  context.fillStyle = wood;
  context.fillRect(0, 0, BOARD_SIZE, BOARD_SIZE);
  paintGrain(context);

  context.lineCap = "round";
  // The wide groove goes first, 1.5 lower, and the inlay covers its middle. On a horizontal line
  // the groove spans -1.5 to 4.5 and the inlay -1.75 to 1.75, which leaves a dark edge below.
  for (const [shift, style, width] of [
    [1.5, COLORS.groove, 6],
    [0, COLORS.inlay, 3.5],
  ] as const) {
    context.beginPath();
    for (const edge of EDGES) {
      const [from, to] = edge.map(pointCenter) as [Place, Place];
      context.moveTo(from.x, from.y + shift);
      context.lineTo(to.x, to.y + shift);
    }
    outline(context, style, width);
  }
  for (const { x, y } of POINTS.map(pointCenter)) {
    fillCircle(context, x, y, 9, COLORS.inlay);
    fillCircle(context, x, y, 6.5, COLORS.hole);
  }
}

interface Place {
  x: number;
  y: number;
}

function paintGrain(context: Context): void {
  // The fixed seed keeps the grain the same each time the board is painted.
  const random = seededRandom(3);
  context.beginPath();
  for (let y = 4; y < BOARD_SIZE; y += 5 + 7 * random()) {
    const sway = 16 * (random() - 0.5);
    context.moveTo(0, y);
    context.bezierCurveTo(190, y + sway, 370, y - sway, BOARD_SIZE, y + sway / 2);
  }
  outline(context, COLORS.fibres, 1.8);
}

export function paintMan(context: Context, look: ManLook): void {
  const r = MAN_RADIUS;
  // The shift isn't undone, so the context must arrive with its origin at the top left corner of
  // the texture.
  context.translate(MAN_SIZE / 2, MAN_SIZE / 2 - 1);
  fillCircle(context, 1.5, 4, r, "rgb(0 0 0 / .34)");
  fillCircle(context, 0, 2.5, r, look.edge);
  fillCircle(context, 0, 0, r, look.rim);
  const face = context.createRadialGradient(-0.35 * r, -0.45 * r, 1, 0, 0, 1.05 * r);
  for (const [index, tone] of [look.light, look.face, look.shade].entries()) {
    face.addColorStop([0, 0.55, 1][index]!, tone);
  }
  fillCircle(context, 0, -0.5, 0.91 * r, face);
  for (const [radius, width, alpha] of [
    [0.66, 2, 0.5],
    [0.46, 1.6, 0.4],
  ] as const) {
    context.beginPath();
    context.arc(0, 0, radius * r, 0, 2 * Math.PI);
    context.globalAlpha = alpha;
    outline(context, look.groove, width);
  }
  context.globalAlpha = look.sheen;
  context.beginPath();
  context.ellipse(-0.32 * r, -0.5 * r, 0.36 * r, 0.17 * r, -0.5, 0, 2 * Math.PI);
  context.fillStyle = "#fff";
  context.fill();
  // Undoes the sheen's alpha, so that later drawing on this context is opaque.
  context.globalAlpha = 1;
}
