import { fillCircle, outline, tracePolygon } from "@/runtime/scene/canvasShapes";
import type { BoardPicture } from "@/runtime/scene/pictures";
import type { StampDrawing } from "@/runtime/scene/stamps";
import { GAME_COLORS, SEAT_PALETTE } from "@/runtime/tokens";
import { FOOTBALL_FIELD } from "../field";
import { FOOTBALL_ARENAS, FOOTBALL_CHARACTERS } from "../state";

/** Everything is drawn in code until the images load, so that the game can start at once. */

type Context = CanvasRenderingContext2D;

export const FOOTBALL_ASSETS = "/game-assets/headfootball/";
const { width: WIDTH, height: HEIGHT, floor: FLOOR, goalTop: GOAL_TOP } = FOOTBALL_FIELD;
const { textHi: light, frameOuter: ink, panel, actionEdge: grass } = GAME_COLORS;
const WHITE = "#ffffff";
/**
 * Arena images are as wide as the field and as high as a phone. The players stand at y = `floor`.
 */
export const ARENA_VIEW = { height: 740, floor: 500 } as const;
const SKIES = [SEAT_PALETTE[1].soft, SEAT_PALETTE[3].soft, SEAT_PALETTE[1].dark];

export const ARENAS: readonly BoardPicture[] = FOOTBALL_ARENAS.map((name, index) => ({
  key: `football-${name}`,
  address: `${FOOTBALL_ASSETS}arena-${index}.webp`,
  width: WIDTH,
  height: ARENA_VIEW.height,
  paint(context) {
    context.fillStyle = SKIES[index]!;
    context.fillRect(0, 0, WIDTH, ARENA_VIEW.floor);
    context.fillStyle = grass;
    context.fillRect(0, ARENA_VIEW.floor, WIDTH, ARENA_VIEW.height);
  },
}));

export function paintPitch(context: Context): void {
  context.globalAlpha = 0.9;
  context.fillStyle = grass;
  context.fillRect(0, FLOOR - 12, WIDTH, HEIGHT);
  line(context, [0, FLOOR, WIDTH, FLOOR], 2, 0.6);
  for (const left of [0, WIDTH - 28]) {
    context.globalAlpha = 0.22;
    context.fillStyle = panel;
    context.fillRect(left, GOAL_TOP, 28, FLOOR - GOAL_TOP);
    for (let x = left; x <= left + 28; x += 7) line(context, [x, GOAL_TOP, x, FLOOR], 1, 0.32);
    for (let y = GOAL_TOP; y < FLOOR; y += 9) line(context, [left, y, left + 28, y], 1, 0.32);
    line(context, [left, GOAL_TOP, left + 28, GOAL_TOP], 6, 1);
  }
  for (const x of [3, WIDTH - 3]) line(context, [x, 0, x, GOAL_TOP], 7, 0.55);
}

function line(context: Context, way: readonly number[], width: number, alpha: number): void {
  context.globalAlpha = alpha;
  context.beginPath();
  context.moveTo(way[0]!, way[1]!);
  context.lineTo(way[2]!, way[3]!);
  outline(context, light, width);
}

function paintBall(context: Context): void {
  fillCircle(context, 12, 12, 11, light);
  context.beginPath();
  context.arc(12, 12, 10.5, 0, 2 * Math.PI);
  outline(context, ink, 1.5);
  const corners = [
    [8, 8],
    [14, 6],
    [18, 12],
    [13, 17],
    [7, 14],
  ];
  tracePolygon(
    context,
    corners.map(([x, y]) => ({ x: x!, y: y! })),
  );
  context.fillStyle = ink;
  context.fill();
}

const shape = (width: number, height: number, paint: (context: Context) => void): StampDrawing => ({
  width,
  height,
  paint,
});

const LOOKS = FOOTBALL_CHARACTERS.map((_, look) => SEAT_PALETTE[look]!.color);

function part(name: string, look: number, width: number, height: number): StampDrawing {
  const colour = LOOKS[look]!;
  return {
    ...shape(width, height, (context) => {
      context.beginPath();
      context.ellipse(width / 2, height / 2, width / 2 - 1, height / 2 - 1, 0, 0, 2 * Math.PI);
      context.fillStyle = colour;
      context.fill();
      if (name !== "head") return;
      for (const at of [0.35, 0.65]) fillCircle(context, at * width, height / 2, 2.5, ink);
    }),
    file: `${FOOTBALL_ASSETS}${name}-${look}.webp`,
  };
}

const rig = <Look extends number>(look: Look) =>
  ({
    [`head${look}`]: part("head", look, 48, 48),
    [`body${look}`]: part("body", look, 32, 34),
    [`arm${look}`]: part("arm", look, 16, 21),
    [`boot${look}`]: part("boot", look, 21, 21),
  }) as Record<`${"head" | "body" | "arm" | "boot"}${Look}`, StampDrawing>;

export const MARKS = {
  ...rig(0),
  ...rig(1),
  ...rig(2),
  ball: shape(24, 24, paintBall),
  /** White marks are tinted when they are placed. */
  bar: shape(16, 16, (context) => {
    context.fillStyle = WHITE;
    context.fillRect(0, 0, 16, 16);
  }),
  dot: shape(48, 48, (context) => fillCircle(context, 24, 24, 24, WHITE)),
  ring: shape(24, 24, (context) => {
    context.beginPath();
    context.arc(12, 12, 9, 0, 2 * Math.PI);
    outline(context, WHITE, 4);
  }),
  /** Points down. */
  pointer: shape(24, 18, (context) => {
    tracePolygon(context, [
      { x: 2, y: 2 },
      { x: 22, y: 2 },
      { x: 12, y: 16 },
    ]);
    context.fillStyle = WHITE;
    context.fill();
    // The outline keeps it visible on bright backgrounds.
    outline(context, ink, 2);
  }),
  /** Points to the right. */
  chevron: shape(20, 28, (context) => {
    context.beginPath();
    context.moveTo(5, 4);
    context.lineTo(15, 14);
    context.lineTo(5, 24);
    context.lineCap = "round";
    context.lineJoin = "round";
    outline(context, WHITE, 5);
  }),
};

export type Mark = keyof typeof MARKS;
export type BodyPart = "head" | "body" | "arm" | "boot";
