/*
 * The camera. The board is always 480 units wide. World coordinates are in metres, with y up;
 * screen coordinates are in units, with y down.
 */

export const VIEW_WIDTH = 480;
/**
 * Horizontal position of the player, as a fraction of the width. It is near the left edge, to show
 * more of the course ahead.
 */
const RIDER_SHARE = 0.16;
/** Vertical position of the player between `top` and `bottom`, as a fraction. */
const ANCHOR_SHARE = 0.7;

export const RIDER_X = VIEW_WIDTH * RIDER_SHARE;

export interface View {
  height: number;
  /** The part of the board between these heights isn't covered. */
  top: number;
  bottom: number;
  /** Position of the camera in metres, and units per metre. */
  x: number;
  y: number;
  zoom: number;
  /** Seconds that the scene has been running. */
  clock: number;
  /** Whether the player prefers reduced motion. */
  still: boolean;
  /**
   * Remaining seconds of camera shake after a fall, and vertical offset after a landing in units.
   */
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

/** The y on the screen that corresponds to `view.y`. */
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
