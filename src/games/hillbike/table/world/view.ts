/*
 * Where the world stands on screen. The board is always 480 units wide; metres grow to the right and
 * upwards, units to the right and downwards.
 */

export const VIEW_WIDTH = 480;
/** The player's place, as a share of the width: one looks ahead. */
const RIDER_SHARE = 0.16;
/** The player's height between what covers the top and the thumbs below. */
const ANCHOR_SHARE = 0.7;

export const RIDER_X = VIEW_WIDTH * RIDER_SHARE;

export interface View {
  height: number;
  /** Between these heights nothing covers the board. */
  top: number;
  bottom: number;
  /** What the camera looks at, in metres, and how many units one of them takes. */
  x: number;
  y: number;
  zoom: number;
  /** Seconds that the scene has been moving. */
  clock: number;
  /** The player wants no more motion than the race needs. */
  still: boolean;
  /** Seconds left of a fall's shaking, and how far a landing has pushed the picture down. */
  shake: number;
  dip: number;
}

const SHAKE_SECONDS = 0.35;

export function createView(): View {
  return {
    height: 600,
    top: 170,
    bottom: 460,
    x: 8,
    y: 0,
    zoom: 30,
    clock: 0,
    still: false,
    shake: 0,
    dip: 0,
  };
}

export function toX({ x: cameraX, zoom, shake, clock }: View, x: number): number {
  const shift = shake > 0 ? 5 * (shake / SHAKE_SECONDS) * Math.sin(70 * clock) : 0;
  return RIDER_X + (x - cameraX) * zoom + shift;
}

export function toY(view: View, y: number): number {
  return anchorOf(view) - (y - view.y) * view.zoom + view.dip;
}

/** Where on screen the height lies that the camera looks at. */
export function anchorOf({ top, bottom }: View): number {
  return top + ANCHOR_SHARE * (bottom - top);
}

export function leftEdge({ x, zoom }: View): number {
  return x - RIDER_X / zoom - 1;
}

export function rightEdge(view: View): number {
  return leftEdge(view) + VIEW_WIDTH / view.zoom + 2;
}

export function shakeView(view: View): void {
  if (!view.still) view.shake = SHAKE_SECONDS;
}
