import type { Engine } from "@/runtime/engine/engine";
import type { PlayerId } from "@/runtime/rules/state";
import { ensureCanvasTexture } from "@/runtime/scene/canvasTexture";
import { pulse, tweenTo } from "@/runtime/scene/motion";
import { GAME_COLORS, hexColorToInt } from "@/runtime/tokens";
import { cornerOf, targetOf } from "../board";
import { distinctMoves } from "../race";
import type { LudoState } from "../rules";
import { CELL_SIZE, pieceSpot, shownPositions } from "./layout";
import { paintBadge } from "./painting";
import { type Pawn, pawnTexture, seatColor, standingOn } from "./pawns";

export interface MoveMarks {
  clear(): void;
}

interface Options {
  depths: { ghosts: number; marks: number };
  pawnOf(player: PlayerId, piece: number): Pawn;
  pieceLabel(piece: number): string;
}

/** Gold on a dark line: it stands out from ivory and from every seat's colour. */
const RING = { radius: 0.46 * CELL_SIZE, width: 4, edge: 8, drop: 9 };
const GOAL = { radius: 0.34 * CELL_SIZE, width: 3 };
const GHOST = { alpha: 0.6, ms: 200 };
const PULSE = { scale: 0.82 };
const BADGE = { size: 28, x: 18, y: -18 };
const GOLD = hexColorToInt(GAME_COLORS.boardHighlight);
const DARK = hexColorToInt(GAME_COLORS.surface);

/** Marks what the roll allows: rings and numbers at the pawns, their shadows where they would land. */
export function showMoves(
  scene: Engine.Scene,
  state: LudoState,
  options: Options,
): MoveMarks | null {
  const { turn, phase, players, pieces, dice } = state;
  if (phase !== "move" || turn === null || dice === null) return null;
  const { depths, pawnOf, pieceLabel } = options;
  const seat = players.indexOf(turn);
  const corner = cornerOf(seat, players.length);
  const color = seatColor(seat);
  const items: Engine.GameObjects.GameObject[] = [];

  for (const piece of distinctMoves(state, turn)) {
    const pawn = pawnOf(turn, piece);
    const target = targetOf(pieces[turn]![piece]!, dice);
    const after = shownPositions(pieces[turn]!.map((at, index) => (index === piece ? target : at)));
    const goal = pieceSpot(corner, after[piece]!, piece);
    const spot = scene.add.circle(goal.x, goal.y, GOAL.radius).setDepth(depths.ghosts);
    spot.setStrokeStyle(GOAL.width, color, 0.9);
    const { x, y } = standingOn(goal);
    const ghost = scene.add.image(x, y, pawnTexture(seat)).setDepth(depths.ghosts).setAlpha(0);
    tweenTo(scene, ghost, { alpha: GHOST.alpha }, { ms: GHOST.ms });

    const rings = [
      { width: RING.edge, color: DARK },
      { width: RING.width, color: GOLD },
    ].map((line) => {
      const ring = scene.add.circle(pawn.x, pawn.y + RING.drop, RING.radius);
      pulse(scene, ring.setStrokeStyle(line.width, line.color), PULSE, { beats: 4 });
      return ring.setDepth(depths.ghosts);
    });
    const key = ensureCanvasTexture(scene, `ludo-badge-${piece}`, BADGE.size, BADGE.size, {
      paint: (context) => paintBadge(context, pieceLabel(piece)),
    });
    const badge = scene.add.image(pawn.x + BADGE.x, pawn.y + BADGE.y, key).setDepth(depths.marks);
    items.push(spot, ghost, badge, ...rings);
  }
  return {
    clear() {
      scene.tweens.killTweensOf(items);
      for (const item of items.splice(0)) item.destroy();
    },
  };
}
