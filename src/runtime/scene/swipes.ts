import { type Engine, GameEngine } from "@/runtime/engine/engine";
import type { Direction } from "../grid/directions";
import { isUncanceled, pointerTravel } from "./pointerTravel";
import { CLEAR_SWIPE, swipeDirection } from "./swipeDirection";

type Pointer = Engine.Input.Pointer;

export interface SwipeOptions {
  turn(direction: Direction): void;
  /**
   * How many times as far a finger must have gone along one axis as along the other: on its way, where
   * it may still turn, and once it has lifted. More for games in which a wrong turn ends the run.
   */
  clear?: { moving: number; lifted: number };
  /** Swipes count now; one that began before is forgotten otherwise. */
  live?(): boolean;
  /** The phone took the finger away. */
  onCancel?(): void;
}

/**
 * Follows the first finger over the board. A swipe counts in mid-gesture, as soon as it is clear, and
 * once; it may end anywhere.
 *
 *     bindSwipes(this, { turn: (direction) => table.turn(direction) });
 */
export function bindSwipes(
  scene: Engine.Scene,
  { turn, clear = CLEAR_SWIPE, live = () => true, onCancel }: SwipeOptions,
): void {
  let held: Pointer | null = null;

  function take(pointer: Pointer, ratio: number): void {
    if (pointer !== held) return;
    if (!live()) {
      held = null;
      return;
    }
    const { dx, dy } = pointerTravel(scene, pointer);
    const direction = swipeDirection(dx, dy, ratio);
    if (!direction) return;
    held = null;
    turn(direction);
  }

  function release(pointer: Pointer): void {
    if (isUncanceled(pointer)) take(pointer, clear.lifted);
    else if (pointer === held) onCancel?.();
    if (pointer === held) held = null;
  }

  const { POINTER_DOWN, POINTER_MOVE, POINTER_UP, POINTER_UP_OUTSIDE } = GameEngine.Input.Events;
  scene.input.on(POINTER_DOWN, (pointer: Pointer) => {
    // A finger whose release got lost does not keep the others out.
    if (!(pointer.button > 0) && !held?.isDown && live()) held = pointer;
  });
  scene.input.on(POINTER_MOVE, (pointer: Pointer) => take(pointer, clear.moving));
  scene.input.on(POINTER_UP, release);
  scene.input.on(POINTER_UP_OUTSIDE, release);
}
