/*
 * Draws the still parts of a table onto a 2D canvas, in board pixels, as layers from the frame up
 * to the pockets. Each layer covers what lies under it, so the order of the calls in `paintTable`
 * decides what stays visible. The finish in the look selects the grain, the ornaments and the
 * weight of the lines. The painters share only the context, so those that clip, move or fade it
 * restore it before the next one runs.
 */
import { fillCircle, outline, tracePolygon } from "@/runtime/scene/canvasShapes";
import { GAME_COLORS } from "@/runtime/tokens";
import { lcgRandom } from "./lcgRandom";
import type { TableLook } from "./look";
import { paintCushions, paintFrame, paintPockets, paintSights, RAIL_PX } from "./rails";
import { boardHeightPx, boardWidthPx, toBoardPx, UNITS_PER_PX } from "./units";

type Context = CanvasRenderingContext2D;

export function paintTable(context: Context, look: TableLook): void {
  const [w, h] = [boardWidthPx(look.table), boardHeightPx(look.table)];
  paintFrame(context, look, w, h);
  paintCloth(context, look, w, h);
  if (look.finish === "graphite") paintGirih(context, w, h);
  paintCushions(context, look);
  if (look.finish === "graphite") paintSights(context, w, h);
  paintLines(context, look);
  paintPockets(context, look, w, h);
}

const NAP_PX = 256;

function paintCloth(context: Context, { cloth, finish }: TableLook, w: number, h: number): void {
  const area = [RAIL_PX, RAIL_PX, w - 2 * RAIL_PX, h - 2 * RAIL_PX] as const;
  context.fillStyle = cloth;
  context.fillRect(...area);
  // A pattern can be null, and then the cloth keeps its plain colour.
  const nap = context.createPattern(napTile(finish), "repeat");
  if (nap) {
    context.fillStyle = nap;
    context.fillRect(...area);
  }
  context.save();
  context.beginPath();
  context.rect(...area);
  context.clip();
  // Must run inside the clip, because strokes may start or end under the rails, and before the
  // origin moves, because they use board coordinates.
  if (finish === "walnut") paintNapStrokes(context, w, h);
  // The light of a lamp above the middle.
  context.translate(w / 2, h / 2);
  // Squeezes the round gradient into an ellipse with the board's proportions: it reaches 0.64 w
  // sideways and 0.64 h up and down. The square filled below therefore covers the whole board, and
  // the clip trims it to the cloth.
  context.scale(1, h / w);
  const lamp = context.createRadialGradient(0, -0.05 * w, 0, 0, 0, 0.64 * w);
  lamp.addColorStop(0, "rgb(255 244 214 / 0.26)");
  lamp.addColorStop(0.5, "rgb(255 244 214 / 0.07)");
  lamp.addColorStop(0.75, "rgb(2 6 18 / 0.12)");
  lamp.addColorStop(1, "rgb(2 6 18 / 0.46)");
  context.fillStyle = lamp;
  context.fillRect(-w, -w, 2 * w, 2 * w);
  context.restore();
}

/** A tile of the cloth's texture that can be repeated without visible seams. */
function napTile(finish: TableLook["finish"]): HTMLCanvasElement {
  const canvas = document.createElement("canvas");
  canvas.width = NAP_PX;
  canvas.height = NAP_PX;
  const context = canvas.getContext("2d")!;
  // A constant seed for each finish gives the same grain at every repaint.
  const random = lcgRandom(finish === "graphite" ? 20973 : 762158);
  for (const tone of ["rgb(255 255 255 / 0.05)", "rgb(255 255 255 / 0.09)", "rgb(0 4 12 / 0.08)"]) {
    context.fillStyle = tone;
    for (let speck = 0; speck < 170; speck += 1) {
      context.fillRect(random() * NAP_PX, random() * NAP_PX, 1.2, 1.2);
    }
  }
  return canvas;
}

/** Fibres brushed towards the top cushion. */
function paintNapStrokes(context: Context, w: number, h: number): void {
  const random = lcgRandom(260);
  context.beginPath();
  for (let stroke = 0; stroke < 260; stroke += 1) {
    const [x, y] = [random() * w, random() * h];
    context.moveTo(x, y);
    // Canvas y grows downwards, so subtracting makes each fibre point up, 60 to 220 px long.
    context.lineTo(x, y - 60 - random() * 160);
  }
  outline(context, "rgb(255 255 255 / 0.03)", 1.5);
}

/** A star of two interlaced squares in the middle of the cloth. */
function paintGirih(context: Context, w: number, h: number): void {
  // `UNITS_PER_PX` cancels out, which leaves 17 % of the width between the margins: a board 1120
  // px wide gives 170 px.
  const size = ((w - 120) * UNITS_PER_PX * 0.17) / UNITS_PER_PX;
  const [x, y] = [w / 2, h / 2];
  const outer = 0.82 * size;
  // The distance from the centre at which the sides of the two squares cross. With `size` 170,
  // `outer` is 139.4 and `inner` about 106.7.
  const inner = (outer * Math.cos(Math.PI / 4)) / Math.cos(Math.PI / 8);
  const corners = (count: number, turn: number, radius: (corner: number) => number) =>
    Array.from({ length: count }, (_, corner) => {
      const angle = turn + (corner * 2 * Math.PI) / count;
      return { x: x + radius(corner) * Math.cos(angle), y: y + radius(corner) * Math.sin(angle) };
    });
  context.save();
  context.globalAlpha = 0.17;
  for (const [radius, width] of [
    [size, 3],
    [0.92 * size, 1.5],
    [inner / 2, 1.5],
  ] as const) {
    context.beginPath();
    context.arc(x, y, radius, 0, 2 * Math.PI);
    outline(context, GAME_COLORS.textHi, width);
  }
  tracePolygon(
    context,
    corners(16, 0, (corner) => (corner % 2 ? inner : outer)),
  );
  context.fillStyle = GAME_COLORS.textHi;
  // Fades only the fill. The path survives it, so the same star is outlined next at the former
  // strength.
  context.globalAlpha = 0.05;
  context.fill();
  context.globalAlpha = 0.17;
  outline(context, GAME_COLORS.textHi, 2);
  for (const turn of [0, Math.PI / 4]) {
    tracePolygon(
      context,
      corners(4, turn, () => outer),
    );
    outline(context, GAME_COLORS.textHi, 2);
  }
  context.restore();
}

function paintLines(context: Context, look: TableLook): void {
  const { table, line, semicircle, spots, finish } = look;
  const isBold = finish === "walnut";
  const [x, y] = [toBoardPx(table.width / 2), toBoardPx(line)];
  context.beginPath();
  context.moveTo(toBoardPx(table.radius), y);
  context.lineTo(toBoardPx(table.width - table.radius), y);
  if (semicircle) {
    const radius = semicircle / UNITS_PER_PX;
    // Starts at the arc's first point, as otherwise a line would join it to the end of the
    // straight line. From 0 to π the arc bulges downwards, towards larger y.
    context.moveTo(x + radius, y);
    context.arc(x, y, radius, 0, Math.PI);
  }
  outline(context, `rgb(255 255 255 / ${isBold ? 0.62 : 0.34})`, isBold ? 1.6 : 2);
  for (const [spotX, spotY] of spots) {
    const color = `rgb(255 255 255 / ${isBold ? 0.75 : 0.5})`;
    fillCircle(context, toBoardPx(spotX), toBoardPx(spotY), isBold ? 2.4 : 3, color);
  }
}
