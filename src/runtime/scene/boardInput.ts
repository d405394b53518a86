import { type Engine, GameEngine } from "@/runtime/engine/engine";
import { bindPressCommit } from "./pressCommit";

type Pointer = Engine.Input.Pointer;

export interface BoardInputHandlers<Spot> {
  /** The cell, line or column that can be played at this point; null if there is none. */
  hitTest(point: { x: number; y: number }): Spot | null;
  /** Shows what a tap would do; null clears the preview. */
  onPreview(spot: Spot | null): void;
  onTap(spot: Spot): void;
}

/** Previews places under the mouse or a resting finger, and plays them on a tap. */
export function bindBoardInput<Spot>(
  scene: Engine.Scene,
  { hitTest, onPreview, onTap }: BoardInputHandlers<Spot>,
): void {
  bindPressCommit<Spot>(scene, {
    hitTest,
    onPress: onPreview,
    onCancel: () => onPreview(null),
    onCommit(spot) {
      onPreview(null);
      onTap(spot);
    },
  });
  const { POINTER_MOVE, GAME_OUT } = GameEngine.Input.Events;
  scene.input.on(POINTER_MOVE, (pointer: Pointer) => {
    // During a press, `bindPressCommit` controls the preview.
    if (!pointer.isDown) onPreview(hitTest(pointer));
  });
  scene.input.on(GAME_OUT, () => onPreview(null));
}
