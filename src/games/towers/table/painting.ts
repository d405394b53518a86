/*
 * Paints the board and the tower floors on plain 2D canvases. `paintBoard` works from back to
 * front: the slab's lower edge with its shadow, the coloured sides clipped to the slab, a light
 * gradient, the rim, the side marks and the tiles. `paintFloor` draws one floor on a square of its
 * own. The trace helpers only set the current path, so a fill or outline has to follow before the
 * next trace.
 */
import type { Point } from "@/runtime/grid/gridLayout";
import { hexCorners } from "@/runtime/grid/hexagons";
import { outline, shade, tracePolygon } from "@/runtime/scene/canvasShapes";
import { GAME_COLORS } from "@/runtime/tokens";
import { CELLS, type Seat } from "../board";
import { APOTHEM, BOARD, cellCentre, cellCorners, MIDDLE, RADIUS, SIDE_OWNERS } from "./layout";
import { SIDES } from "./sides";

type Context = CanvasRenderingContext2D;

const SLAB = { rounding: 60, thickness: 13 };
const PLAIN = ["#55608a", "#39426a"] as const;

export function paintBoard(context: Context): void {
  // The same shape 13 units lower shows below the top face as the slab's thickness.
  traceSlab(context, SLAB.thickness);
  context.shadowColor = "rgb(0 0 0 / .45)";
  context.shadowBlur = 10;
  context.shadowOffsetY = 4;
  context.fillStyle = "#161b33";
  context.fill();
  // Without this reset, the later fills would cast shadows too.
  context.shadowColor = "transparent";
  // The clip cuts the side wedges and the light to the slab. `restore` lifts it before the rim is
  // drawn, or the rim's outer half would be lost.
  context.save();
  traceSlab(context, 0);
  context.clip();
  for (const [side, owner] of SIDE_OWNERS.entries()) paintSide(context, side, owner);
  const light = context.createLinearGradient(100, 0, BOARD.width - 100, BOARD.height);
  light.addColorStop(0, "rgb(255 255 255 / .22)");
  light.addColorStop(0.5, "rgb(255 255 255 / 0)");
  light.addColorStop(1, "rgb(0 0 0 / .25)");
  context.fillStyle = light;
  context.fillRect(0, 0, BOARD.width, BOARD.height);
  context.restore();
  traceSlab(context, 0);
  outline(context, GAME_COLORS.brass, 2.5);
  paintSideMarks(context);
  paintTiles(context);
}

function traceSlab(context: Context, lower: number): void {
  const middle = { x: MIDDLE.x, y: MIDDLE.y + lower };
  const corners = hexCorners(middle, APOTHEM / Math.cos(Math.PI / 6));
  context.beginPath();
  for (const [index, { x, y }] of corners.entries()) {
    const next = corners[(index + 1) % 6]!;
    // Starting in the middle of an edge lets `arcTo` round all six corners alike, the first one
    // included.
    if (index === 0) {
      const last = corners[5]!;
      context.moveTo((last.x + x) / 2, (last.y + y) / 2);
    }
    context.arcTo(x, y, next.x, next.y, SLAB.rounding);
  }
  context.closePath();
}

function paintSide(context: Context, side: number, owner: Seat | null): void {
  // A radius of 400 reaches past the slab, whose corners lie about 365 from the middle, so the
  // clip sets the outer edge. Side 5 wraps round to corner 0.
  const [from, to] = [side, side + 1].map((corner) => hexCorners(MIDDLE, 400)[corner % 6]!);
  tracePolygon(context, [MIDDLE, from!, to!]);
  const [bright, deep] = owner === null ? PLAIN : [SIDES[owner].color, SIDES[owner].dark];
  // The bright tone is reached at 240 + 0.6 × 132 ≈ 319, about where the slab's straight edge
  // lies.
  const glow = context.createRadialGradient(MIDDLE.x, MIDDLE.y, 240, MIDDLE.x, MIDDLE.y, 372);
  glow.addColorStop(0, deep);
  glow.addColorStop(0.6, bright);
  context.fillStyle = glow;
  context.fill();
  outline(context, "#161b33", 5);
}

/** Paints the seats' symbols along their sides, between the outer cells. */
function paintSideMarks(context: Context): void {
  for (const [side, owner] of SIDE_OWNERS.entries()) {
    if (owner === null) continue;
    // Direction of the side's middle: 30° for side 0, then 60° more per side, clockwise because y
    // points down.
    const angle = ((side + 0.5) * Math.PI) / 3;
    const [x, y] = [Math.cos(angle), Math.sin(angle)];
    for (const along of [-1, 0, 1]) {
      const shift = along * RADIUS * Math.sqrt(3);
      const [out, aside] = [5.42 * RADIUS, shift];
      // Goes `out` along that direction and `aside` at right angles to it, so the three marks lie
      // parallel to the side, one cell width apart.
      const spot = { x: MIDDLE.x + out * x - aside * y, y: MIDDLE.y + out * y + aside * x };
      traceSign(context, owner, spot, 7);
      context.fillStyle = SIDES[owner].dark;
      context.fill();
    }
  }
}

function paintTiles(context: Context): void {
  for (const cell of CELLS) {
    tracePolygon(context, cellCorners(cell, 1.05));
    context.fillStyle = "#12172c";
    context.fill();
  }
  // A second pass, because the dark outlines above are larger than their cells and would cover the
  // faces of neighbours painted earlier.
  for (const cell of CELLS) {
    const { y } = cellCentre(cell);
    tracePolygon(context, cellCorners(cell, 0.95));
    context.fillStyle = "#3d4a7c";
    context.fill();
    tracePolygon(context, hexCorners({ ...cellCentre(cell), y: y + 1.5 }, 0.92 * RADIUS, 30));
    // Neighbours differ by 1 or 2 in `q - r`, so two cells of the brighter tone never touch.
    // Adding 12 keeps the remainder from being negative.
    const tones =
      (cell.q - cell.r + 12) % 3 === 0 ? ["#2b3660", "#33406f"] : ["#222b4f", "#2a355e"];
    context.fillStyle = shade(context, y - RADIUS, y + RADIUS, ...tones);
    context.fill();
  }
}

/** A disc or a diamond, because some players can't tell the colours apart. */
function traceSign(context: Context, seat: Seat, { x, y }: Point, radius: number): void {
  if (seat === 0) {
    context.beginPath();
    context.arc(x, y, radius, 0, 2 * Math.PI);
    return;
  }
  const reach = 1.25 * radius;
  tracePolygon(context, [
    { x, y: y - reach },
    { x: x + reach, y },
    { x, y: y + reach },
    { x: x - reach, y },
  ]);
}

/** Texture size of a floor, including its shadow. */
export const FLOOR_SIZE = 104;
/** Vertical distance between two floors. */
export const FLOOR_RISE = 11;
const FLOOR_RADII = [42, 33, 24];

/** Paints a floor; `floor` is its level in the tower, and higher levels are smaller. */
export function paintFloor(context: Context, seat: Seat, floor: number): void {
  const { color, dark, light } = SIDES[seat];
  const radius = FLOOR_RADII[floor]!;
  const ground = { x: FLOOR_SIZE / 2, y: FLOOR_SIZE / 2 + 6 };
  const top = { x: ground.x, y: ground.y - FLOOR_RISE };
  // Only the lowest floor casts a shadow on the board.
  if (floor === 0) {
    tracePolygon(context, hexCorners({ x: ground.x + 4, y: ground.y + 5 }, radius, 30));
    context.fillStyle = "rgb(0 0 0 / .38)";
    context.fill();
  }
  const [low, high] = [hexCorners(ground, radius, 30), hexCorners(top, radius, 30)];
  // The left one of the two visible sides is lighter.
  const faces = [
    { from: 2, to: 1, light: `${color}59` },
    { from: 1, to: 0, light: "#00000033" },
  ];
  // Corners count from the lower right, so 2 to 1 is the lower left side and 1 to 0 the lower
  // right one. The opaque dark tone goes first, and the translucent one on top tints it.
  for (const { from, to, light } of faces) {
    tracePolygon(context, [high[from]!, high[to]!, low[to]!, low[from]!]);
    for (const tone of [dark, light]) {
      context.fillStyle = tone;
      context.fill();
    }
  }
  tracePolygon(context, high);
  const face = context.createLinearGradient(
    top.x - radius,
    top.y - radius,
    top.x + radius,
    top.y + radius,
  );
  face.addColorStop(0, light);
  face.addColorStop(0.45, color);
  face.addColorStop(1, color);
  context.fillStyle = face;
  context.fill();
  outline(context, light, 1.5);
  // A brass ring marks the third floor, the highest that has a radius.
  const isTop = floor === FLOOR_RADII.length - 1;
  if (isTop) {
    tracePolygon(context, hexCorners(top, radius - 3, 30));
    outline(context, GAME_COLORS.brass, 5);
  }
  traceSign(context, seat, top, isTop ? 7 : 9);
  context.fillStyle = dark;
  context.fill();
}
