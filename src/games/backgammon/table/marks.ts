/*
 * Places the markers that lie over the board: rings on movable checkers, highlighted destinations,
 * the last move and the borne-off checkers. MARKS holds a size and a paint function for each
 * picture, and putMark places one of them at a centre point. The positions come from the layout
 * functions, fed with the stack heights that countAt reads from the stacks. The flag mine selects
 * the lower tray and the lower half of the bar.
 */
import type { StampDrawing, Stamps } from "@/runtime/scene/stamps";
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

export interface Playable {
  /** The seat whose checkers these are. */
  seat: Seat;
  origins: readonly Slot[];
  /**
   * Gets its ring only if it is also among the origins, because only those are visited.
   */
  selected: Slot | null;
  goals: readonly Slot[];
}

type Context = CanvasRenderingContext2D;

interface Spot {
  x: number;
  y: number;
}

const { action, boardHighlight, frameShadow } = GAME_COLORS;
/**
 * The widest ring reaches 27 + 4.5 = 31.5 from the centre, which fits into the half size of 33.
 */
const RING_SIZE = 2 * (CHECKER_RADIUS + 8);
const SIDE_CHECKER = { width: 42, height: 10, pitch: 14, first: 30 };
/**
 * Margin around the point and tray shapes, so that the outer half of their outlines is not cut
 * off.
 */
const EDGE = 2;

/**
 * Drawn once as images: the engine would compute the outlines of vector shapes again in every
 * frame.
 */
export const MARKS = {
  origin: ringed((context) => {
    // The wider dark ring goes first and leaves a border of 2 units on either side of the coloured
    // one.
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
  /** Drawn as for the upper rim; rotated for the lower one. */
  point: {
    width: POINT_WIDTH,
    height: POINT_HEIGHT + 2 * EDGE,
    paint(context) {
      context.beginPath();
      context.moveTo(EDGE, EDGE);
      context.lineTo(POINT_WIDTH - EDGE, EDGE);
      context.lineTo(POINT_WIDTH / 2, EDGE + POINT_HEIGHT);
      context.closePath();
      highlight(context, 3, 0.8);
    },
  },
  tray: {
    width: TRAY.width + 2 * EDGE,
    height: 96 + 2 * EDGE,
    paint(context) {
      context.beginPath();
      context.roundRect(EDGE + 1, EDGE, TRAY.width - 2, 96, TRAY.radius);
      highlight(context, 4, 1);
    },
  },
  off0: sideChecker(0),
  off1: sideChecker(1),
} satisfies Record<string, StampDrawing>;

export type Marks = Stamps<keyof typeof MARKS>;

/**
 * Uses the size from MARKS, so a picture is placed at the size it was drawn for.
 */
function putMark(marks: Marks, mark: keyof typeof MARKS, { x, y }: Spot, turn = 0): void {
  const { width, height } = MARKS[mark];
  marks.put(mark, x, y, width, height, undefined, 1, turn);
}

/** Rings the movable checkers and highlights the destinations of the selected one. */
export function markPlayable(
  marks: Marks,
  { seat, origins, selected, goals }: Playable,
  stacks: readonly Stack[],
  mine: boolean,
): void {
  for (const slot of origins) {
    const mark = slot === selected ? "selected" : "origin";
    putMark(marks, mark, topSpot(slot, countAt(stacks, slot, seat), mine));
  }
  for (const slot of goals) {
    if (slot === "off") {
      const middle = (mine ? TRAY.lower : TRAY.upper) + TRAY.height / 2;
      putMark(marks, "tray", { x: TRAY.left + TRAY.width / 2, y: middle });
    } else if (slot !== "bar") {
      // The picture's base is at its top, so points on the lower rim need half a turn. Point 1 has
      // its rim at 616 and its tip at 378, which puts the centre at 497.
      const [{ y: rim }, , tip] = pointTriangle(slot);
      putMark(marks, "point", { x: tip.x, y: (rim + tip.y) / 2 }, rim > MIDDLE ? Math.PI : 0);
      // One more than the present count gives the place where the checker will lie. On an empty
      // point that is the first place at the rim.
      putMark(marks, "landing", topSpot(slot, countAt(stacks, slot, seat) + 1, mine));
    }
  }
}

export function markLast(
  marks: Marks,
  slot: Slot,
  seat: Seat,
  stacks: readonly Stack[],
  mine: boolean,
) {
  // Adds nothing to the count, unlike a landing mark: the ring lies on the checker that is on top
  // in the given stacks.
  putMark(marks, "last", topSpot(slot, countAt(stacks, slot, seat), mine));
}

/** Draws the borne-off checkers in the tray, seen from the side. */
export function markOff(marks: Marks, seat: Seat, count: number, mine: boolean): void {
  const { pitch, first } = SIDE_CHECKER;
  for (let index = 0; index < count; index++) {
    // Measured from the board's upper or lower edge: 30, 44, 58 and so on, which is 610, 596, 582
    // in the lower tray.
    const along = first + pitch * index;
    putMark(marks, `off${seat}`, { x: TRAY_X, y: mine ? BOARD.height - along : along });
  }
}

/**
 * Moves the origin to the middle of the picture, since ring and disc draw around 0, 0.
 */
function ringed(paint: (context: Context) => void): StampDrawing {
  return {
    width: RING_SIZE,
    height: RING_SIZE,
    paint(context) {
      context.translate(RING_SIZE / 2, RING_SIZE / 2);
      paint(context);
    },
  };
}

/**
 * Sets the alpha on every call because the context keeps the value of the previous shape; a ring
 * after a faint disc would be faint too.
 */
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

/** Fills and outlines the current path. */
function highlight(context: Context, lineWidth: number, lineAlpha: number): void {
  context.fillStyle = context.strokeStyle = action;
  context.globalAlpha = 0.24;
  context.fill();
  context.globalAlpha = lineAlpha;
  context.lineWidth = lineWidth;
  context.lineJoin = "round";
  context.stroke();
}

/**
 * The dark bar ends 3 units below the coloured one and shows as a lower edge. The soft line comes
 * last because its reduced alpha stays set.
 */
function sideChecker(seat: Seat): StampDrawing {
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
