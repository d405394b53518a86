import type { Spot } from "@/runtime/grid/spots";
import {
  type Board,
  type Color,
  DARK_SQUARES,
  isKingPiece,
  otherColor,
  pieceColor,
  SIZE,
} from "./board";

const MAN_SCORE = 100;
const KING_SCORE = 160;
const ADVANCE_SCORE = 2;
/** A man on its home row keeps the opponent from getting a king. */
const HOME_GUARD_SCORE = 6;
const CENTRE_SCORE = 3;
/** Penalty for each square between a king of the leading side and the nearest opposing piece. */
const CHASE_SCORE = 5;

/** Static score for the colour `me`; higher is better. */
export function checkersEval(board: Board, me: Color): number {
  let lead = 0;
  for (const { row, col } of DARK_SQUARES) {
    const piece = board[row]![col]!;
    if (!piece) continue;
    const color = pieceColor(piece);
    let score = isKingPiece(piece) ? KING_SCORE : manScore(color, row);
    if (isCentral(row) && isCentral(col)) score += CENTRE_SCORE;
    lead += color === me ? score : -score;
  }
  if (lead === 0) return 0;
  return lead > 0 ? lead - chase(board, me) : lead + chase(board, otherColor(me));
}

function manScore(color: Color, row: number): number {
  const advanced = color === "r" ? SIZE - 1 - row : row;
  return MAN_SCORE + (advanced === 0 ? HOME_GUARD_SCORE : ADVANCE_SCORE * advanced);
}

function isCentral(index: number): boolean {
  return index >= 2 && index <= 5;
}

/**
 * Makes the leading side move its kings towards the remaining pieces; it would never finish
 * otherwise.
 */
function chase(board: Board, leader: Color): number {
  const kings: Spot[] = [];
  const prey: Spot[] = [];
  for (const spot of DARK_SQUARES) {
    const piece = board[spot.row]![spot.col]!;
    if (!piece) continue;
    if (pieceColor(piece) !== leader) prey.push(spot);
    else if (isKingPiece(piece)) kings.push(spot);
  }
  if (prey.length === 0) return 0;
  let squares = 0;
  for (const king of kings) {
    let nearest = SIZE;
    for (const { row, col } of prey) {
      nearest = Math.min(nearest, Math.max(Math.abs(row - king.row), Math.abs(col - king.col)));
    }
    squares += nearest;
  }
  return CHASE_SCORE * squares;
}
