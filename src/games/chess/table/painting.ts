/*
 * Paints the still parts of the chess board on a canvas. `paintBoard` works from back to front:
 * frame, squares, a faint wood grain and a sheen, each covering part of what came before, so the
 * order can't be changed freely. `paintNames` is separate because the names depend on how the
 * board is turned. All positions come from the shared grid, which keeps the picture in line with
 * the marks drawn on top.
 */
import { cellCentre, cellRect } from "@/runtime/grid/gridLayout";
import { spotsOf } from "@/runtime/grid/spots";
import { outline } from "@/runtime/scene/canvasShapes";
import { GAME_COLORS, GAME_FONT_FAMILY } from "@/runtime/tokens";
import { SIZE, squareOfSpot } from "../board";
import { BOARD_SIZE, CELL_SIZE, GRID } from "./layout";

type Context = CanvasRenderingContext2D;

const C = GAME_COLORS;
/**
 * The grid's left margin also serves as the top one, so the grid has to be centred on the board.
 */
const EDGE = GRID.x;
const FAR_EDGE = BOARD_SIZE - GRID.x;
const RADIUS = 18;

/** `wood` is the picture of the frame; null leaves it plain. */
export function paintBoard(context: Context, wood: CanvasImageSource | null): void {
  context.beginPath();
  context.roundRect(0, 0, BOARD_SIZE, BOARD_SIZE, RADIUS);
  // The clip is not undone here, so later drawing on this context stays inside the rounded corners
  // too.
  context.clip();
  paintFrame(context, wood);
  paintSquares(context);
  if (wood) {
    context.globalAlpha = 0.065;
    context.globalCompositeOperation = "soft-light";
    context.drawImage(wood, EDGE, EDGE, FAR_EDGE - EDGE, FAR_EDGE - EDGE);
    // Alpha and blend mode must be reset, or the sheen would be painted almost invisibly.
    context.globalAlpha = 1;
    context.globalCompositeOperation = "source-over";
  }
  paintSheen(context);
}

function paintFrame(context: Context, wood: CanvasImageSource | null): void {
  context.fillStyle = C.frameOuter;
  context.fillRect(0, 0, BOARD_SIZE, BOARD_SIZE);
  if (wood) context.drawImage(wood, 0, 0, BOARD_SIZE, BOARD_SIZE);
  const shade = context.createLinearGradient(0, 0, BOARD_SIZE, BOARD_SIZE);
  shade.addColorStop(0, `${C.surface}8c`);
  // The two added hex digits are the opacity, so the colours must have six digits. `8c` is 140 of
  // 255, about 55%, and lets the wood show through.
  shade.addColorStop(0.5, `${C.panelInner}ca`);
  shade.addColorStop(1, `${C.surface}99`);
  context.fillStyle = shade;
  context.fillRect(0, 0, BOARD_SIZE, BOARD_SIZE);

  context.beginPath();
  context.roundRect(2, 2, BOARD_SIZE - 4, BOARD_SIZE - 4, RADIUS - 2);
  outline(context, C.brass, 2);
  const middle = EDGE / 2;
  for (const x of [middle, BOARD_SIZE - middle]) {
    for (const y of [middle, BOARD_SIZE - middle]) paintStud(context, x, y);
  }
  // The top and right edges have an inlay instead of names.
  paintInlay(context, BOARD_SIZE / 2, middle, 0);
  // The quarter turn sets the same inlay upright on the right edge.
  paintInlay(context, BOARD_SIZE - middle, BOARD_SIZE / 2, Math.PI / 2);
}

function paintStud(context: Context, x: number, y: number): void {
  paintDiamond(context, x, y, 8, C.brass);
  paintDiamond(context, x, y, 4, C.boardTeal);
}

function paintInlay(context: Context, x: number, y: number, turn: number): void {
  context.save();
  context.translate(x, y);
  context.rotate(turn);
  context.fillStyle = C.brass;
  // The bars run from -84 to -18 and from 18 to 84, leaving the middle free for the diamonds.
  for (const from of [-84, 18]) context.fillRect(from, -0.6, 66, 1.2);
  paintDiamond(context, 0, 0, 8, C.brass);
  for (const beside of [-10, 10]) paintDiamond(context, beside, 0, 4, C.brass);
  context.restore();
}

function paintDiamond(context: Context, x: number, y: number, side: number, color: string): void {
  context.save();
  context.translate(x, y);
  // Turned by 45 degrees, a square with side 8 is about 11.3 wide from tip to tip.
  context.rotate(Math.PI / 4);
  context.fillStyle = color;
  context.fillRect(-side / 2, -side / 2, side, side);
  context.restore();
}

function paintSquares(context: Context): void {
  context.beginPath();
  // Reaches 3 units beyond the grid on each side. The squares then cover the rest and leave a dark
  // rim.
  context.rect(EDGE - 3, EDGE - 3, FAR_EDGE - EDGE + 6, FAR_EDGE - EDGE + 6);
  context.fillStyle = C.frameShadow;
  context.fill();
  outline(context, C.brass, 1.5);
  for (const spot of spotsOf(SIZE, SIZE)) {
    const { x, y } = cellRect(GRID, spot);
    context.fillStyle = (spot.row + spot.col) % 2 === 0 ? C.boardSage : C.boardTeal;
    context.fillRect(x, y, CELL_SIZE, CELL_SIZE);
    // A light line at the top and a dark one at the bottom give each square a slight relief.
    context.fillStyle = `${C.textHi}38`;
    context.fillRect(x, y, CELL_SIZE, 1);
    context.fillStyle = `${C.frameShadow}16`;
    context.fillRect(x, y + CELL_SIZE - 1, CELL_SIZE, 1);
  }
}

/** Light from the upper left. */
function paintSheen(context: Context): void {
  const sheen = context.createLinearGradient(EDGE, EDGE, FAR_EDGE, FAR_EDGE);
  sheen.addColorStop(0, `${C.tileIvory}14`);
  // Opacity falls to zero just past the middle, then a faint shadow sets in.
  sheen.addColorStop(0.55, `${C.tileIvory}00`);
  sheen.addColorStop(1, `${C.frameShadow}08`);
  context.fillStyle = sheen;
  context.fillRect(EDGE, EDGE, FAR_EDGE - EDGE, FAR_EDGE - EDGE);
  context.beginPath();
  context.rect(EDGE + 1, EDGE + 1, FAR_EDGE - EDGE - 2, FAR_EDGE - EDGE - 2);
  outline(context, `${C.frameShadow}50`, 2);
}

export function paintNames(context: Context, turned: boolean): void {
  context.font = `700 17px ${GAME_FONT_FAMILY}`;
  context.fillStyle = C.tileIvory;
  context.textAlign = "center";
  context.textBaseline = "middle";
  for (let index = 0; index < SIZE; index++) {
    // One walk down the diagonal serves both edges: the spot's column places the file letter, its
    // row the rank digit. If the first spot is a8, it gives the `a` at the bottom and the `8` on
    // the left.
    const { x, y } = cellCentre(GRID, { row: index, col: index });
    const name = squareOfSpot({ row: index, col: index }, turned);
    context.fillText(name[0]!, x, BOARD_SIZE - EDGE / 2);
    context.fillText(name[1]!, EDGE / 2, y);
  }
}
