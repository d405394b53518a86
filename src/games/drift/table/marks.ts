/*
 * Defines every stamp the race scene can place, each with its size and a function that draws it.
 * Cars and props also name an image file that takes over from the drawing; the other marks, the
 * ghost included, stay as drawn. The names in MARKS make up the type Mark, so a misspelt name
 * fails to compile.
 */
import { fillCircle, outline, tracePolygon } from "@/runtime/scene/canvasShapes";
import type { StampDrawing } from "@/runtime/scene/stamps";
import { GAME_COLORS, SEAT_PALETTE } from "@/runtime/tokens";

/** Everything is drawn in code until the images load, so that the race can start at once. */

type Context = CanvasRenderingContext2D;

export const DRIFT_ASSETS = "/game-assets/drift/";
const WHITE = "#ffffff";
const { panelInner, frameShadow } = GAME_COLORS;

function drawCar(context: Context, colour: string): void {
  context.fillStyle = frameShadow;
  for (const [x, y] of [
    [2, 14],
    [38, 14],
    [2, 54],
    [38, 54],
  ] as const) {
    // Wheels come first, so the body covers their inner part and leaves 3 units visible on each
    // side.
    context.fillRect(x, y, 8, 18);
  }
  context.beginPath();
  context.roundRect(5, 4, 38, 80, 12);
  context.fillStyle = colour;
  context.fill();
  context.fillStyle = panelInner;
  // Without a new path the next fill would paint the whole body again in the window colour.
  context.beginPath();
  context.roundRect(10, 26, 28, 18, 5);
  context.roundRect(12, 62, 24, 10, 4);
  context.fill();
}

const car = (picture: number, colour: string): StampDrawing => ({
  width: 48,
  height: 88,
  file: `${DRIFT_ASSETS}car-${picture}.webp`,
  paint: (context) => drawCar(context, colour),
});

const prop = (picture: number, colour: string): StampDrawing => ({
  width: 64,
  height: 64,
  file: `${DRIFT_ASSETS}prop-${picture}.webp`,
  paint(context) {
    // The shadow is shifted down and to the right, and the light spot below sits up and to the
    // left.
    fillCircle(context, 35, 36, 24, "rgb(0 0 0 / 0.25)");
    fillCircle(context, 32, 32, 24, colour);
    fillCircle(context, 25, 25, 11, "rgb(255 255 255 / 0.16)");
  },
});

const shape = (size: number, paint: (context: Context) => void): StampDrawing => ({
  width: size,
  height: size,
  paint,
});

export const MARKS = {
  car0: car(0, SEAT_PALETTE[2].color),
  car1: car(1, SEAT_PALETTE[0].color),
  car2: car(2, SEAT_PALETTE[3].color),
  ghost: { width: 48, height: 88, paint: (context) => drawCar(context, WHITE) },
  prop0: prop(0, "#1f6a4c"),
  prop1: prop(1, "#2b8a5c"),
  prop2: prop(2, "#5a6a7c"),
  prop3: prop(3, "#8a9a4c"),
  prop4: prop(4, "#a86a3c"),
  prop5: prop(5, "#b89a5c"),
  /** White marks are tinted when they are placed. */
  bar: shape(16, (context) => {
    context.fillStyle = WHITE;
    context.fillRect(0, 0, 16, 16);
  }),
  dot: shape(48, (context) => fillCircle(context, 24, 24, 24, WHITE)),
  ring: shape(96, (context) => {
    // The radius of 44 leaves 4 units to the edge of the stamp, so the stroke isn't cut off.
    context.beginPath();
    context.arc(48, 48, 44, 0, 2 * Math.PI);
    outline(context, WHITE, 5);
  }),
  /** Points up. */
  pointer: shape(24, (context) => {
    tracePolygon(context, [
      { x: 12, y: 2 },
      { x: 22, y: 21 },
      { x: 2, y: 21 },
    ]);
    context.fillStyle = WHITE;
    context.fill();
  }),
  flame: { ...shape(24, paintFlame), anchor: [0.5, 0] },
} satisfies Record<string, StampDrawing>;

/**
 * Has to stay a function declaration, because MARKS uses it further up while the module loads. The
 * wide end is at the top, where the flame is anchored, so a longer flame grows away from the car.
 */
function paintFlame(context: Context): void {
  tracePolygon(context, [
    { x: 2, y: 0 },
    { x: 22, y: 0 },
    { x: 12, y: 24 },
  ]);
  context.fillStyle = WHITE;
  context.fill();
}

export type Mark = keyof typeof MARKS;
