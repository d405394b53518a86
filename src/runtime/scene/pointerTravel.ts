import type { Engine } from "@/runtime/engine/engine";

/** The distance from the press, in screen pixels. */
export function pointerTravel(
  scene: Pick<Engine.Scene, "scale">,
  pointer: Pick<Engine.Input.Pointer, "x" | "y" | "downX" | "downY">,
): { dx: number; dy: number; distance: number } {
  const { x: scaleX, y: scaleY } = scene.scale.displayScale;
  const dx = (pointer.x - pointer.downX) / usable(scaleX);
  const dy = (pointer.y - pointer.downY) / usable(scaleY);
  return { dx, dy, distance: Math.hypot(dx, dy) };
}

/** False if the browser took over the gesture, for example to scroll. */
export function isUncanceled(pointer: Pick<Engine.Input.Pointer, "wasCanceled">): boolean {
  return !pointer.wasCanceled;
}

/** The scale is 0 until the board is laid out. */
function usable(scale: number): number {
  return scale > 0 ? scale : 1;
}
