import { POINTS } from "../board";

/**
 * A place on the drawn board, in the viewer's own point numbering, so that every player has their
 * home board at the lower right. All lengths here are in board units.
 */
export type Slot = number | "bar" | "off";

interface Spot {
  x: number;
  y: number;
}

export const BOARD = { width: 900, height: 640, radius: 26 };
export const FIELD = { left: 26, right: 806, top: 26, bottom: 614 };
export const BAR = { x: 416, width: 56 };
export const TRAY = { left: 814, width: 54, height: 258, upper: 18, lower: 364, radius: 10 };
export const TRAY_X = TRAY.left + TRAY.width / 2 + 2;
export const POINT_WIDTH = (FIELD.right - FIELD.left - BAR.width) / 12;
export const POINT_HEIGHT = 238;
export const CHECKER_RADIUS = 25;
export const MIDDLE = BOARD.height / 2;

/** Larger stacks show a number on the top checker. */
const MAX_SHOWN = { point: 6, bar: 4 };
const LOOSE_STACK = 5;
const STACK_HEIGHT = 236;
const BAR_GAP = 12.5;

const isTop = (point: number) => point > POINTS / 2;

export function pointX(point: number): number {
  const column = isTop(point) ? point - 13 : 12 - point;
  const bar = column >= 6 ? BAR.width : 0;
  return FIELD.left + bar + (column + 0.5) * POINT_WIDTH;
}

/** Base left, base right, tip. */
export function pointTriangle(point: number): [Spot, Spot, Spot] {
  const x = pointX(point);
  const half = POINT_WIDTH / 2 - 2;
  const [rim, tip] = isTop(point)
    ? [FIELD.top - 2, FIELD.top - 2 + POINT_HEIGHT]
    : [FIELD.bottom + 2, FIELD.bottom + 2 - POINT_HEIGHT];
  return [
    { x: x - half, y: rim },
    { x: x + half, y: rim },
    { x, y: tip },
  ];
}

export function shownOf(slot: Slot, count: number): number {
  return Math.min(count, slot === "bar" ? MAX_SHOWN.bar : MAX_SHOWN.point);
}

/** `index` counts from the rim; checkers of a tall stack overlap. */
export function stackSpot(slot: Slot, index: number, shown: number, mine: boolean): Spot {
  if (slot === "off") {
    return { x: TRAY_X, y: mine ? BOARD.height - 46 - 13 * index : 46 + 13 * index };
  }
  const spacing =
    shown > LOOSE_STACK ? (STACK_HEIGHT - 2 * CHECKER_RADIUS) / (shown - 1) : 1.85 * CHECKER_RADIUS;
  if (slot === "bar") {
    const reach = BAR_GAP + CHECKER_RADIUS + index * spacing * 0.85;
    return { x: BAR.x, y: MIDDLE + (mine ? reach : -reach) };
  }
  const reach = CHECKER_RADIUS + 2 + index * spacing;
  return { x: pointX(slot), y: isTop(slot) ? FIELD.top + reach : FIELD.bottom - reach };
}

/** The top checker of a stack of `count`; for an empty stack, where its first one would be. */
export function topSpot(slot: Slot, count: number, mine: boolean): Spot {
  const shown = slot === "off" ? count : shownOf(slot, count);
  return stackSpot(slot, Math.max(0, shown - 1), shown, mine);
}

/** Null outside the playing area. */
export function slotAt({ x, y }: Spot): Slot | null {
  if (x >= TRAY.left - 2) return "off";
  if (Math.abs(x - BAR.x) <= BAR.width / 2) return "bar";
  const { left, right, top, bottom } = FIELD;
  if (x < left || x > right || y < top || y > bottom) return null;
  const along = x - left - (x > BAR.x ? BAR.width : 0);
  const column = Math.min(11, Math.max(0, Math.floor(along / POINT_WIDTH)));
  return y < MIDDLE ? column + 13 : 12 - column;
}

/** How far beside a point a tap may miss it. */
const FINGER_REACH = 22;

/** Like `slotAt`, but prefers a playable neighbour when the tapped place can't be played. */
export function tappedSlot(spot: Spot, playable: (slot: Slot) => boolean): Slot | null {
  const exact = slotAt(spot);
  if (exact !== null && playable(exact)) return exact;
  const beside = [-FINGER_REACH, FINGER_REACH]
    .map((reach) => slotAt({ x: spot.x + reach, y: spot.y }))
    .filter((slot) => slot !== null && playable(slot));
  return beside.length === 1 ? beside[0]! : exact;
}
