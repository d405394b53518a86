/*
 * Paints the board, the discs and the mark for legal squares on a 2D canvas context. The order of
 * the steps matters, because later shapes cover earlier ones. The board uses board units from its
 * top left corner, while a disc and a legal mark each fill a drawing area of one cell. The two
 * exported colours are shared with the scene, which draws its own marks.
 */
import { cellCentre, cellRect } from "@/runtime/grid/gridLayout";
import { fillEllipse, outline } from "@/runtime/scene/canvasShapes";
import { GAME_FONT_FAMILY } from "@/runtime/tokens";
import { columnLetter, SIZE, SPOTS } from "../board";
import { DISC_COLORS, type DiscColor } from "./discs";
import { BOARD_SIZE, CELL_SIZE, DISC_RADIUS, GRID } from "./layout";

type Context = CanvasRenderingContext2D;

const COLORS = {
  plate: "#161c30",
  edge: "#0e1424",
  squares: ["#147049", "#0e5a39"],
  lines: "#08321f",
  star: "#062d20",
  starRing: "rgb(102 187 145 / .3)",
  names: "rgb(234 211 164 / .75)",
};

export const HIGHLIGHT = "#f5d794";
export const LAST_MOVE = "#f5cc70";

/** The board isn't mirrored in right-to-left languages. */
export function paintBoard(context: Context): void {
  context.beginPath();
  context.roundRect(0, 0, BOARD_SIZE, BOARD_SIZE, 22);
  context.fillStyle = COLORS.plate;
  context.fill();
  context.beginPath();
  // Inset by 1 with a smaller radius, so that the 2 units of line width stay inside the plate.
  context.roundRect(1, 1, BOARD_SIZE - 2, BOARD_SIZE - 2, 21);
  outline(context, COLORS.edge, 2);

  for (const spot of SPOTS) {
    const { x, y } = cellRect(GRID, spot);
    context.fillStyle = COLORS.squares[(spot.row + spot.col) % 2]!;
    context.fillRect(x, y, CELL_SIZE, CELL_SIZE);
  }
  // The same two limits serve for x and y, which relies on equal margins: 8 cells of 64 take 512
  // of the 564 units and leave 26 on each side.
  const [from, to] = [GRID.x, BOARD_SIZE - GRID.x];
  const light = context.createRadialGradient(
    from + 130,
    from + 110,
    40,
    from + 200,
    from + 200,
    480,
  );
  light.addColorStop(0, "rgb(190 255 215 / .13)");
  light.addColorStop(1, "rgb(0 20 12 / .22)");
  // The translucent light goes over the squares but under the lines, so it doesn't tint them.
  context.fillStyle = light;
  context.fillRect(from, from, to - from, to - from);

  context.beginPath();
  // Eight squares need nine lines, hence `<=`.
  for (let line = 0; line <= SIZE; line++) {
    const at = GRID.x + line * CELL_SIZE;
    context.moveTo(at, from);
    context.lineTo(at, to);
    context.moveTo(from, at);
    context.lineTo(to, at);
  }
  context.globalAlpha = 0.9;
  outline(context, COLORS.lines, 1.5);
  // Without this reset, everything painted afterwards would be slightly transparent.
  context.globalAlpha = 1;
  context.beginPath();
  context.rect(from - 1, from - 1, to - from + 2, to - from + 2);
  outline(context, COLORS.edge, 2);

  for (const row of [2, 6]) {
    for (const col of [2, 6]) {
      context.beginPath();
      // The stars sit where grid lines cross, not in the middle of squares.
      context.arc(GRID.x + col * CELL_SIZE, GRID.y + row * CELL_SIZE, 4, 0, 2 * Math.PI);
      context.fillStyle = COLORS.star;
      context.fill();
      outline(context, COLORS.starRing, 1);
    }
  }

  context.font = `400 13px ${GAME_FONT_FAMILY}`;
  context.fillStyle = COLORS.names;
  context.textAlign = "center";
  context.textBaseline = "middle";
  for (let index = 0; index < SIZE; index++) {
    // A square on the diagonal gives the x of its column and the y of its row in one call.
    const { x, y } = cellCentre(GRID, { row: index, col: index });
    context.fillText(columnLetter(index), x, BOARD_SIZE - 13);
    context.fillText(`${index + 1}`, 13, y);
  }
}

export function paintDisc(context: Context, color: DiscColor): void {
  const { face, rim } = DISC_COLORS[color];
  const r = DISC_RADIUS;
  // The shapes below are centred on 0, 0. The origin isn't moved back, so the caller shouldn't
  // reuse the context as if it were unchanged.
  context.translate(CELL_SIZE / 2, CELL_SIZE / 2);
  fillEllipse(context, 1.5, 3.5, r, 0.95 * r, "rgb(0 0 0 / .32)");
  // A disc is black on one side and white on the other: show the other colour at the edge.
  fillEllipse(context, 0, 2, r, r, DISC_COLORS[color === "black" ? "white" : "black"].rim);
  fillEllipse(context, 0, 0, r, r, face);
  const body = context.createRadialGradient(-0.35 * r, -0.45 * r, 1, 0, 0, 1.1 * r);
  const tones = color === "black" ? ["#4c566b", face, "#07090f"] : ["#ffffff", face, "#bdb6a6"];
  // Pairs the three tones with the stops 0, 0.6 and 1 by index, so both lists must keep the same
  // length.
  for (const [stop, tone] of tones.entries()) body.addColorStop([0, 0.6, 1][stop]!, tone);
  fillEllipse(context, 0, 0, r - 1, r - 1, body);
  context.beginPath();
  context.arc(0, 0, r - 1, 0, 2 * Math.PI);
  outline(context, rim, 2);
  const sheen = color === "black" ? 0.14 : 0.75;
  fillEllipse(context, -0.3 * r, -0.42 * r, 0.38 * r, 0.2 * r, `rgb(255 255 255 / ${sheen})`);
}

export function paintLegal(context: Context): void {
  context.beginPath();
  // 7 + 50 + 7 = 64, so the mark is centred in the cell, with its dot at 32.
  context.roundRect(7, 7, 50, 50, 10);
  context.globalAlpha = 0.14;
  context.fillStyle = HIGHLIGHT;
  context.fill();
  // Only the fill is faint; the outline and the dot need full opacity.
  context.globalAlpha = 1;
  outline(context, HIGHLIGHT, 3);
  fillEllipse(context, 32, 32, 4.5, 4.5, HIGHLIGHT);
}
