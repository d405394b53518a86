/*
 * Draws the board, the tiles and the ring onto 2D canvas contexts that the caller supplies. Sizes
 * and cell positions come from the layout module, so the painted wells line up with whatever else
 * is placed by cellCentre. Each shape is first set as the context's current path and then filled
 * or outlined, so the order of these calls matters.
 */
import { outline, shade } from "@/runtime/scene/canvasShapes";
import { GAME_COLORS, GAME_FONT_FAMILY } from "@/runtime/tokens";
import { CELLS } from "../board";
import { BOARD_SIZE, CELL, cellCentre, TILE } from "./layout";

type Context = CanvasRenderingContext2D;

const DARK = GAME_COLORS.actionText;
const LIGHT = GAME_COLORS.textHi;
const FACES: Readonly<Record<number, { face: string; ink: string }>> = {
  2: { face: "#e5f4f2", ink: DARK },
  4: { face: "#b5e8de", ink: DARK },
  8: { face: "#66d9cd", ink: DARK },
  16: { face: "#29b7c9", ink: LIGHT },
  32: { face: "#3794d5", ink: LIGHT },
  64: { face: "#756fd8", ink: LIGHT },
  128: { face: "#b46ada", ink: LIGHT },
  256: { face: "#e36caf", ink: LIGHT },
  512: { face: "#ef897d", ink: DARK },
  1024: { face: "#f1bd67", ink: DARK },
  2048: { face: "#f7d779", ink: DARK },
};
/**
 * For values without an entry above, such as 4096.
 */
const BEYOND = { face: "#ffe49a", ink: DARK };

const CELL_RADIUS = 16;
/**
 * How far each lower layer of a tile is shifted down. The face is 106 - 6 = 100 high and the
 * lowest layer starts at 12, so it ends at 112, exactly the height of the tile.
 */
const EDGE = 6;

/** A walnut tray with light from the upper left. It is dark, so that the pale tiles stand out. */
export function paintBoard(context: Context): void {
  // Replaces the current path with a rounded square that is inset equally on all sides: an inset
  // of 14 leaves 520 - 28 = 492.
  const box = (inset: number, radius: number) => {
    context.beginPath();
    context.roundRect(inset, inset, BOARD_SIZE - 2 * inset, BOARD_SIZE - 2 * inset, radius);
  };
  box(0, 30);
  const walnut = context.createLinearGradient(0, 0, BOARD_SIZE, BOARD_SIZE);
  for (const [stop, tone] of ["#a87850", "#6d482f", "#472b1c"].entries()) {
    // Three tones give the stops 0, 0.5 and 1.
    walnut.addColorStop(stop / 2, tone);
  }
  context.fillStyle = walnut;
  context.fill();
  box(2, 28);
  outline(context, "rgb(255 232 196 / 0.3)", 2);
  box(14, 24);
  context.fillStyle = shade(context, 0, BOARD_SIZE, "#5d3e2a", "#6d4a33");
  context.fill();
  outline(context, "rgb(215 185 120 / 0.6)", 2);
  for (let cell = 0; cell < CELLS; cell++) paintWell(context, cell);
}

/**
 * Turns the cell's centre back into its corner: cell 0 has its centre at 83, so its well starts at
 * 83 - 53 = 30.
 */
function paintWell(context: Context, cell: number): void {
  const { x, y } = cellCentre(cell);
  const [left, top] = [x - CELL / 2, y - CELL / 2];
  context.beginPath();
  context.roundRect(left, top, CELL, CELL, CELL_RADIUS);
  context.fillStyle = shade(context, top, top + CELL, "#342117", "#463021");
  context.fill();
  outline(context, "#b58d66", 1.5);
}

/**
 * Stacks three equal shapes from the bottom up: the shadow, the edge and the face. Each covers all
 * but the lowest strip of the one before.
 */
export function paintTile(context: Context, value: number, label: string): void {
  const { face, ink } = FACES[value] ?? BEYOND;
  const height = CELL - EDGE;
  const shape = (top: number) => {
    context.beginPath();
    context.roundRect(0, top, TILE.width, height, CELL_RADIUS);
  };
  shape(2 * EDGE);
  context.fillStyle = "rgb(2 3 7 / 0.35)";
  context.fill();
  shape(EDGE);
  context.fillStyle = face;
  context.fill();
  // The path is still the same, so this darkens the tile's own colour and gives each value a
  // matching edge.
  context.fillStyle = "rgb(16 18 48 / 0.42)";
  context.fill();
  shape(0);
  context.fillStyle = face;
  context.fill();
  const light = ["rgb(255 255 255 / 0.3)", "rgb(255 255 255 / 0.04)", "rgb(16 18 48 / 0.1)"];
  context.fillStyle = shade(context, 0, height, ...light);
  context.fill();
  context.beginPath();
  context.roundRect(1, 1, TILE.width - 2, height - 2, CELL_RADIUS - 1);
  outline(context, "rgb(255 255 255 / 0.34)", 2);
  context.font = `700 ${labelSize(value)}px ${GAME_FONT_FAMILY}`;
  context.textAlign = "center";
  context.textBaseline = "alphabetic";
  const { actualBoundingBoxAscent, actualBoundingBoxDescent } = context.measureText(label);
  // Centres the label by its measured glyphs instead of the font's line box. With an ascent of 40
  // and no descent, the baseline is at 70 and the glyphs reach from 30 to 70 on a face 100 high.
  const baseline = (height + actualBoundingBoxAscent - actualBoundingBoxDescent) / 2;
  context.fillStyle = ink;
  context.fillText(label, TILE.width / 2, baseline);
}

/**
 * The size falls as numbers get longer: 64 gets 52, 512 gets 44, 8192 gets 35 and 16,384 gets 28.
 */
function labelSize(value: number): number {
  if (value < 128) return 52;
  if (value < 1024) return 44;
  return value < 16_384 ? 35 : 28;
}

export function paintRing(context: Context): void {
  context.beginPath();
  context.roundRect(2, 2, CELL - 4, CELL - 4, CELL_RADIUS);
  outline(context, GAME_COLORS.brass, 4);
}
