import { type Engine, GameEngine } from "@/runtime/engine/engine";
import type { Direction } from "../grid/directions";
import { isUncanceled, pointerTravel } from "./pointerTravel";
import { CLEAR_SWIPE, swipeDirection } from "./swipeDirection";

type Pointer = Engine.Input.Pointer;

export interface SwipeOptions {
  turn(direction: Direction): void;
  /**
   * How many times longer the movement along one axis must be than along the other: during the
   * gesture, when it may still change, and after the release. Use more if a wrong turn ends the
   * run.
   */
  clear?: { moving: number; lifted: number };
  /** Return false to ignore swipes, including one that has already started. */
  live?(): boolean;
  /** The browser took over the gesture. */
  onCancel?(): void;
}

/**
 * Detects swipes of the first finger. Each swipe counts once, as soon as its direction is clear,
 * and may end outside the board.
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
    // If the release of a finger was lost, the next finger takes over.
    if (!(pointer.button > 0) && !held?.isDown && live()) held = pointer;
  });
  scene.input.on(POINTER_MOVE, (pointer: Pointer) => take(pointer, clear.moving));
  scene.input.on(POINTER_UP, release);
  scene.input.on(POINTER_UP_OUTSIDE, release);
}
