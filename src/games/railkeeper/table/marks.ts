import { fillCircle, outline, tracePolygon } from "@/runtime/scene/canvasShapes";
import type { StampDrawing } from "@/runtime/scene/stamps";
import { GAME_COLORS, SEAT_PALETTE } from "@/runtime/tokens";
import type { Destination } from "../network";

type Context = CanvasRenderingContext2D;

const SIDE = 64;
const MIDDLE = SIDE / 2;
/** Size of the engine's picture. The cab takes the left half. */
const ENGINE = { width: 96, height: 56 };
const { panel, panelInner, textHi, tileIvory, brass } = GAME_COLORS;

/**
 * Colours of trains, stations and the list of next trains. Each destination also has its own sign.
 */
export const INKS: Readonly<Record<Destination, string>> = {
  sun: SEAT_PALETTE[3].color,
  leaf: SEAT_PALETTE[2].color,
  diamond: SEAT_PALETTE[1].color,
};

/** Paints the sign in white, with room for a dark outline. */
export function paintSign(
  context: Context,
  destination: Destination,
  x: number,
  y: number,
  size: number,
): void {
  context.save();
  context.translate(x, y);
  context.scale(size / 10, size / 10);
  const shape = {
    sun() {
      const corners = Array.from({ length: 8 }, (_, corner) => {
        const reach = corner % 2 === 0 ? 10 : 3.6;
        const angle = (corner * Math.PI) / 4;
        return { x: reach * Math.sin(angle), y: -reach * Math.cos(angle) };
      });
      tracePolygon(context, corners);
    },
    leaf() {
      context.beginPath();
      for (const [leafX, leafY] of [
        [0, -4.6],
        [-4.6, 2],
        [4.6, 2],
      ] as const) {
        context.moveTo(leafX + 4.4, leafY);
        context.arc(leafX, leafY, 4.4, 0, 2 * Math.PI);
      }
      context.moveTo(-3, 9);
      context.lineTo(0, 0);
      context.lineTo(3, 9);
    },
    diamond() {
      tracePolygon(context, [
        { x: 0, y: -9.5 },
        { x: 7.5, y: 0 },
        { x: 0, y: 9.5 },
        { x: -7.5, y: 0 },
      ]);
    },
  }[destination];
  shape();
  context.lineJoin = "round";
  outline(context, panelInner, 3);
  context.fillStyle = textHi;
  context.fill();
  context.restore();
}

const drawing = (paint: (context: Context) => void): StampDrawing => ({
  width: SIDE,
  height: SIDE,
  paint,
});

const train = (destination: Destination) =>
  drawing((context) => {
    fillCircle(context, MIDDLE, MIDDLE, 31, panel);
    fillCircle(context, MIDDLE, MIDDLE, 27, INKS[destination]);
    paintSign(context, destination, MIDDLE, MIDDLE, 18);
  });

/**
 * An engine seen from above, facing right. The sign on its roof is a separate mark, because it must
 * stay upright.
 */
const engine = (destination: Destination): StampDrawing => ({
  width: ENGINE.width,
  height: ENGINE.height,
  paint(context) {
    const box = (place: [number, number, number, number], round: number, fill: string) => {
      context.beginPath();
      context.roundRect(...place, round);
      context.fillStyle = fill;
      context.fill();
    };
    const ink = INKS[destination];
    box([1, 7, 93, 42], 14, panel);
    box([34, 12, 56, 32], 15, ink);
    box([38, 15, 46, 8], 4, "rgb(255 255 255 / 0.4)");
    box([2, 2, 42, 52], 9, panel);
    box([6, 6, 34, 44], 7, ink);
    fillCircle(context, 57, 28, 5, brass);
    fillCircle(context, 75, 28, 10, panel);
    fillCircle(context, 75, 28, 5.5, tileIvory);
    fillCircle(context, 92, 28, 3.5, "#fff6c8");
  },
});

export const MARKS = {
  sun: train("sun"),
  leaf: train("leaf"),
  diamond: train("diamond"),
  engineSun: engine("sun"),
  engineLeaf: engine("leaf"),
  engineDiamond: engine("diamond"),
  /** White marks are tinted when they are placed. */
  bar: drawing((context) => {
    context.fillStyle = "#ffffff";
    context.fillRect(0, 0, SIDE, SIDE);
  }),
  dot: drawing((context) => fillCircle(context, MIDDLE, MIDDLE, MIDDLE, "#ffffff")),
  ring: drawing((context) => {
    context.beginPath();
    context.arc(MIDDLE, MIDDLE, MIDDLE - 4, 0, 2 * Math.PI);
    outline(context, "#ffffff", 5);
  }),
  /** Points to the right. */
  arrow: drawing((context) => {
    tracePolygon(context, [
      { x: 62, y: 32 },
      { x: 14, y: 4 },
      { x: 14, y: 60 },
    ]);
    context.lineJoin = "round";
    outline(context, panelInner, 7);
    context.fillStyle = "#ffffff";
    context.fill();
  }),
  badge: drawing((context) => {
    fillCircle(context, MIDDLE, MIDDLE, 31, panel);
    fillCircle(context, MIDDLE, MIDDLE, 27, brass);
    const corners = Array.from({ length: 10 }, (_, corner) => {
      const reach = corner % 2 === 0 ? 20 : 8.5;
      const angle = (corner * Math.PI) / 5;
      return { x: MIDDLE + reach * Math.sin(angle), y: MIDDLE - reach * Math.cos(angle) };
    });
    tracePolygon(context, corners);
    context.fillStyle = panel;
    context.fill();
  }),
} satisfies Record<string, StampDrawing>;

export type Mark = keyof typeof MARKS;
