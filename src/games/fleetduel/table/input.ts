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
  /** A tap that can fire, or turn to the other sea. */
  onTap(spot: Spot): void;
  /** The finger goes down on a cell while a fleet is laid out. False when it takes up no ship. */
  onPress(spot: Spot): boolean;
  onDrag(spot: Spot): void;
  onRelease(isCancelled: boolean): void;
  /** The mouse is over a cell, or has left the board. */
  onHover(spot: Spot | null): void;
  onTurn(): void;
}

/** What the board shows under the finger. */
export interface SeaView {
  picture(): SeaPicture | null;
  /** Over a cell that can be fired at; null takes it away. */
  showSight(spot: Spot | null): void;
}

export interface SeaInput {
  /** The board shows the other sea from now on. */
  seaTurned(): void;
}

interface Press extends Spot {
  side: SeaSide;
  /** The sea had been there long enough to be meant. */
  isMeant: boolean;
}

/** A tap that follows a change of the sea was meant for the one before. */
const SETTLE_MS = 300;

/** While a fleet is laid out, ships are pressed and dragged; after that, cells are tapped. */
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
      const isMeant = performance.now() - turnedAt >= SETTLE_MS;
      return spot && picture && { ...spot, side: picture.side, isMeant };
    },
    onPreview(press) {
      const picture = view.picture();
      if (picture?.staging) callbacks.onHover(press && { row: press.row, col: press.col });
      else view.showSight(press?.isMeant && picture?.targets.has(cellKey(press)) ? press : null);
    },
    onTap({ row, col, side, isMeant }) {
      const picture = view.picture();
      if (!picture || picture.staging || side !== picture.side) return;
      if (isMeant) callbacks.onTap({ row, col });
      // Whoever taps on and on has not seen the other sea yet.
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
