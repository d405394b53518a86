import type { Engine } from "@/runtime/engine/engine";
import type { BoardScene } from "@/runtime/scene/boardScene";
import { burst } from "@/runtime/scene/burst";
import { tweenTo } from "@/runtime/scene/motion";
import type { BoardPicture } from "@/runtime/scene/pictures";
import { walkPath } from "@/runtime/scene/walkPath";
import { hexColorToInt, SEAT_PALETTE } from "@/runtime/tokens";
import { HOME, YARD } from "../board";
import { type Point, pieceSpot } from "./layout";
import { paintPawn } from "./painting";

/** Larger than a cell: the pawn's head extends over the edge. */
export const PAWN_SIZE = 62;
/** Raises the image so that the pawn's foot is in the middle of the cell. */
const PAWN_RISE = 9;

const STEP_MS = 130;
const HOP = 1.15;
const ENTRANCE = { grow: { scale: 1.3 }, growMs: 90, ms: 260, ease: "Back.easeOut" };
const SQUASH = { scaleY: 0.8 };
const SQUASH_MS = 60;
const HIT = { scale: 1.35, ms: 80 };
const SENT_BACK_MS = 380;
const ARRIVAL = { scale: 1.35, ms: 130 };
const VOLUMES = { move: 0.55, capture: 0.8 };

const FILES = ["pawn-red", "pawn-blue", "pawn-green", "pawn-yellow"];

export const pawnTexture = (seat: number) => `ludo-${FILES[seat]}`;

export const PAWN_PICTURES: BoardPicture[] = FILES.map((file, seat) => ({
  key: pawnTexture(seat),
  address: `/game-assets/ludo/${file}.webp`,
  width: PAWN_SIZE,
  height: PAWN_SIZE,
  paint: (context) => paintPawn(context, SEAT_PALETTE[seat]!),
}));

export const seatColor = (seat: number) => hexColorToInt(SEAT_PALETTE[seat]!.color);

export type Pawn = Engine.GameObjects.Image;

/** Returns the centre of the pawn's image for a pawn on this cell. */
export function standingOn({ x, y }: Point): Point {
  return { x, y: y - PAWN_RISE };
}

export interface PawnMove {
  pawn: Pawn;
  seat: number;
  corner: number;
  piece: number;
  from: number;
  to: number;
  /** The position where it is drawn, see `shownPositions`. */
  shownAt: number;
}

/**
 * Moves a pawn step by step, or out of the yard. Resolves to false if interrupted, like `tweenTo`.
 * A capturing move is silent: `sendBack` plays the sound.
 */
export async function advance(
  scene: BoardScene,
  move: PawnMove,
  isHitting: boolean,
): Promise<boolean> {
  const { pawn, corner, piece, from, to, shownAt, seat } = move;
  const goal = standingOn(pieceSpot(corner, shownAt, piece));
  if (!isHitting) scene.playSfx("sfx-move", VOLUMES.move);
  if (from === YARD) {
    const { grow, growMs, ms, ease } = ENTRANCE;
    await tweenTo(scene, pawn, grow, { ms: growMs });
    if (!(await tweenTo(scene, pawn, { ...goal, scale: 1 }, { ms, ease }))) return false;
  } else {
    const path = Array.from({ length: to - from }, (_, step) =>
      standingOn(pieceSpot(corner, from + step + 1, piece)),
    );
    path[path.length - 1] = goal;
    pawn.setScale(1);
    if (!(await walkPath(scene, pawn, path, { ms: STEP_MS, hop: HOP }))) return false;
  }
  if (to !== HOME) {
    tweenTo(scene, pawn, SQUASH, { ms: SQUASH_MS, yoyo: true });
    return true;
  }
  burst(scene, goal, { colors: [seatColor(seat), 0xffe9b0], depth: pawn.depth + 1, reach: 80 });
  return tweenTo(scene, pawn, { scale: ARRIVAL.scale }, { ms: ARRIVAL.ms, yoyo: true });
}

/** Animates a captured pawn back to its yard. Resolves like `tweenTo`. */
export async function sendBack(scene: BoardScene, move: PawnMove): Promise<boolean> {
  const { pawn, seat, corner, piece } = move;
  scene.playSfx("sfx-capture", VOLUMES.capture);
  burst(scene, pawn, { colors: [seatColor(seat), 0xffffff], depth: pawn.depth - 1, reach: 90 });
  const { ms, scale } = HIT;
  if (!(await tweenTo(scene, pawn, { scale }, { ms, ease: "Quad.easeOut" }))) return false;
  const yard = standingOn(pieceSpot(corner, YARD, piece));
  const spin = { ...yard, scale: 1, angle: 360 };
  const back = await tweenTo(scene, pawn, spin, { ms: SENT_BACK_MS, ease: "Cubic.easeInOut" });
  if (back) pawn.setAngle(0);
  return back;
}
