import { type Engine, GameEngine } from "@/runtime/engine/engine";
import { isUncanceled } from "./pointerTravel";
import { onSceneEnd } from "./sceneEnd";

type Pointer = Engine.Input.Pointer;

const RIGHT_BUTTON = 2;

export interface PointerSteps {
  /** Return false to ignore the press. */
  down(pointer: Pointer): boolean;
  /** Return false to cancel the press. */
  move(pointer: Pointer): boolean;
  up(pointer: Pointer): void;
  /**
   * Called after a second finger, a loss of focus, a release outside the board, or if the browser
   * takes over the gesture.
   */
  cancel(): void;
  /**
   * Ignores a second finger instead of cancelling the press, for fast games played with both
   * thumbs.
   */
  keepsFirstFinger?: boolean;
  takesRightButton?: boolean;
}

export interface PressBinding {
  /** Cancels the current press, as if the finger had slipped. */
  cancel(): void;
  dispose(): void;
}

/** Follows one pointer at a time from press to release, until the scene ends. */
export function holdPointer(scene: Engine.Scene, steps: PointerSteps): PressBinding {
  let heldId: number | null = null;

  function cancel(): void {
    if (heldId === null) return;
    heldId = null;
    steps.cancel();
  }

  function down(pointer: Pointer): void {
    if (heldId !== null) {
      if (!steps.keepsFirstFinger) cancel();
    } else if (mayPress(pointer) && steps.down(pointer)) heldId = pointer.id;
  }

  function mayPress({ button }: Pointer): boolean {
    return !(button > 0) || (button === RIGHT_BUTTON && steps.takesRightButton === true);
  }

  function move(pointer: Pointer): void {
    if (pointer.id === heldId && !steps.move(pointer)) cancel();
  }

  function up(pointer: Pointer): void {
    if (pointer.id !== heldId) return;
    if (isUncanceled(pointer) && steps.move(pointer)) {
      heldId = null;
      steps.up(pointer);
    } else cancel();
  }

  function upOutside(pointer: Pointer): void {
    if (pointer.id === heldId) cancel();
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

  function dispose(): void {
    heldId = null;
    for (const [source, event, listener] of bindings) source.off(event, listener);
  }
  onSceneEnd(scene, dispose);
  return { cancel, dispose };
}
