import type { Engine } from "@/runtime/engine/engine";

/** How far the pointer has come since it went down, in screen pixels. */
export function pointerTravel(
  scene: Pick<Engine.Scene, "scale">,
  pointer: Pick<Engine.Input.Pointer, "x" | "y" | "downX" | "downY">,
): { dx: number; dy: number; distance: number } {
  const { x: scaleX, y: scaleY } = scene.scale.displayScale;
  const dx = (pointer.x - pointer.downX) / usable(scaleX);
  const dy = (pointer.y - pointer.downY) / usable(scaleY);
  return { dx, dy, distance: Math.hypot(dx, dy) };
}

/** False when the browser took the gesture away, as it does to scroll. */
export function isUncanceled(pointer: Pick<Engine.Input.Pointer, "wasCanceled">): boolean {
  return !pointer.wasCanceled;
}

/** Game units to a screen pixel; a board that is not laid out yet has none. */
function usable(scale: number): number {
  return scale > 0 ? scale : 1;
}
