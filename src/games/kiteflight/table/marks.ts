/*
 * Contains the drawings for the flight scene as stamps, each with a size and a paint function in
 * its own pixel coordinates. Some also name an image file, and then the painted version stands in
 * until that image has loaded. An anchor gives the point of the stamp that is placed on the
 * course, as fractions of width and height. Sizes, anchors and shapes belong together, so changing
 * one usually means adjusting the others.
 */
import { fillCircle, outline, tracePolygon } from "@/runtime/scene/canvasShapes";
import type { StampDrawing } from "@/runtime/scene/stamps";
import { GAME_COLORS, SEAT_PALETTE } from "@/runtime/tokens";

type Context = CanvasRenderingContext2D;

const { tileIvory: light, boardDark: ink, brass: gold } = GAME_COLORS;
const red = SEAT_PALETTE[0].color;
const WHITE = "#ffffff";

export const KITE_ASSETS = "/game-assets/kiteflight/";
/**
 * Obstacles reach in from the side of the course. The right edge of the picture is the inner end of
 * a left obstacle.
 */
export const BLOCK = { width: 300, height: 132 };
/** Rotation centre of the kite picture, as a fraction of its height. The tail starts below it. */
export const KITE_MIDDLE = 52 / 140;

const drawing = (
  width: number,
  height: number,
  paint: (context: Context) => void,
): StampDrawing => ({ width, height, paint });

/**
 * `corners` is a flat list of x and y in turn, so its length must be even.
 */
function polygon(context: Context, corners: readonly number[], fill: string): void {
  const points: { x: number; y: number }[] = [];
  for (let at = 0; at < corners.length; at += 2)
    points.push({ x: corners[at]!, y: corners[at + 1]! });
  tracePolygon(context, points);
  context.fillStyle = fill;
  context.fill();
}

function line(context: Context, way: readonly number[], style: string, width: number): void {
  context.beginPath();
  // On an empty path the first `lineTo` only sets the starting point, so no `moveTo` is needed.
  for (let at = 0; at < way.length; at += 2) context.lineTo(way[at]!, way[at + 1]!);
  context.lineCap = "round";
  context.lineJoin = "round";
  outline(context, style, width);
}

/** Shown until the image has loaded. */
const block = (kind: string, fill: string, top: string): StampDrawing => ({
  ...drawing(BLOCK.width, BLOCK.height, (context) => {
    context.beginPath();
    // Starts 20 pixels left of the picture, which cuts off the rounded corners there and makes the
    // block seem to continue to the side. The right edge ends at -20 + 318 = 298, just inside the
    // width of 300.
    context.roundRect(-20, 4, BLOCK.width + 18, BLOCK.height - 8, 10);
    context.fillStyle = fill;
    context.fill();
    context.fillStyle = top;
    // A lighter strip along the top, ending 4 pixels before the body does.
    context.fillRect(0, 6, BLOCK.width - 6, 22);
  }),
  anchor: [1, 0.5],
  file: `${KITE_ASSETS}${kind}.webp`,
});

export const MARKS = {
  kite: {
    ...drawing(100, 140, (context) => {
      // The dark shape is slightly larger than the two coloured halves painted over it, which
      // leaves a rim around the kite.
      polygon(context, [50, 2, 98, 52, 50, 138, 2, 52], ink);
      polygon(context, [50, 9, 50, 130, 8, 52], red);
      polygon(context, [50, 9, 92, 52, 50, 130], gold);
      line(context, [50, 9, 50, 130], light, 3);
      // The crossbar lies at height 52 of 140, the same point as `KITE_MIDDLE`, so the kite turns
      // around the crossing of its bars.
      line(context, [8, 52, 92, 52], light, 3);
    }),
    anchor: [0.5, KITE_MIDDLE],
    file: `${KITE_ASSETS}kite.webp`,
  },
  marker: drawing(44, 44, (context) => {
    fillCircle(context, 22, 22, 21, ink);
    // Radius 17 on top of 21 leaves a dark ring 4 pixels wide.
    fillCircle(context, 22, 22, 17, gold);
    polygon(context, [22, 11, 32, 29, 12, 29], light);
  }),
  line: drawing(16, 16, (context) => {
    context.fillStyle = WHITE;
    context.fillRect(0, 0, 16, 16);
  }),
  flag: {
    ...drawing(40, 60, (context) => {
      // The pole stands at x = 8, which is the anchor's 0.2 of 40, so the flag is placed by the
      // foot of its pole.
      line(context, [8, 6, 8, 56], ink, 6);
      polygon(context, [10, 6, 38, 16, 10, 28], WHITE);
    }),
    anchor: [0.2, 0.9],
  },
  arrow: drawing(64, 48, (context) => {
    line(context, [8, 24, 50, 24], WHITE, 8);
    line(context, [36, 8, 54, 24, 36, 40], WHITE, 8);
  }),
  field: drawing(64, 64, (context) => {
    context.fillStyle = "rgb(255 255 255 / 0.5)";
    context.fillRect(0, 0, 64, 64);
    context.fillStyle = ink;
    // Dark lines one pixel wide along the left and right edges; top and bottom stay open.
    for (const x of [0, 63]) context.fillRect(x, 0, 1, 64);
  }),
  checkers: drawing(72, 72, (context) => {
    for (let square = 0; square < 9; square++) {
      // Odd and even alternate in both directions because a row has three squares: square 3 is
      // light and lies below the dark square 0.
      context.fillStyle = square % 2 === 0 ? ink : light;
      context.fillRect((square % 3) * 24, Math.floor(square / 3) * 24, 24, 24);
    }
  }),
  roof: block("roof", "#b5643c", "#1f9d98"),
  tree: block("tree", "#2f9a5c", "#8fdc7a"),
  rock: block("rock", "#b8607a", "#5a8a48"),
  wreath: {
    ...drawing(90, 90, (context) => {
      context.beginPath();
      context.arc(45, 45, 32, 0, 2 * Math.PI);
      // The stroke is centred on the radius, so the wreath covers 25 to 39 and stays within the 45
      // available.
      outline(context, "#2f9a5c", 14);
    }),
    file: `${KITE_ASSETS}wreath.webp`,
  },
  cloud: drawing(150, 70, (context) => {
    for (const [x, y, radius] of [
      [36, 44, 24],
      [74, 34, 32],
      [114, 44, 26],
    ] as const) {
      fillCircle(context, x, y, radius, WHITE);
    }
    // Fills the gaps between the circles and gives the cloud a flat base at height 68, where the
    // left circle also ends.
    context.fillRect(36, 44, 78, 24);
  }),
  bow: drawing(28, 20, (context) => polygon(context, [0, 2, 28, 18, 28, 2, 0, 18], WHITE)),
  ring: drawing(80, 80, (context) => {
    context.beginPath();
    context.arc(40, 40, 36, 0, 2 * Math.PI);
    // Reaches 36 + 3 = 39 from the centre, one pixel short of the edge.
    outline(context, WHITE, 6);
  }),
  burst: drawing(100, 100, (context) => {
    for (let spoke = 0; spoke < 8; spoke++) {
      // Eight spokes 45 degrees apart, tilted a little so that none is exactly level or upright.
      const angle = (spoke * Math.PI) / 4 + 0.2;
      const [x, y] = [Math.cos(angle), Math.sin(angle)];
      const far = spoke % 2 === 0 ? 46 : 38;
      // Spokes start 22 pixels from the centre, which leaves the middle empty.
      const way = [50 + 22 * x, 50 + 22 * y, 50 + far * x, 50 + far * y];
      line(context, way, light, 10);
      // Must come after the wider light line, of which 2.5 pixels stay visible on each side.
      line(context, way, red, 5);
    }
  }),
} satisfies Record<string, StampDrawing>;

/**
 * Follows the keys of `MARKS`, so a new drawing becomes a valid name without further changes.
 */
export type Mark = keyof typeof MARKS;
