import { type Engine, GameEngine } from "@/runtime/engine/engine";
import { isUncanceled, pointerTravel } from "./pointerTravel";

type Pointer = Engine.Input.Pointer;

export interface PressHandlers<Key> {
  /** What lies under the pointer: a cell, a column, a card; null for nothing. */
  hitTest(pointer: Pointer): Key | null;
  onPress?(key: Key): void;
  onCommit(key: Key): void;
  onCancel?(key: Key): void;
}

export interface PressBinding {
  /** Lets go of a held press, as if the finger had slipped. */
  cancel(): void;
  dispose(): void;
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
  let held: { pointerId: number; key: Key } | null = null;

  function release(): { key: Key } | null {
    const press = held;
    held = null;
    return press;
  }

  function cancel(): void {
    const press = release();
    if (press) onCancel?.(press.key);
  }

  function down(pointer: Pointer) {
    if (held) return cancel();
    const key = hitTest(pointer);
    if (key === null) return;
    held = { pointerId: pointer.id, key };
    onPress?.(key);
  }

  function move(pointer: Pointer): void {
    if (pointer.id === held?.pointerId && slipped(pointer)) cancel();
  }

  function up(pointer: Pointer) {
    if (pointer.id !== held?.pointerId) return;
    if (!isUncanceled(pointer) || slipped(pointer)) return cancel();
    const press = release();
    if (press) onCommit(press.key);
  }

  function upOutside(pointer: Pointer): void {
    if (pointer.id === held?.pointerId) cancel();
  }

  function slipped(pointer: Pointer): boolean {
    return pointerTravel(scene, pointer).distance > PRESS_SLOP_PX;
  }

  const { input } = scene;
  const { events } = scene.game;
  const { POINTER_DOWN, POINTER_MOVE, POINTER_UP, POINTER_UP_OUTSIDE } = GameEngine.Input.Events;
  const { BLUR, HIDDEN } = GameEngine.Core.Events;
  const bindings = [
    [input, POINTER_DOWN, down],
    [input, POINTER_MOVE, move],
    [input, POINTER_UP, up],
    [input, POINTER_UP_OUTSIDE, upOutside],
    [events, BLUR, cancel],
    [events, HIDDEN, cancel],
  ] as const;
  for (const [source, event, listener] of bindings) source.on(event, listener);

  return {
    cancel,
    dispose() {
      release();
      for (const [source, event, listener] of bindings) source.off(event, listener);
    },
  };
}
