import { type Engine, GameEngine } from "@/runtime/engine/engine";
import { isUncanceled, pointerTravel } from "@/runtime/scene/pointerTravel";
import { clearDirection, swipeDirection } from "@/runtime/scene/swipeDirection";
import type { Direction } from "../board";

type Pointer = Engine.Input.Pointer;

/**
 * Follows the first finger over the board. A swipe counts in mid-gesture, as soon as it is clear, and
 * once; it may end anywhere.
 */
export function bindSwipes(scene: Engine.Scene, onSwipe: (direction: Direction) => void): void {
  let held: Pointer | null = null;

  function take(pointer: Pointer, read: typeof swipeDirection): void {
    if (pointer !== held) return;
    const { dx, dy } = pointerTravel(scene, pointer);
    const direction = read(dx, dy);
    if (!direction) return;
    held = null;
    onSwipe(direction);
  }

  function release(pointer: Pointer): void {
    if (isUncanceled(pointer)) take(pointer, swipeDirection);
    if (pointer === held) held = null;
  }

  const { POINTER_DOWN, POINTER_MOVE, POINTER_UP, POINTER_UP_OUTSIDE } = GameEngine.Input.Events;
  scene.input.on(POINTER_DOWN, (pointer: Pointer) => {
    // A finger whose release got lost does not keep the others out.
    if (!(pointer.button > 0) && !held?.isDown) held = pointer;
  });
  scene.input.on(POINTER_MOVE, (pointer: Pointer) => take(pointer, clearDirection));
  scene.input.on(POINTER_UP, release);
  scene.input.on(POINTER_UP_OUTSIDE, release);
}
