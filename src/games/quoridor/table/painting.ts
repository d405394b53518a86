/*
 * Draws the look of the table in two ways. paintTable and paintPawn paint on a 2D canvas context,
 * while drawWall adds shapes to an engine Graphics object, so walls can be redrawn in different
 * colours and opacities. Everything is layered from back to front, so the order of the calls
 * decides what covers what. The canvas helpers share the context's current path: trace starts and
 * shapes it, and the caller then fills or outlines it.
 */
import type { Engine } from "@/runtime/engine/engine";
import type { Point } from "@/runtime/grid/gridLayout";
import { fillEllipse, outline, shade } from "@/runtime/scene/canvasShapes";
import { GAME_COLORS, hexColorToInt, SEAT_PALETTE } from "@/runtime/tokens";
import { ANCHORS, CELLS, colOf, type Orientation, rowOf, type Seat } from "../board";
import { anchorPoint, BOARD, centreOf, FIELD, GOAL_BANDS } from "./layout";

type Context = CanvasRenderingContext2D;
type Graphics = Engine.GameObjects.Graphics;

export const PAWN_SIZE = 64;
/**
 * A wall fits the gap between tiles: the pitch of 52 less a tile of 44 leaves 8. It runs along two
 * tiles and the gap between them, 2 * 44 + 8 = 96, and stops 1 short of that at both ends.
 */
export const WALL = { length: 94, breadth: 8 };
const TILE = 44;

export function paintTable(context: Context): void {
  const { width, height } = BOARD;
  const copper = context.createLinearGradient(0, 0, width, height);
  for (const [stop, tone] of ["#d98a5c", "#a65a36", "#6e3520"].entries()) {
    // Three tones with indexes 0, 1 and 2 land on the stops 0, 0.5 and 1.
    copper.addColorStop(stop / 2, tone);
  }
  context.fillStyle = copper;
  context.fillRect(0, 0, width, height);
  const { left, top, size } = FIELD;
  for (const band of GOAL_BANDS) paintWell(context, left, band - 10, size, 20, 7);
  paintWell(context, left - 8, top - 8, size + 16, size + 16, 12);
  for (const x of [left / 2, width - left / 2]) {
    for (const y of GOAL_BANDS) paintScrew(context, x, y);
  }
  for (let cell = 0; cell < CELLS; cell++) paintTile(context, cell);
  // Goes over the wall positions row by row and marks the point where four tiles meet. Runs after
  // the tiles, so the dots lie on top.
  for (let anchor = 0; anchor < ANCHORS * ANCHORS; anchor++) {
    const spot = { row: Math.floor(anchor / ANCHORS), col: anchor % ANCHORS };
    const { x, y } = anchorPoint(spot);
    fillEllipse(context, x, y, 1.6, 1.6, "rgb(215 185 120 / .5)");
  }
}

/** The well is recessed, so its lower edge is the lit one. */
function paintWell(
  context: Context,
  x: number,
  y: number,
  width: number,
  height: number,
  radius: number,
): void {
  trace(context, x, y, width, height, radius);
  // The fill comes after the outline and covers the part of the stroke that lies inside the well.
  outline(context, shade(context, y, y + height, "rgb(50 18 8 / .9)", "#f6c39a"), 3);
  context.fillStyle = GAME_COLORS.panelInner;
  context.fill();
}

function paintScrew(context: Context, x: number, y: number): void {
  fillEllipse(context, x, y + 1.5, 6.5, 6.5, "rgb(50 18 8 / .6)");
  fillEllipse(context, x, y, 6, 6, shade(context, y - 6, y + 6, "#ffe9b8", "#a8823f"));
  trace(context, x - 4, y - 0.8, 8, 1.6, 0.8);
  context.fillStyle = "rgb(70 40 12 / .8)";
  context.fill();
}

function paintTile(context: Context, cell: number): void {
  const { x, y } = centreOf(cell);
  const [left, top] = [x - TILE / 2, y - TILE / 2];
  // The dark base sits 3 lower than the face. The face ends at top + 43 and the base at top + 47,
  // so a strip of 4 stays visible below as the tile's thickness.
  trace(context, left, top + 3, TILE, TILE, 7);
  context.fillStyle = "#060a12";
  context.fill();
  trace(context, left, top, TILE, TILE - 1, 7);
  const isEven = (rowOf(cell) + colOf(cell)) % 2 === 0;
  const [upper, lower] = isEven ? ["#34425f", "#2a3650"] : ["#2d3a55", "#243048"];
  context.fillStyle = shade(context, top, top + TILE, upper!, lower!);
  context.fill();
  outline(context, "#9dabd0", 1.25);
  trace(context, left + 6, top + 1.5, TILE - 12, 1, 0.5);
  context.fillStyle = "rgb(255 255 255 / .14)";
  context.fill();
}

/** The seats' pawns also differ in shape, because some players can't tell the colours apart. */
export function paintPawn(context: Context, seat: Seat): void {
  const { color, dark, soft } = SEAT_PALETTE[seat];
  // Moves the origin near the middle of the texture, so the shapes below use coordinates around
  // the pawn. The transform is still set on return, so later drawing on this context would be
  // shifted and scaled too.
  context.translate(PAWN_SIZE / 2, PAWN_SIZE / 2 - 2);
  context.scale(1.2, 1.2);
  fillEllipse(context, 1, 15, 18, 7, "rgb(0 0 0 / .4)");
  const body = context.createLinearGradient(-16, 0, 16, 0);
  for (const [stop, tone] of [dark, soft, color, dark].entries()) {
    body.addColorStop([0, 0.28, 0.6, 1][stop]!, tone);
  }
  // Base, body and head, from bottom to top. They are functions because each needs its own
  // beginPath before it adds its shape; each later part then covers the outline of the one below.
  const parts: readonly (() => void)[] =
    seat === 0
      ? [
          () => context.ellipse(0, 12, 16, 7, 0, 0, 2 * Math.PI),
          () => {
            context.moveTo(-12, 10);
            context.quadraticCurveTo(-4, 4, -5, -6);
            context.lineTo(5, -6);
            context.quadraticCurveTo(4, 4, 12, 10);
            context.closePath();
          },
          () => context.arc(0, -11, 9.5, 0, 2 * Math.PI),
        ]
      : [
          () => context.roundRect(-16, 6, 32, 12, 4),
          () => context.roundRect(-8, -8, 16, 17, 2),
          () => context.roundRect(-10, -21, 20, 17, 5),
        ];
  for (const draw of parts) {
    context.beginPath();
    draw();
    context.fillStyle = body;
    context.fill();
    outline(context, "rgb(0 0 0 / .35)", 1);
  }
  fillEllipse(context, -3.5, seat === 0 ? -14.5 : -16, 3.4, 2, "rgb(255 255 255 / .6)");
}

/**
 * Draws around the given centre. With the default point the wall lies around the layer's own
 * origin, so the caller can position and scale the whole object.
 */
export function drawWall(
  layer: Graphics,
  orientation: Orientation,
  color: number,
  { x, y }: Point = { x: 0, y: 0 },
  alpha = 1,
): void {
  const across = orientation === "h";
  const bar = (
    tone: number,
    opacity: number,
    { shift = 0, length = WALL.length, breadth = WALL.breadth } = {},
  ) => {
    const [w, h] = across ? [length, breadth] : [breadth, length];
    // Half the breadth is the largest radius that fits: the bar of breadth 8 gets 3, the highlight
    // of breadth 2 gets 1.
    const radius = Math.min(3, breadth / 2);
    layer.fillStyle(tone, opacity * alpha);
    layer.fillRoundedRect(x - w / 2 + shift * 0.6, y - h / 2 + shift, w, h, radius);
  };
  bar(0x000000, 0.45, { shift: 3 });
  bar(color, 1);
  // On a horizontal wall the highlight moves up towards the upper edge; on a vertical one it runs
  // along the middle.
  bar(0xffffff, 0.35, { shift: across ? -2 : 0, length: WALL.length - 8, breadth: 2 });
  const reach = WALL.length / 2 - 6;
  layer.fillStyle(hexColorToInt(GAME_COLORS.surface), 0.6 * alpha);
  for (const side of [-reach, reach]) {
    layer.fillCircle(x + (across ? side : 0), y + (across ? 0 : side), 1.8);
  }
}

function trace(
  context: Context,
  x: number,
  y: number,
  width: number,
  height: number,
  radius: number,
): void {
  context.beginPath();
  context.roundRect(x, y, width, height, radius);
}
