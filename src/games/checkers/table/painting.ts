/*
 * Paints the board and the fallback pieces onto canvas contexts, in layers from back to front.
 * `paintBoard` lays down the plate, the squares, the grain, a translucent light over them, the
 * frame and finally the names of rows and columns. Only those names depend on the rotation,
 * because the pattern of squares is painted by screen position.
 */
import { seededRandom } from "@/runtime/bots/budget";
import { cellCentre, cellRect } from "@/runtime/grid/gridLayout";
import { spotsOf } from "@/runtime/grid/spots";
import { fillEllipse, outline } from "@/runtime/scene/canvasShapes";
import { GAME_FONT_FAMILY } from "@/runtime/tokens";
import { isDark, SIZE, squareName } from "../board";
import { BOARD_SIZE, CELL_SIZE, GRID, PIECE_SIZE, turned } from "./layout";
import type { PieceColors } from "./sides";

type Context = CanvasRenderingContext2D;

const COLORS = {
  plate: "#1a1411",
  edge: "#0c0908",
  dark: "#5f3f2b",
  light: "#d2b088",
  fibres: "rgb(38 20 10 / .11)",
  frame: "#8a6340",
  names: "#efe3cd",
};

export function paintBoard(context: Context, isTurned: boolean): void {
  // `from` serves as both the left and the top edge of the squares, so the grid must have equal
  // margins on both axes.
  const [from, size] = [GRID.x, SIZE * CELL_SIZE];
  context.beginPath();
  context.roundRect(0, 0, BOARD_SIZE, BOARD_SIZE, 22);
  context.fillStyle = COLORS.plate;
  context.fill();
  context.beginPath();
  context.roundRect(1, 1, BOARD_SIZE - 2, BOARD_SIZE - 2, 21);
  outline(context, COLORS.edge, 2);

  for (const spot of spotsOf(SIZE, SIZE)) {
    const { x, y } = cellRect(GRID, spot);
    context.fillStyle = isDark(spot) ? COLORS.dark : COLORS.light;
    context.fillRect(x, y, CELL_SIZE, CELL_SIZE);
  }
  paintGrain(context);
  // Light from the upper left.
  const light = context.createRadialGradient(from + 120, from + 100, 40, 230, 230, 500);
  light.addColorStop(0, "rgb(255 226 170 / .16)");
  light.addColorStop(1, "rgb(20 8 0 / .26)");
  context.fillStyle = light;
  context.fillRect(from, from, size, size);
  context.beginPath();
  context.rect(from - 1.5, from - 1.5, size + 3, size + 3);
  outline(context, COLORS.frame, 2);

  context.font = `600 17px ${GAME_FONT_FAMILY}`;
  context.fillStyle = COLORS.names;
  context.textAlign = "center";
  context.textBaseline = "middle";
  for (let index = 0; index < SIZE; index++) {
    const { x, y } = cellCentre(GRID, { row: index, col: index });
    // The diagonal meets each row and column once, so one loop labels both edges. The label is
    // placed by screen index but named after the turned square: on a turned board, index 0 shows
    // the names of row and column SIZE - 1. The name must be one character for the column and then
    // one for the row.
    const [column, row] = squareName(turned({ row: index, col: index }, isTurned));
    context.fillText(column!, x, BOARD_SIZE - 14);
    context.fillText(row!, 15, y);
  }
}

function paintGrain(context: Context): void {
  // The fixed seed gives the same grain on each painting, so both rotations of the board look
  // alike.
  const random = seededRandom(5);
  context.beginPath();
  for (const spot of spotsOf(SIZE, SIZE)) {
    const { x, y } = cellRect(GRID, spot);
    for (let fibre = 0; fibre < 5; fibre++) {
      // The cell is split into five bands of 12.8 units, and a fibre starts between 0.2 and 0.8 of
      // its band, so neighbours don't start on the same line. With 0.5 drawn, the first fibre
      // starts 6.4 below the top.
      const at = y + (fibre + 0.2 + 0.6 * random()) * (CELL_SIZE / 5);
      const sway = 5 * (random() - 0.5);
      context.moveTo(x + 1, at);
      context.quadraticCurveTo(x + CELL_SIZE / 2, at + sway, x + CELL_SIZE - 1, at + sway / 3);
    }
  }
  outline(context, COLORS.fibres, 1.6);
}

/** Used when the image of the piece can't be loaded. */
export function paintPiece(context: Context, look: PieceColors, isKing: boolean): void {
  const r = 0.42 * PIECE_SIZE;
  // Moves the origin to the middle of the piece, one unit up to leave room for the shadow below.
  // It isn't restored here, so the context stays shifted for whoever draws next.
  context.translate(PIECE_SIZE / 2, PIECE_SIZE / 2 - 1);
  fillEllipse(context, 1, 3, r, r, "rgb(0 0 0 / .34)");
  fillEllipse(context, 0, 2, r, r, look.side);
  fillEllipse(context, 0, 0, r, r, look.rim);
  fillEllipse(context, 0, 0, 0.88 * r, 0.88 * r, look.face);
  context.beginPath();
  context.arc(0, 0, 0.7 * r, 0, 2 * Math.PI);
  outline(context, look.ring, 2);
  if (isKing) paintCrown(context, look, r);
}

const CROWN = [
  [-0.5, 0.3],
  [-0.5, 0.17],
  [-0.38, -0.22],
  [-0.15, 0.02],
  [0, -0.34],
  [0.15, 0.02],
  [0.38, -0.22],
  [0.5, 0.17],
  [0.5, 0.3],
] as const;

function paintCrown(context: Context, { crownLight }: PieceColors, r: number): void {
  context.beginPath();
  // On a fresh path the first `lineTo` only sets the starting point, so no separate `moveTo` is
  // needed. The points are fractions, scaled to 1.2 times the radius.
  for (const [x, y] of CROWN) context.lineTo(x * 1.2 * r, y * 1.2 * r);
  context.closePath();
  context.fillStyle = crownLight;
  context.fill();
}
