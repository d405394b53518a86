import type { Engine } from "@/runtime/engine/engine";

/** Half of the least width, in screen pixels, that a finger hits again. */
const FINGERTIP_PX = 12;

/**
 * Whether a finger means this place of the board, which may be smaller than the finger itself: a cell
 * that it has aimed at, and now confirms.
 *
 *     const spot = meansPlace(this, pointer, cellCentre(aimed)) ? aimed : cellAt(pointer);
 */
export function meansPlace(
  scene: Pick<Engine.Scene, "scale">,
  { x, y, wasTouch }: Pick<Engine.Input.Pointer, "x" | "y" | "wasTouch">,
  place: { x: number; y: number },
): boolean {
  const reach = FINGERTIP_PX * scene.scale.displayScale.x;
  return wasTouch && Math.hypot(x - place.x, y - place.y) <= reach;
}
