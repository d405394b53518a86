import type { Engine } from "@/runtime/engine/engine";
import { holdPointer, type PressBinding } from "@/runtime/scene/heldPointer";
import { hasSlipped } from "@/runtime/scene/pressCommit";
import { onSceneEnd } from "@/runtime/scene/sceneEnd";
import type { Cell } from "../board";

/** Holding a finger down for this long places a flag. */
export const HOLD_MS = 430;

const RIGHT_BUTTON = 2;

export interface SweepHandlers {
  /** Returns null if there is no playable cell. */
  hitTest(point: { x: number; y: number }): Cell | null;
  onTap(cell: Cell): void;
  /** Called for a long press or a right click. */
  onFlag(cell: Cell): void;
  /** Called with the cell when a press starts, and with null when it ends. */
  onHold(cell: Cell | null): void;
}

/** A tap opens a cell, a long press flags it. Additional fingers are ignored. */
export function bindSweep(
  scene: Engine.Scene,
  { hitTest, onTap, onFlag, onHold }: SweepHandlers,
): PressBinding {
  let cell: Cell;
  let isRight = false;
  let timer: ReturnType<typeof setTimeout> | undefined;
  const end = () => {
    clearTimeout(timer);
    onHold(null);
  };
  scene.input.mouse?.disableContextMenu();

  const press = holdPointer(scene, {
    keepsFirstFinger: true,
    takesRightButton: true,
    down(pointer) {
      const hit = hitTest(pointer);
      if (hit === null) return false;
      cell = hit;
      isRight = pointer.button === RIGHT_BUTTON;
      if (isRight) return true;
      onHold(cell);
      timer = setTimeout(() => {
        press.cancel();
        onFlag(cell);
      }, HOLD_MS);
      return true;
    },
    move: (pointer) => !hasSlipped(scene, pointer),
    up({ downTime, upTime }) {
      end();
      // On a busy phone, this event can be handled before the timer that was due earlier.
      if (isRight || upTime - downTime >= HOLD_MS) onFlag(cell);
      else onTap(cell);
    },
    cancel: end,
  });
  onSceneEnd(scene, () => clearTimeout(timer));
  return press;
}
