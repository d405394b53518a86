import type { Engine } from "@/runtime/engine/engine";
import type { Direction } from "@/runtime/grid/directions";
import { holdPointer } from "@/runtime/scene/heldPointer";
import { pointerTravel } from "@/runtime/scene/pointerTravel";
import { CLEAR_SWIPE, swipeDirection } from "@/runtime/scene/swipeDirection";
import { areNeighbours, SIDE } from "../board";

export interface StrokeHandlers {
  /** Null if a press here has no effect now. */
  cellAt(point: { x: number; y: number }): number | null;
  /** The pressed cell; null after the release. */
  onHold(cell: number | null): void;
  onTap(cell: number): void;
  onSwap(from: number, to: number): void;
}

const STEPS: Readonly<Record<Direction, number>> = {
  up: -SIDE,
  right: 1,
  down: SIDE,
  left: -1,
};

/**
 * Recognises taps and drags to a neighbouring cell. A drag counts as soon as its direction is
 * clear, before the finger is lifted.
 */
export function bindStrokes(
  scene: Engine.Scene,
  { cellAt, onHold, onTap, onSwap }: StrokeHandlers,
): void {
  let held = 0;

  function take(pointer: Engine.Input.Pointer, ratio: number): boolean {
    const { dx, dy } = pointerTravel(scene, pointer);
    const direction = swipeDirection(dx, dy, ratio);
    if (!direction) return false;
    onHold(null);
    const to = held + STEPS[direction];
    if (areNeighbours(held, to)) onSwap(held, to);
    return true;
  }

  holdPointer(scene, {
    keepsFirstFinger: true,
    down(pointer) {
      const cell = cellAt(pointer);
      if (cell === null) return false;
      held = cell;
      onHold(cell);
      return true;
    },
    move: (pointer) => !take(pointer, CLEAR_SWIPE.moving),
    up(pointer) {
      if (take(pointer, CLEAR_SWIPE.lifted)) return;
      onHold(null);
      if (cellAt(pointer) === held) onTap(held);
    },
    cancel: () => onHold(null),
  });
}
