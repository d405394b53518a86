/*
 * Paints the static grid and single digits with canvas calls in board units. The grid is built
 * from back to front: frame, jade rim, box backgrounds, inner shadow, then lines, so each step may
 * cover the one before. Digits go on small canvases of their own, which the caller must make as
 * large as a cell, or a third of its side for notes, or the text is off centre.
 */
import { outline, shade } from "@/runtime/scene/canvasShapes";
import { GAME_FONT_FAMILY } from "@/runtime/tokens";
import { BOX, SIZE } from "../board";
import { DIGIT_INKS, type DigitInk } from "./inks";
import { BOARD_SIZE, CELL_SIZE, MARGIN } from "./layout";

type Context = CanvasRenderingContext2D;

const FRAME_RADIUS = 24;
const BOX_TONES = [
  ["#1d463e", "#173a34"],
  ["#123029", "#0f2824"],
] as const;
/** The lines must be visible on both background tones. */
const JADE = { box: "#41a283", cell: "rgb(104 205 172 / .62)" };
const DIGIT_PX = 34;
const NOTE_PX = 17;

export function paintGrid(context: Context): void {
  context.beginPath();
  context.roundRect(0, 0, BOARD_SIZE, BOARD_SIZE, FRAME_RADIUS);
  context.fillStyle = shade(context, 0, BOARD_SIZE, "#2b3350", "#141a2c");
  context.fill();
  context.beginPath();
  context.roundRect(1, 1, BOARD_SIZE - 2, BOARD_SIZE - 2, FRAME_RADIUS - 1);
  outline(context, "rgb(14 20 36 / 0.8)", 2);
  const jade = context.createLinearGradient(0, 0, BOARD_SIZE, BOARD_SIZE);
  // Halving the index gives the stops 0, 0.5 and 1.
  for (const [stop, tone] of ["#8ff0cb", "#2f9a78", "#17614b"].entries()) {
    jade.addColorStop(stop / 2, tone);
  }
  context.beginPath();
  context.roundRect(7, 7, BOARD_SIZE - 14, BOARD_SIZE - 14, FRAME_RADIUS - 7);
  outline(context, jade, 9);
  for (let band = 0; band < SIZE / BOX; band++) {
    for (let stack = 0; stack < SIZE / BOX; stack++) paintBox(context, band, stack);
  }
  paintEdgeShadow(context);
  // Runs up to and including SIZE, since the last cell needs a closing line. Both outlines use the
  // same path: the narrower, translucent white one lies on the jade one as a sheen.
  for (let line = 0; line <= SIZE; line++) {
    const isBoxEdge = line % BOX === 0;
    const at = MARGIN + line * CELL_SIZE;
    context.beginPath();
    context.moveTo(MARGIN, at);
    context.lineTo(BOARD_SIZE - MARGIN, at);
    context.moveTo(at, MARGIN);
    context.lineTo(at, BOARD_SIZE - MARGIN);
    outline(context, isBoxEdge ? JADE.box : JADE.cell, isBoxEdge ? 4 : 1.5);
    outline(context, `rgb(255 255 255 / ${isBoxEdge ? 0.24 : 0.09})`, isBoxEdge ? 2.5 : 1);
  }
}

/** Makes the grid look recessed, with light from the upper left. */
function paintEdgeShadow(context: Context): void {
  const [near, far] = [MARGIN, BOARD_SIZE - MARGIN];
  // Keeps the clip and the shadow settings from affecting the lines that are painted afterwards.
  context.save();
  context.beginPath();
  context.rect(near, near, far - near, far - near);
  context.clip();
  context.shadowColor = "rgb(4 7 18 / 0.75)";
  context.shadowBlur = 22;
  context.shadowOffsetX = 5;
  context.shadowOffsetY = 9;
  // The even-odd rule turns the two rectangles into a ring around the grid. The ring itself lies
  // outside the clip, so only its shadow shows, and the offset of 5 and 9 makes it strongest at
  // the top and left.
  context.beginPath();
  context.rect(-MARGIN, -MARGIN, BOARD_SIZE + 2 * MARGIN, BOARD_SIZE + 2 * MARGIN);
  context.rect(near, near, far - near, far - near);
  context.fill("evenodd");
  context.restore();
}

function paintBox(context: Context, band: number, stack: number): void {
  const size = BOX * CELL_SIZE;
  const [x, y] = [MARGIN + stack * size, MARGIN + band * size];
  // The parity of `band + stack` alternates the tones like a chessboard.
  context.fillStyle = shade(context, y, y + size, ...BOX_TONES[((band + stack) % 2) as 0 | 1]);
  context.fillRect(x, y, size, size);
}

/** Paints a digit at the centre of its texture. Notes are a ninth of a cell in size. */
export function paintDigit(context: Context, text: string, ink: DigitInk): void {
  const isNote = ink === "note";
  const middle = (isNote ? CELL_SIZE / BOX : CELL_SIZE) / 2;
  const { color, weight } = DIGIT_INKS[ink];
  context.font = `${weight} ${isNote ? NOTE_PX : DIGIT_PX}px ${GAME_FONT_FAMILY}`;
  context.textAlign = "center";
  context.textBaseline = "alphabetic";
  context.fillStyle = color;
  // Centre the digit's actual height: the usual baseline leaves room for descenders, which digits
  // don't have.
  const { actualBoundingBoxAscent: up, actualBoundingBoxDescent: down } = context.measureText(text);
  // `fillText` expects the baseline. With an ascent of 24 and a descent of 0, it lies 12 below the
  // middle, so the digit extends 12 both ways.
  context.fillText(text, middle, middle + (up - down) / 2);
}
