/*
 * Paints the board and a substitute checker on a 2D canvas. paintBoard works from back to front:
 * wood, cloth and points, then rims, trays, the bar, the numbers and finally the light over
 * everything. The helpers share the context: trace leaves a path for its caller to clip or stroke,
 * and shade returns a gradient to use as a style. Clipping is enclosed in save and restore, while
 * other settings remain, so a new step has to set the styles it needs.
 */
import { GAME_COLORS, SEAT_PALETTE } from "@/runtime/tokens";
import { POINTS } from "../board";
import { BAR, BOARD, CHECKER_RADIUS, FIELD, MIDDLE, pointTriangle, pointX, TRAY } from "./layout";

type Context = CanvasRenderingContext2D;

/**
 * Without a radius the corners are square.
 */
interface Box {
  x: number;
  y: number;
  width: number;
  height: number;
  radius?: number;
}

/**
 * Keep these as six-digit hex values: the grain colour gets two more digits appended as its alpha,
 * 55 for one third. The same holds for the brass colour below.
 */
const WALNUT = { light: "#a06a3c", base: "#6f4223", deep: "#3c2010", grain: "#2a1408" };
const CLOTH = { light: "#26506a", base: "#1d3d52", deep: "#0e2230" };
const BRASS = "#d7b978";
const IVORY = { lit: "#fff4dc", shaded: "#d3c3a0" };
const EBONY = { lit: "#3b4150", shaded: "#1b1f29" };

/** `lining` is the picture on the cloth; null leaves the cloth plain. */
export function paintBoard(
  context: Context,
  labelOf: (point: number) => string,
  font: string,
  lining: CanvasImageSource | null,
): void {
  const { left, right, top, bottom } = FIELD;
  const half = BAR.width / 2;
  paintWood(context, { x: 0, y: 0, width: BOARD.width, height: BOARD.height });
  // The wells span 26 to 388 and 444 to 806. Each is 362 wide, exactly six points.
  const wells = [
    { x: left, y: top, width: BAR.x - half - left, height: bottom - top, radius: 6 },
    { x: BAR.x + half, y: top, width: right - BAR.x - half, height: bottom - top, radius: 6 },
  ];
  for (const well of wells) paintWell(context, well, lining);
  for (let point = 1; point <= POINTS; point++) paintPoint(context, point);
  // The rims follow the points so that the shadow of the frame also falls on them.
  for (const well of wells) paintRim(context, well);
  for (const y of [TRAY.upper, TRAY.lower]) {
    const tray = { x: TRAY.left, y, width: TRAY.width, height: TRAY.height, radius: TRAY.radius };
    paintWell(context, tray, null);
    paintRim(context, tray);
  }
  paintBar(context);

  context.fillStyle = GAME_COLORS.textLo;
  context.font = `500 21px ${font}`;
  context.textAlign = "center";
  context.textBaseline = "middle";
  for (let point = 1; point <= POINTS; point++) {
    // The tips end at 262 and 378, so numbers at 286 and 354 stand in the gap between them.
    const y = MIDDLE + (point > POINTS / 2 ? -34 : 34);
    context.fillText(labelOf(point), pointX(point), y);
  }
  paintLamplight(context);
}

function paintWood(context: Context, box: Box): void {
  const { x, y, width, height } = box;
  context.save();
  trace(context, box);
  // Drift and bending carry some grain lines past the edge of the box; the clip cuts them off.
  context.clip();
  context.fillStyle = shade(
    context,
    [x, y, x + width, y + height],
    [WALNUT.light, WALNUT.base, WALNUT.deep],
  );
  context.fillRect(x, y, width, height);
  // The grain follows the longer side: across the whole board, but up and down on the narrow bar.
  const lies = width > height;
  const [length, breadth] = lies ? [width, height] : [height, width];
  context.lineWidth = 1.2;
  for (let line = 0; line * 5 < breadth; line++) {
    // Pseudo-random offset that is the same in every drawing.
    const wave = Math.sin(line * 12.9898) * 43758.5453;
    // Subtracting the floor leaves a fraction from 0 up to 1 for negative values too: -2.25 gives
    // 0.75 and a drift of 6.75.
    const drift = 9 * (wave - Math.floor(wave));
    context.strokeStyle = line % 3 === 0 ? "rgb(255 205 140 / .07)" : `${WALNUT.grain}55`;
    context.beginPath();
    for (let step = 0; step <= length; step += 60) {
      // The share that depends on the line number shifts the bend, so neighbouring lines do not
      // run parallel.
      const across = line * 5 + drift + 3 * Math.sin(step / 130 + line * 0.4);
      const [px, py] = lies ? [x + step, y + across] : [x + across, y + step];
      if (step === 0) context.moveTo(px, py);
      else context.lineTo(px, py);
    }
    context.stroke();
  }
  context.restore();
}

function paintWell(context: Context, box: Box, lining: CanvasImageSource | null): void {
  const { x, y, width, height } = box;
  context.save();
  trace(context, box);
  context.clip();
  context.fillStyle = shade(
    context,
    [x, y, x + width, y + height],
    [CLOTH.light, CLOTH.base, CLOTH.deep],
  );
  context.fillRect(x, y, width, height);
  // The picture has the same place for both wells, from 20 to 812 across. Each clip shows its own
  // part, so the picture continues on the other side of the bar.
  if (lining) context.drawImage(lining, BAR.x - 396, MIDDLE - 300, 792, 600);
  context.restore();
}

/** The inner shadow of the frame and a bright edge. */
function paintRim(context: Context, box: Box): void {
  context.save();
  trace(context, box);
  // Only the inner half of the dark stroke and the shadow it casts inwards remain visible.
  context.clip();
  context.shadowColor = "rgb(4 6 12 / .85)";
  context.shadowBlur = 14;
  context.shadowOffsetX = 4;
  context.shadowOffsetY = 6;
  trace(context, box);
  context.lineWidth = 4;
  context.strokeStyle = "#120a06";
  context.stroke();
  // Drops the clip and the shadow before the brass line, which would otherwise cast a shadow as
  // well.
  context.restore();
  trace(context, box, 1.5);
  context.lineWidth = 1.5;
  context.strokeStyle = `${BRASS}80`;
  context.stroke();
}

function paintPoint(context: Context, point: number): void {
  const [start, end, tip] = pointTriangle(point);
  // Colours alternate along a rim, and points facing each other match: 24 and 1 are light, 12 and
  // 13 dark.
  const isLight = (point % 2 === 0) === point > POINTS / 2;
  const { lit, shaded } = isLight ? IVORY : EBONY;
  const middle = { x: tip.x, y: start.y };
  // Two halves, bright on the left and darker on the right, make the point look raised along its
  // axis.
  for (const [edge, color] of [
    [start, lit],
    [end, shaded],
  ] as const) {
    context.beginPath();
    // On an empty path the first lineTo only sets the starting point, so no moveTo is needed.
    for (const { x, y } of [edge, middle, tip]) context.lineTo(x, y);
    context.closePath();
    context.fillStyle = color;
    context.fill();
  }
  context.beginPath();
  // Left open on purpose: the base at the rim gets no outline.
  for (const { x, y } of [start, tip, end]) context.lineTo(x, y);
  context.lineWidth = 1.5;
  context.strokeStyle = isLight ? `${GAME_COLORS.tileEdge}99` : `${BRASS}66`;
  context.stroke();
}

function paintBar(context: Context): void {
  const { x, width } = BAR;
  const bar = { x: x - width / 2, y: 8, width, height: BOARD.height - 16 };
  paintWood(context, bar);
  context.fillStyle = shade(
    context,
    [bar.x, 0, bar.x + width, 0],
    ["rgb(255 220 160 / .28)", "transparent", "rgb(0 0 0 / .35)"],
  );
  context.fillRect(bar.x, bar.y, width, bar.height);
  const side = 9;
  for (const rail of [-1, 1]) {
    const railX = x + rail * (width / 2 - 9);
    for (let y = 22; y < BOARD.height - 18; y += 2 * side) {
      // The quotient grows by 2 per diamond, from 2.44 to 4.44 to 6.44, so the colours take turns,
      // beginning with ivory.
      paintDiamond(context, railX, y, side * 0.62, (y / side) % 4 < 2 ? BRASS : IVORY.lit);
    }
  }
  context.lineWidth = 1;
  context.strokeStyle = "rgb(10 5 2 / .6)";
  context.beginPath();
  context.moveTo(x, bar.y);
  context.lineTo(x, bar.y + bar.height);
  context.stroke();
}

function paintDiamond(context: Context, x: number, y: number, reach: number, color: string): void {
  context.beginPath();
  context.moveTo(x, y - reach);
  context.lineTo(x + reach, y);
  context.lineTo(x, y + reach);
  context.lineTo(x - reach, y);
  context.closePath();
  context.globalAlpha = 0.75;
  context.fillStyle = color;
  context.fill();
  // The centre line, the numbers and the light are painted later and rely on full alpha.
  context.globalAlpha = 1;
}

/** Light from the upper left, dark at the opposite corner. */
function paintLamplight(context: Context): void {
  const { width, height } = BOARD;
  // The light has faded out about 548 units from its centre. The lower right corner is about 848
  // away and gets most of the darkness.
  const light = context.createRadialGradient(230, 120, 20, 230, 120, 900);
  light.addColorStop(0, "rgb(255 206 128 / .26)");
  light.addColorStop(0.35, "rgb(255 196 120 / .09)");
  light.addColorStop(0.6, "rgb(0 0 0 / 0)");
  light.addColorStop(1, "rgb(3 4 12 / .5)");
  context.fillStyle = light;
  context.fillRect(0, 0, width, height);
  const frame = { x: 0, y: 0, width, height, radius: BOARD.radius };
  trace(context, frame, 2);
  context.lineWidth = 3;
  context.strokeStyle = shade(
    context,
    [0, 0, width, height],
    ["rgb(255 224 170 / .7)", "rgb(120 70 35 / .4)", "rgb(10 5 2 / .8)"],
  );
  context.stroke();
}

/**
 * Leaves room for the shadow, which is shifted down by 1.5 and ends at 53.5.
 */
export const CHECKER_SIZE = 54;

/**
 * Used when the checker's image can't be loaded. The sides also differ by shape: a ring or a dot.
 */
export function paintChecker(context: Context, seat: 0 | 1): void {
  const { color, dark, soft } = SEAT_PALETTE[seat];
  const middle = CHECKER_SIZE / 2;
  const disc = (radius: number, style: string, x = middle, y = middle) => {
    context.beginPath();
    context.arc(x, y, radius, 0, 2 * Math.PI);
    context.fillStyle = style;
    context.fill();
  };
  disc(CHECKER_RADIUS, "rgb(2 3 7 / .4)", middle, middle + 1.5);
  // The coloured disc on top is 2.5 smaller, which leaves a dark edge.
  disc(CHECKER_RADIUS, dark);
  disc(CHECKER_RADIUS - 2.5, color);
  context.globalAlpha = 0.5;
  disc(10.5, soft, middle - 7, middle - 7.5);
  context.globalAlpha = 0.9;
  if (seat === 1) {
    disc(7.5, dark);
  } else {
    context.beginPath();
    context.arc(middle, middle, 12.5, 0, 2 * Math.PI);
    context.lineWidth = 2.5;
    context.strokeStyle = dark;
    context.stroke();
  }
  // Restores full alpha for whatever the caller draws next.
  context.globalAlpha = 1;
}

/**
 * Replaces the current path. The inset shortens each side but leaves the radius as it is: a width
 * of 54 with inset 1.5 becomes 51.
 */
function trace(context: Context, { x, y, width, height, radius = 0 }: Box, inset = 0): void {
  context.beginPath();
  context.roundRect(x + inset, y + inset, width - 2 * inset, height - 2 * inset, radius);
}

/**
 * Spreads the colours evenly, three of them at 0, 0.5 and 1. It needs at least two, since a single
 * one would divide 0 by 0 and addColorStop rejects the result.
 */
function shade(
  context: Context,
  [fromX, fromY, toX, toY]: readonly [number, number, number, number],
  colors: readonly string[],
): CanvasGradient {
  const gradient = context.createLinearGradient(fromX, fromY, toX, toY);
  for (const [stop, color] of colors.entries()) {
    gradient.addColorStop(stop / (colors.length - 1), color);
  }
  return gradient;
}
