import type { Engine } from "@/runtime/engine/engine";
import { holdPointer, type PressBinding } from "./heldPointer";
import { pointerTravel } from "./pointerTravel";

type Pointer = Engine.Input.Pointer;

export interface PressHandlers<Key> {
  /** The cell, column or card under the pointer; null if there is none. */
  hitTest(pointer: Pointer): Key | null;
  onPress?(key: Key): void;
  onCommit(key: Key): void;
  onCancel?(key: Key): void;
}

const PRESS_SLOP_PX = 10;

/**
 * Detects taps. A press counts only if the finger is lifted near where it went down. Drags, a
 * second finger and a loss of focus cancel it.
 */
export function bindPressCommit<Key>(
  scene: Engine.Scene,
  { hitTest, onPress, onCommit, onCancel }: PressHandlers<Key>,
): PressBinding {
  let key!: Key;
  return holdPointer(scene, {
    down(pointer) {
      const hit = hitTest(pointer);
      if (hit === null) return false;
      key = hit;
      onPress?.(key);
      return true;
    },
    move: (pointer) => !hasSlipped(scene, pointer),
    up: () => onCommit(key),
    cancel: () => onCancel?.(key),
  });
}

/** True if the pointer has moved too far for a tap. */
export function hasSlipped(scene: Engine.Scene, pointer: Pointer): boolean {
  return pointerTravel(scene, pointer).distance > PRESS_SLOP_PX;
}
