import type { Square } from "./board";

/**
 * A move packed into one number: 7 bits for the origin, 7 for the destination, 3 for the promotion
 * piece, then the flags below. Castling is stored as the king's move.
 */
export type Move = number;

export const MOVE_CAPTURE = 1 << 17;
export const MOVE_DOUBLE_PUSH = 1 << 18;
/** Always combined with `MOVE_CAPTURE`. */
export const MOVE_EN_PASSANT = 1 << 19;
export const MOVE_CASTLE_KING = 1 << 20;
export const MOVE_CASTLE_QUEEN = 1 << 21;

export function encodeMove(from: Square, to: Square, promotion = 0, flags = 0): Move {
  return from | (to << 7) | (promotion << 14) | flags;
}

export function moveFrom(move: Move): Square {
  return move & 127;
}

export function moveTo(move: Move): Square {
  return (move >> 7) & 127;
}

/** Kind of the promotion piece, or 0. */
export function movePromotion(move: Move): number {
  return (move >> 14) & 7;
}
