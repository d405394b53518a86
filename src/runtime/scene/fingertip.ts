import type { Engine } from "@/runtime/engine/engine";

/** How exactly a finger can hit the same place again, in screen pixels. */
const FINGERTIP_PX = 12;

/**
 * True if a touch is close enough to confirm a place that the player has already selected. The
 * place may be smaller than a finger.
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
