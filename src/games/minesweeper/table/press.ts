import type { Engine } from "@/runtime/engine/engine";
import { holdPointer, type PressBinding } from "@/runtime/scene/heldPointer";
import { hasSlipped } from "@/runtime/scene/pressCommit";
import { onSceneEnd } from "@/runtime/scene/sceneEnd";
import type { Cell } from "../board";

/** A finger that rests so long marks a mine. */
export const HOLD_MS = 430;

const RIGHT_BUTTON = 2;

export interface SweepHandlers {
  /** The cell that may be played at this place; null for nothing. */
  hitTest(point: { x: number; y: number }): Cell | null;
  onTap(cell: Cell): void;
  /** Held for long enough, or pressed with the right button. */
  onFlag(cell: Cell): void;
  /** The finger rests on this cell, or no longer on any. */
  onHold(cell: Cell | null): void;
}

/** Taps open cells and held presses flag them. A second finger means nothing, however fast one plays. */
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
      // On a phone that is busy, the release can be handled before the timer that it is later than.
      if (isRight || upTime - downTime >= HOLD_MS) onFlag(cell);
      else onTap(cell);
    },
    cancel: end,
  });
  onSceneEnd(scene, () => clearTimeout(timer));
  return press;
}
