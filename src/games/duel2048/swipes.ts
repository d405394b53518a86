import { type Engine, GameEngine } from "@/runtime/engine/engine";
import { isUncanceled, pointerTravel } from "@/runtime/scene/pointerTravel";
import type { Direction } from "./board";

type Pointer = Engine.Input.Pointer;

/** In screen pixels: less is a tap that has slipped. */
const LEAST_TRAVEL = 16;
/** A finger on its way is taken at its word only when it clearly goes along one axis. */
const CLEAR_RATIO = 2;

/** Where a finger has gone; null while it is too near to tell. */
export function swipeDirection(dx: number, dy: number): Direction | null {
  if (Math.max(Math.abs(dx), Math.abs(dy)) < LEAST_TRAVEL) return null;
  if (Math.abs(dx) >= Math.abs(dy)) return dx > 0 ? "right" : "left";
  return dy > 0 ? "down" : "up";
}

/** The same before the finger lifts: only what can no longer be meant otherwise. */
export function clearDirection(dx: number, dy: number): Direction | null {
  const [shorter, longer] = [Math.abs(dx), Math.abs(dy)].sort((a, b) => a - b) as [number, number];
  return longer >= CLEAR_RATIO * shorter ? swipeDirection(dx, dy) : null;
}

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
