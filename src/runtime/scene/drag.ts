import { type Engine, GameEngine } from "@/runtime/engine/engine";
import { holdPointer, type PressBinding } from "./heldPointer";
import { hasSlipped } from "./pressCommit";

interface Point {
  x: number;
  y: number;
}

export interface DragHandlers<Place> {
  /** The place of the board at this point: a square, a column; null beside the board. */
  hitTest(point: Point): Place | null;
  /** The finger draws away from a place. False when nothing there can be dragged now. */
  onPick(from: Place): boolean;
  /** Where to draw the piece, and which place it would be dropped on. */
  onMove(piece: Point, over: Place | null, from: Place): void;
  /** Let go over a place, perhaps its own. The game sends the move, or puts the piece back. */
  onDrop(from: Place, over: Place): void;
  /** The piece goes back: a second finger, another window, a release beside the board. */
  onCancel(from: Place): void;
  /** Pressed and released in place. The other way to move: a tap on the piece, one on its goal. */
  onTap(place: Place): void;
  /** How far a piece is drawn above the finger that would hide it, in board units. */
  lift?: number;
}

/**
 * Pieces that are dragged, or moved by tap and tap. Ends with the scene; a scene calls `cancel` when
 * it draws a new state.
 *
 *     this.drag = bindDrag<Spot>(this, {
 *       hitTest: (point) => cellAtPoint(GRID, point),
 *       onPick: (from) => !this.busy && this.mayPick(from),
 *       onMove: ({ x, y }, over, from) => this.pieceAt(from).setPosition(x, y),
 *       onDrop: (from, over) => this.move(from, over),
 *       onCancel: (from) => this.putBack(from),
 *       onTap: (place) => this.select(place),
 *       lift: 0.35 * GRID.cell,
 *     });
 */
export function bindDrag<Place>(
  scene: Engine.Scene,
  { hitTest, onPick, onMove, onDrop, onCancel, onTap, lift = 0 }: DragHandlers<Place>,
): PressBinding {
  let from!: Place;
  let dragging = false;

  const press = holdPointer(scene, {
    down(pointer) {
      const place = hitTest(pointer);
      if (place === null) return false;
      from = place;
      dragging = false;
      return true;
    },
    move(pointer) {
      if (!dragging) {
        if (!hasSlipped(scene, pointer)) return true;
        dragging = onPick(from);
        if (!dragging) return false;
      }
      const raised = pointer.wasTouch ? lift : 0;
      onMove({ x: pointer.x, y: pointer.y - raised }, hitTest(pointer), from);
      return true;
    },
    up(pointer) {
      const over = hitTest(pointer);
      if (!dragging) onTap(from);
      else if (over === null) onCancel(from);
      else onDrop(from, over);
    },
    cancel() {
      if (dragging) onCancel(from);
    },
  });
  scene.input.on(GameEngine.Input.Events.GAME_OUT, press.cancel);
  // Or the browser would take a drag for scrolling, and cancel it.
  scene.game.canvas.style.touchAction = "none";
  return press;
}
