/*
 * Holds the pictures of the pieces and the animations that move, capture and crown them. The four
 * piece letters map to file names, from which both the texture keys and the addresses are formed,
 * so loading and drawing agree on the key. The animations are awaited one after another, and a
 * false result from a tween ends the sequence early. Sprites belong to the caller, except that
 * `popPiece` destroys the image of its victim.
 */
import type { Engine } from "@/runtime/engine/engine";
import type { BoardScene } from "@/runtime/scene/boardScene";
import { burst } from "@/runtime/scene/burst";
import { isMotionReduced, tweenTo, wait } from "@/runtime/scene/motion";
import type { BoardPicture } from "@/runtime/scene/pictures";
import { hexColorToInt } from "@/runtime/tokens";
import { isKingPiece, type Piece, pieceColor } from "../board";
import { PIECE_SIZE } from "./layout";
import { paintPiece } from "./painting";
import { type PieceColors, SIDES } from "./sides";

export interface Sprite {
  piece: Piece;
  image: Engine.GameObjects.Image;
}

interface Point {
  x: number;
  y: number;
}

export const JUMP_MS = 220;
const STEP_MS = 170;
/** Extra scale at the top of a jump. */
const JUMP_LIFT = 0.2;
const POP = { ms: 200, ease: "Back.easeIn" };
const CROWNING = { scale: 1.18, ms: 160 };
const CROWN_COLORS = [0xf8cf80, 0xffe1a8];
const VOLUMES = { capture: 0.6, king: 0.5 };

const FILES: Record<Piece, string> = {
  r: "piece-red",
  R: "piece-red-king",
  w: "piece-charcoal",
  W: "piece-charcoal-king",
};

/**
 * This list is built while the module loads, so `FILES` must be defined above it. The colours are
 * looked up later, inside `paint`.
 */
export const PIECE_PICTURES: BoardPicture[] = (Object.keys(FILES) as Piece[]).map((piece) => ({
  key: textureOf(piece),
  address: `/game-assets/checkers/${FILES[piece]}.svg`,
  width: PIECE_SIZE,
  height: PIECE_SIZE,
  paint: (context) => paintPiece(context, pieceColorsOf(piece), isKingPiece(piece)),
}));

export function textureOf(piece: Piece): string {
  return `checkers-${FILES[piece]}`;
}

function pieceColorsOf(piece: Piece): PieceColors {
  return SIDES[pieceColor(piece) === "r" ? "red" : "white"];
}

/**
 * Moves a piece along `points`; `onHop` returns whether this hop is a jump. Resolves like
 * `tweenTo`.
 */
export async function movePiece(
  scene: Engine.Scene,
  image: Engine.GameObjects.Image,
  points: readonly Point[],
  onHop: (hop: number) => boolean,
): Promise<boolean> {
  for (const [hop, { x, y }] of points.entries()) {
    const lift = onHop(hop) ? JUMP_LIFT : 0;
    const arrived = await tweenTo(
      scene,
      image,
      { x, y },
      {
        ms: lift > 0 ? JUMP_MS : STEP_MS,
        ease: "Sine.easeInOut",
        // The sine is 0 at both ends and 1 halfway, so a jump grows from scale 1 to 1.2 and
        // shrinks back to 1. A plain step has no lift and stays at 1.
        onFrame: (share) => image.setScale(1 + lift * Math.sin(Math.PI * share)),
      },
    );
    if (!arrived) return false;
  }
  return true;
}

/** After `delay`, when the jumping piece is above it. */
export async function popPiece(
  scene: BoardScene,
  victim: Sprite | undefined,
  depth: number,
  delay = 0,
): Promise<void> {
  // With reduced motion the delay is skipped and the capture shows at once. Otherwise a wait that
  // returns false ends the capture before any sound or burst.
  if (!victim || (!isMotionReduced(scene) && !(await wait(scene, delay)))) return;
  const { image, piece } = victim;
  scene.playSfx("sfx-capture", VOLUMES.capture);
  const { ring, crownLight } = pieceColorsOf(piece);
  const colors = [ring, crownLight].map(hexColorToInt);
  burst(scene, image, { colors, depth, count: 10, reach: 42, ms: 420 });
  if (await tweenTo(scene, image, { scale: 0, alpha: 0 }, POP)) image.destroy();
}

export function crownPiece(scene: BoardScene, man: Sprite, depth: number): Promise<boolean> {
  const { image } = man;
  // The sprite's letter changes before the animation starts, so a later comparison with the state
  // already finds a king and needs no new texture. The yoyo brings the scale back to where it
  // began.
  man.piece = man.piece.toUpperCase() as Piece;
  image.setTexture(textureOf(man.piece));
  scene.playSfx("sfx-king", VOLUMES.king);
  burst(scene, image, { colors: CROWN_COLORS, depth, reach: 70 });
  const { scale, ms } = CROWNING;
  return tweenTo(scene, image, { scale }, { ms, yoyo: true, ease: "Sine.easeOut" });
}
