import type { Engine } from "@/runtime/engine/engine";
import { cellAtPoint, type Point } from "@/runtime/grid/gridLayout";
import { cellKey, type Spot } from "@/runtime/grid/spots";
import { bindBoardInput } from "@/runtime/scene/boardInput";
import { bindTableDrag } from "@/runtime/scene/tableDrag";
import type { FleetShip } from "../board";
import { GRID, KNOB, knobPoint } from "./layout";
import type { SeaSide } from "./painting";
import type { SeaPicture } from "./picture";

export interface SeaCallbacks {
  /** A tap during the battle: a shot, or a switch to the other sea. */
  onTap(spot: Spot): void;
  /** A press while a fleet is being placed. Returns false if it doesn't pick up a ship. */
  onPress(spot: Spot): boolean;
  onDrag(spot: Spot): void;
  onRelease(isCancelled: boolean): void;
  /** The mouse is over this cell, or has left the board. */
  onHover(spot: Spot | null): void;
  onTurn(): void;
}

export interface SeaView {
  picture(): SeaPicture | null;
  /** Marks a cell that can be shot at. Null removes the mark. */
  showSight(spot: Spot | null): void;
}

export interface SeaInput {
  seaTurned(): void;
}

interface Press extends Spot {
  side: SeaSide;
  /** The sea had been visible long enough for a deliberate tap. */
  isDeliberate: boolean;
}

/** A tap this soon after the sea has changed was meant for the previous one. */
const SETTLE_MS = 300;

/** While a fleet is being placed, ships are pressed and dragged. After that, cells are tapped. */
export function bindSeaInput(
  scene: Engine.Scene,
  callbacks: SeaCallbacks,
  view: SeaView,
): SeaInput {
  let turnedAt = Number.NEGATIVE_INFINITY;
  const seaTurned = () => {
    turnedAt = performance.now();
  };

  bindBoardInput<Press>(scene, {
    hitTest(point) {
      const spot = cellAtPoint(GRID, point);
      const picture = view.picture();
      const isDeliberate = performance.now() - turnedAt >= SETTLE_MS;
      return spot && picture && { ...spot, side: picture.side, isDeliberate };
    },
    onPreview(press) {
      const picture = view.picture();
      if (picture?.staging) callbacks.onHover(press && { row: press.row, col: press.col });
      else
        view.showSight(press?.isDeliberate && picture?.targets.has(cellKey(press)) ? press : null);
    },
    onTap({ row, col, side, isDeliberate }) {
      const picture = view.picture();
      if (!picture || picture.staging || side !== picture.side) return;
      if (isDeliberate) callbacks.onTap({ row, col });
      // The player keeps tapping and hasn't noticed the other sea yet, so the delay starts again.
      else seaTurned();
    },
  });

  let last = "";
  bindTableDrag(scene, {
    down(point, onCanvas) {
      const staging = view.picture()?.staging;
      const spot = cellAtPoint(GRID, point);
      if (!staging || !onCanvas || !spot) return false;
      if (staging.active && isOnKnob(staging.active, point)) {
        callbacks.onTurn();
        return false;
      }
      last = cellKey(spot);
      return callbacks.onPress(spot);
    },
    move(point) {
      const spot = cellAtPoint(GRID, point);
      if (!spot || cellKey(spot) === last) return;
      last = cellKey(spot);
      callbacks.onDrag(spot);
    },
    up: () => callbacks.onRelease(false),
    cancel: () => callbacks.onRelease(true),
  });
  return { seaTurned };
}

function isOnKnob(ship: FleetShip, { x, y }: Point): boolean {
  const knob = knobPoint(ship);
  return Math.hypot(x - knob.x, y - knob.y) <= KNOB.reach;
}
