import type { Engine } from "@/runtime/engine/engine";
import { ensureCanvasTexture } from "@/runtime/scene/canvasTexture";
import { GAME_COLORS, SEAT_PALETTE } from "@/runtime/tokens";
import type { Seat } from "../board";
import {
  BOARD,
  CHECKER_RADIUS,
  MIDDLE,
  POINT_HEIGHT,
  POINT_WIDTH,
  pointTriangle,
  type Slot,
  TRAY,
  TRAY_X,
  topSpot,
} from "./layout";
import { countAt, type Stack } from "./stacks";

/** What may be played now, in the viewer's own points. */
export interface Playable {
  /** Whose checkers they are. */
  seat: Seat;
  origins: readonly Slot[];
  selected: Slot | null;
  goals: readonly Slot[];
}

type Context = CanvasRenderingContext2D;

interface Picture {
  width: number;
  height: number;
  paint(context: Context): void;
}

const { action, boardHighlight, frameShadow } = GAME_COLORS;
const RING_SIZE = 2 * (CHECKER_RADIUS + 8);
const SIDE_CHECKER = { width: 42, height: 10, pitch: 14, first: 30 };
const EDGE = 2;

/** Every mark is a picture: the outlines of drawn shapes would be reckoned anew for every frame. */
const PICTURES = {
  origin: ringed((context) => {
    ring(context, CHECKER_RADIUS + 2, 9, frameShadow, 0.55);
    ring(context, CHECKER_RADIUS + 2, 5, action);
  }),
  selected: ringed((context) => {
    disc(context, CHECKER_RADIUS, 0.16);
    ring(context, CHECKER_RADIUS + 2, 9, frameShadow, 0.55);
    ring(context, CHECKER_RADIUS + 2, 7, action);
  }),
  landing: ringed((context) => {
    disc(context, 18, 0.4);
    ring(context, CHECKER_RADIUS + 2, 4, action);
  }),
  last: ringed((context) => ring(context, CHECKER_RADIUS - 3.5, 3, boardHighlight, 0.9)),
  /** Hangs from the upper rim. */
  point: {
    width: POINT_WIDTH,
    height: POINT_HEIGHT + 2 * EDGE,
    paint(context) {
      context.moveTo(EDGE, EDGE);
      context.lineTo(POINT_WIDTH - EDGE, EDGE);
      context.lineTo(POINT_WIDTH / 2, EDGE + POINT_HEIGHT);
      context.closePath();
      light(context, 3, 0.8);
    },
  },
  tray: {
    width: TRAY.width + 2 * EDGE,
    height: 96 + 2 * EDGE,
    paint(context) {
      context.roundRect(EDGE + 1, EDGE, TRAY.width - 2, 96, TRAY.radius);
      light(context, 4, 1);
    },
  },
  off0: sideChecker(0),
  off1: sideChecker(1),
} satisfies Record<string, Picture>;

type Mark = keyof typeof PICTURES;

/** Before the first one is needed: painting them all would take longer than a frame. */
export function paintMarks(scene: Engine.Scene): void {
  for (const mark of Object.keys(PICTURES) as Mark[]) textureOf(scene, mark);
}

function textureOf(scene: Engine.Scene, mark: Mark): string {
  const { width, height, paint } = PICTURES[mark];
  return ensureCanvasTexture(scene, `bg-${mark}`, width, height, { paint });
}

/** Marks of one kind of news on the board; they are taken away and put down again with each state. */
export class Marks {
  readonly layer: Engine.GameObjects.Container;
  private readonly images: Engine.GameObjects.Image[] = [];
  private used = 0;

  constructor(private readonly scene: Engine.Scene) {
    this.layer = scene.add.container();
  }

  clear(): void {
    for (const image of this.images) image.setVisible(false);
    this.used = 0;
  }

  put(mark: Mark, { x, y }: { x: number; y: number }, isTurned = false): void {
    const key = textureOf(this.scene, mark);
    let image = this.images[this.used];
    if (!image) {
      image = this.scene.add.image(0, 0, key);
      this.images.push(image);
      this.layer.add(image);
    }
    this.used += 1;
    image.setTexture(key).setPosition(x, y).setFlipY(isTurned).setVisible(true);
  }
}

/** Rings around the checkers that may move, and light on the places that the chosen one reaches. */
export function markPlayable(
  marks: Marks,
  { seat, origins, selected, goals }: Playable,
  stacks: readonly Stack[],
  mine: boolean,
): void {
  for (const slot of origins) {
    const mark = slot === selected ? "selected" : "origin";
    marks.put(mark, topSpot(slot, countAt(stacks, slot, seat), mine));
  }
  for (const slot of goals) {
    if (slot === "off") {
      const middle = (mine ? TRAY.lower : TRAY.upper) + TRAY.height / 2;
      marks.put("tray", { x: TRAY.left + TRAY.width / 2, y: middle });
    } else if (slot !== "bar") {
      const [{ y: rim }, , tip] = pointTriangle(slot);
      marks.put("point", { x: tip.x, y: (rim + tip.y) / 2 }, rim > MIDDLE);
      marks.put("landing", topSpot(slot, countAt(stacks, slot, seat) + 1, mine));
    }
  }
}

/** Checkers that are off lie on their sides in the tray. */
export function markOff(marks: Marks, seat: Seat, count: number, mine: boolean): void {
  const { pitch, first } = SIDE_CHECKER;
  for (let index = 0; index < count; index++) {
    const along = first + pitch * index;
    marks.put(`off${seat}`, { x: TRAY_X, y: mine ? BOARD.height - along : along });
  }
}

function ringed(paint: (context: Context) => void): Picture {
  return {
    width: RING_SIZE,
    height: RING_SIZE,
    paint(context) {
      context.translate(RING_SIZE / 2, RING_SIZE / 2);
      paint(context);
    },
  };
}

function ring(context: Context, radius: number, width: number, color: string, alpha = 1): void {
  context.beginPath();
  context.arc(0, 0, radius, 0, 2 * Math.PI);
  context.globalAlpha = alpha;
  context.lineWidth = width;
  context.strokeStyle = color;
  context.stroke();
}

function disc(context: Context, radius: number, alpha: number): void {
  context.beginPath();
  context.arc(0, 0, radius, 0, 2 * Math.PI);
  context.globalAlpha = alpha;
  context.fillStyle = action;
  context.fill();
}

/** Fills what has been traced with light, and lines its edge. */
function light(context: Context, width: number, edge: number): void {
  context.fillStyle = context.strokeStyle = action;
  context.globalAlpha = 0.24;
  context.fill();
  context.globalAlpha = edge;
  context.lineWidth = width;
  context.lineJoin = "round";
  context.stroke();
}

function sideChecker(seat: Seat): Picture {
  const { width, height } = SIDE_CHECKER;
  const { color, dark, soft } = SEAT_PALETTE[seat];
  return {
    width,
    height: height + 4,
    paint(context) {
      const bar = (style: string, top: number, tall: number) => {
        context.beginPath();
        context.roundRect(0, top, width, tall, 4);
        context.fillStyle = style;
        context.fill();
      };
      bar(dark, 3, height + 1);
      bar(color, 1, height);
      context.globalAlpha = 0.6;
      context.fillStyle = soft;
      context.fillRect(5, 2.5, width - 10, 1.5);
    },
  };
}
