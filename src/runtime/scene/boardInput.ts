import { type Engine, GameEngine } from "@/runtime/engine/engine";
import { bindPressCommit } from "./pressCommit";

type Pointer = Engine.Input.Pointer;

export interface BoardInputHandlers<Spot> {
  /** What may be played at this place of the board: a cell, a line, a column; null for nothing. */
  hitTest(point: { x: number; y: number }): Spot | null;
  /** Shows what a tap here would do; null takes it back. */
  onPreview(spot: Spot | null): void;
  onTap(spot: Spot): void;
}

/** A board whose places light up under the mouse or a resting finger, and are played by a tap. */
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
  scene.input.setDefaultCursor("pointer");
  scene.input.on(POINTER_MOVE, (pointer: Pointer) => {
    // A held pointer previews the place where it went down, or nothing once it has slipped.
    if (!pointer.isDown) onPreview(hitTest(pointer));
  });
  scene.input.on(GAME_OUT, () => onPreview(null));
}
