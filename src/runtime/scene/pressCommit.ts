import type { Engine } from "@/runtime/engine/engine";
import { holdPointer, type PressBinding } from "./heldPointer";
import { pointerTravel } from "./pointerTravel";

type Pointer = Engine.Input.Pointer;

export interface PressHandlers<Key> {
  /** What lies under the pointer: a cell, a column, a card; null for nothing. */
  hitTest(pointer: Pointer): Key | null;
  onPress?(key: Key): void;
  onCommit(key: Key): void;
  onCancel?(key: Key): void;
}

const PRESS_SLOP_PX = 10;

/**
 * Turns the scene's pointer events into presses that count only when the one finger lifts near
 * where it went down: never for a drag, a second finger or a window that lost the focus.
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

/** The pointer has come too far since it went down to be a tap. */
export function hasSlipped(scene: Engine.Scene, pointer: Pointer): boolean {
  return pointerTravel(scene, pointer).distance > PRESS_SLOP_PX;
}
