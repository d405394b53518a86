/*
 * Draws the hints for choosing a pawn: a pulsing ring and a number at the pawn, a tinted ring and
 * a fading-in ghost at its target. showMoves creates them for the player on turn, whoever that is,
 * and returns a handle whose clear removes them. The marks do not follow the pawns, so the caller
 * has to clear them before pawns move.
 */
import type { Engine } from "@/runtime/engine/engine";
import type { PlayerId } from "@/runtime/rules/state";
import { ensureCanvasTexture } from "@/runtime/scene/canvasTexture";
import { pulse, tweenTo } from "@/runtime/scene/motion";
import { GAME_COLORS } from "@/runtime/tokens";
import { cornerOf, targetOf } from "../board";
import { distinctMoves } from "../race";
import type { LudoState } from "../rules";
import { CELL_SIZE, pieceSpot, shownPositions } from "./layout";
import { paintBadge } from "./painting";
import { type Pawn, pawnTexture, seatColor, standingOn } from "./pawns";

/**
 * Handle for one set of marks; the caller owns it.
 */
export interface MoveMarks {
  clear(): void;
}

/**
 * `depths.ghosts` should lie behind the pawns and `depths.marks` in front, so that rings surround
 * the feet while numbers stay readable.
 */
interface Options {
  depths: { ghosts: number; marks: number };
  pawnOf(player: PlayerId, piece: number): Pawn;
  pieceLabel(piece: number): string;
}

/** Gold on a dark outline is visible on ivory and on every seat's colour. */
const RING = { radius: 0.46 * CELL_SIZE, drop: 9 };
/**
 * The widest line comes first: the narrower one is painted over it, leaving 2 units of dark on
 * either side, and ringPicture takes the texture's size from the first entry.
 */
const RING_LINES = [
  { width: 8, color: GAME_COLORS.surface },
  { width: 4, color: GAME_COLORS.boardHighlight },
];
const GOAL = { radius: 0.34 * CELL_SIZE };
/** White, so that it can be tinted in the seat's colour. */
const GOAL_LINE = [{ width: 3, color: "#fff" }];
const GHOST = { alpha: 0.6, ms: 200 };
const PULSE = { scale: 0.82 };
/**
 * The size has to match the fixed coordinates in paintBadge.
 */
const BADGE = { size: 28, x: 18, y: -18 };

/** Marks the movable pawns with rings and numbers, and shows a ghost pawn at each target. */
export function showMoves(
  scene: Engine.Scene,
  state: LudoState,
  options: Options,
): MoveMarks | null {
  const { turn, phase, players, pieces, dice } = state;
  // Without a thrown die and a pawn to choose there is nothing to mark, and the caller gets null.
  if (phase !== "move" || turn === null || dice === null) return null;
  const { depths, pawnOf, pieceLabel } = options;
  const seat = players.indexOf(turn);
  const corner = cornerOf(seat, players.length);
  const color = seatColor(seat);
  const items: Engine.GameObjects.GameObject[] = [];

  for (const piece of distinctMoves(state, turn)) {
    const pawn = pawnOf(turn, piece);
    const target = targetOf(pieces[turn]![piece]!, dice);
    // Applies the move before asking where pawns are drawn. If one pawn is home and a later one
    // arrives, the later one's ghost stands on HOME - 1 and not on top of the first.
    const after = shownPositions(pieces[turn]!.map((at, index) => (index === piece ? target : at)));
    const goal = pieceSpot(corner, after[piece]!, piece);
    const spot = scene.add.image(
      goal.x,
      goal.y,
      ringPicture(scene, "goal", GOAL.radius, GOAL_LINE),
    );
    spot.setDepth(depths.ghosts).setTint(color).setAlpha(0.9);
    const { x, y } = standingOn(goal);
    const ghost = scene.add.image(x, y, pawnTexture(seat)).setDepth(depths.ghosts).setAlpha(0);
    tweenTo(scene, ghost, { alpha: GHOST.alpha }, { ms: GHOST.ms });

    const picture = ringPicture(scene, "pawn", RING.radius, RING_LINES);
    // The drop of 9 cancels the rise in standingOn, so the ring lies around the pawn's foot in the
    // middle of the cell.
    const ring = scene.add.image(pawn.x, pawn.y + RING.drop, picture).setDepth(depths.ghosts);
    pulse(scene, ring, PULSE, { beats: 4 });
    // The picture depends on the piece and not on the seat, so the key needs no seat.
    const key = ensureCanvasTexture(scene, `ludo-badge-${piece}`, BADGE.size, BADGE.size, {
      paint: (context) => paintBadge(context, pieceLabel(piece)),
    });
    const badge = scene.add.image(pawn.x + BADGE.x, pawn.y + BADGE.y, key).setDepth(depths.marks);
    items.push(spot, ghost, badge, ring);
  }
  return {
    clear() {
      // Has to run before splice empties the list, and before the objects that the tweens write to
      // are destroyed. A second call finds an empty list and does nothing.
      scene.tweens.killTweensOf(items);
      for (const item of items.splice(0)) item.destroy();
    },
  };
}

/** Rings are textures: the engine would recompute the path of a drawn circle in every frame. */
function ringPicture(
  scene: Engine.Scene,
  name: string,
  radius: number,
  lines: readonly { width: number; color: string }[],
): string {
  // Half a line width would be enough around the circle; the full width leaves a margin, so the
  // edge is not cut off.
  const size = 2 * (radius + lines[0]!.width);
  return ensureCanvasTexture(scene, `ludo-ring-${name}`, size, size, {
    paint(context) {
      for (const { width, color } of lines) {
        context.beginPath();
        context.arc(size / 2, size / 2, radius, 0, 2 * Math.PI);
        context.lineWidth = width;
        context.strokeStyle = color;
        context.stroke();
      }
    },
  });
}
