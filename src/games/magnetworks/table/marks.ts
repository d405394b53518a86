/*
 * Defines the board's marks as drawings on a canvas 100 units wide, together with the paths of the
 * images. Marks made with `drawn` exist only as code, while those made with `pictured` also name
 * an image file. The small helpers build paths and leave the stroke to `outline`. The scene looks
 * marks up by their key in `MARKS` and scales them to the cell size.
 */
import { fillCircle, fillEllipse, outline, tracePolygon } from "@/runtime/scene/canvasShapes";
import type { StampDrawing } from "@/runtime/scene/stamps";
import { GAME_COLORS } from "@/runtime/tokens";

/** The marks are drawn in code until their images load, or if they fail to load. */

type Context = CanvasRenderingContext2D;

const { panel, panelInner, tileEdge, frameOuter, boardDark, brass, action, textHi } = GAME_COLORS;

export const ASSETS = "/game-assets/magnetworks/";
/** The picture of each chapter. */
export const HALLS = ["workshop", "storage", "assembly"].map((name) => `${ASSETS}${name}.webp`);

/**
 * The path stays current after the fill, so callers can outline the same shape straight away.
 */
function tile(context: Context, inset: number, corner: number, fill: string): void {
  context.beginPath();
  context.roundRect(inset, inset, 100 - 2 * inset, 100 - 2 * inset, corner);
  context.fillStyle = fill;
  context.fill();
}

/**
 * A stroke is a flat list of x, y pairs and needs an even length. [35, 10, 35, 22, 65, 22, 65, 10]
 * starts at (35, 10) and runs through (35, 22) and (65, 22) to (65, 10). All strokes share one
 * path and are outlined together.
 */
function lines(context: Context, strokes: readonly number[][], style: string, width: number): void {
  context.beginPath();
  for (const [fromX, fromY, ...way] of strokes) {
    context.moveTo(fromX!, fromY!);
    for (let at = 0; at < way.length; at += 2) context.lineTo(way[at]!, way[at + 1]!);
  }
  outline(context, style, width);
}

const drawn = (paint: (context: Context) => void): StampDrawing => ({
  width: 100,
  height: 100,
  paint,
});
const pictured = (name: string, paint: (context: Context) => void): StampDrawing => ({
  ...drawn(paint),
  file: `${ASSETS}${name}.webp`,
});

/** The dark outline keeps the line visible on every picture. */
function circled(context: Context, radius: number, style: string, width: number): void {
  // The wider dark arc must come first, or it would cover the coloured one. With width 6 it is 10
  // wide and shows 2 units on either side.
  for (const [stroke, wide] of [
    [panelInner, width + 4],
    [style, width],
  ] as const) {
    context.beginPath();
    context.arc(50, 50, radius, 0, 2 * Math.PI);
    outline(context, stroke, wide);
  }
}

export const MARKS = {
  floor: drawn((context) => {
    tile(context, 2, 9, panel);
    // The two added hex digits are the opacity, here 4d = 77 of 255 or about 30%. This needs
    // `tileEdge` to be a six-digit hex colour.
    outline(context, `${tileEdge}4d`, 2);
  }),
  wall: pictured("wall", (context) => {
    tile(context, 2, 9, frameOuter);
    outline(context, `${tileEdge}e6`, 2);
    const joints = [
      [15, 35, 85, 35],
      [15, 65, 85, 65],
      [50, 15, 50, 35],
      [30, 35, 30, 65],
      [70, 65, 70, 85],
    ];
    lines(context, joints, `${tileEdge}80`, 2);
  }),
  crate: pictured("crate", (context) => {
    tile(context, 10, 10, boardDark);
    outline(context, brass, 5);
    lines(
      context,
      [
        [20, 20, 80, 80],
        [80, 20, 20, 80],
      ],
      brass,
      5,
    );
  }),
  dock: pictured("dock", (context) => {
    context.beginPath();
    context.roundRect(15, 15, 70, 70, 7);
    outline(context, action, 5);
    context.beginPath();
    context.arc(50, 50, 18, 0, 2 * Math.PI);
    outline(context, textHi, 2);
  }),
  robot: {
    ...pictured("robot", (context) => {
      context.beginPath();
      context.roundRect(16, 25, 68, 62, 18);
      context.fillStyle = action;
      context.fill();
      fillCircle(context, 35, 48, 7, panelInner);
      fillCircle(context, 65, 48, 7, panelInner);
      lines(context, [[35, 10, 35, 22, 65, 22, 65, 10]], brass, 7);
      lines(context, [[38, 67, 62, 67]], panelInner, 3);
    }),
    height: 107,
  },
  part: pictured("part", (context) => {
    // Moves the origin to the middle, so that each turn of 45 degrees swings the next tooth around
    // the centre.
    context.translate(50, 50);
    for (let tooth = 0; tooth < 8; tooth++) {
      context.rotate(Math.PI / 4);
      context.fillStyle = brass;
      context.fillRect(20, -4, 14, 8);
    }
    // Drawn after the teeth to cover their inner ends: they reach from 20 to 34, and this disc has
    // a radius of 25.
    fillCircle(context, 0, 0, 25, brass);
    fillCircle(context, 0, 0, 9, panelInner);
  }),
  /** Shown around free docks. */
  frame: drawn((context) => {
    context.beginPath();
    context.rect(4, 4, 92, 92);
    outline(context, textHi, 4);
  }),
  check: drawn((context) => {
    fillEllipse(context, 50, 50, 46, 46, panelInner);
    context.lineCap = "round";
    context.lineJoin = "round";
    lines(context, [[28, 52, 44, 68, 73, 34]], textHi, 11);
  }),
  ring: drawn((context) => circled(context, 44, brass, 6)),
  /** Shows where the magnet can pull. Points up. */
  pull: drawn((context) => {
    circled(context, 42, action, 7);
    tracePolygon(context, [
      { x: 50, y: 30 },
      { x: 68, y: 60 },
      { x: 32, y: 60 },
    ]);
    context.fillStyle = textHi;
    context.fill();
  }),
  arrow: drawn((context) => {
    // Two passes over the same lines: the dark one, 20 wide, leaves a border of 4.5 units around
    // the brass one, 11 wide. Like `pull`, the arrow points up when it isn't turned.
    for (const [style, width] of [
      [panelInner, 20],
      [brass, 11],
    ] as const) {
      context.lineCap = "round";
      context.lineJoin = "round";
      lines(
        context,
        [
          [50, 88, 50, 18],
          [22, 44, 50, 14, 78, 44],
        ],
        style,
        width,
      );
    }
  }),
} satisfies Record<string, StampDrawing>;

/**
 * `satisfies` checks the drawings but keeps their exact keys, so this is a union of the names and
 * not just `string`.
 */
export type Mark = keyof typeof MARKS;
