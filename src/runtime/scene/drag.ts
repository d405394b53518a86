import { type Engine, GameEngine } from "@/runtime/engine/engine";
import { holdPointer, type PressBinding } from "./heldPointer";
import { hasSlipped } from "./pressCommit";

interface Point {
  x: number;
  y: number;
}

export interface DragHandlers<Place> {
  /** The place at this point, such as a square or a column; null outside the board. */
  hitTest(point: Point): Place | null;
  /** Called when a drag starts. Return false if nothing at this place can be dragged now. */
  onPick(from: Place): boolean;
  /** Receives the position to draw the piece at, and the place on which it would be dropped. */
  onMove(piece: Point, over: Place | null, from: Place): void;
  /**
   * Called for a release over a place, which may be `from` itself. Send the move or put the piece
   * back.
   */
  onDrop(from: Place, over: Place): void;
  /** Put the piece back: the drag was interrupted, or ended outside the board. */
  onCancel(from: Place): void;
  /**
   * Called for a press without a drag. Pieces can also be moved by a tap on the piece and one on
   * its target.
   */
  onTap(place: Place): void;
  /**
   * How far above the finger a piece is drawn, in board units, so that the finger doesn't hide it.
   */
  lift?: number;
}

/**
 * Lets players move pieces by dragging, or by two taps. Stops when the scene ends. A scene must
 * call `cancel` when it draws a new state.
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
  // Otherwise the browser would take a drag for scrolling and cancel it.
  scene.game.canvas.style.touchAction = "none";
  return press;
}
