/*
 * Tells whether a side attacks a square, and from that whether a king is in check. It searches
 * outwards from the target square for a piece that could reach it, so no moves have to be
 * generated. Squares are numbered 16 to a row, and a piece's sign gives its side.
 */
import {
  BISHOP,
  isOffBoard,
  KING,
  KNIGHT,
  PAWN,
  QUEEN,
  ROOK,
  type Side,
  type Square,
} from "./board";
import type { ChessPosition } from "./position";

/** The order determines the order of generated moves. */
export const KNIGHT_STEPS = [31, 33, 14, 18, -31, -33, -14, -18] as const;
export const KING_STEPS = [1, -1, 16, -16, 15, 17, -15, -17] as const;
export const DIAGONALS = [15, 17, -15, -17] as const;
export const STRAIGHTS = [1, -1, 16, -16] as const;

export function isAttacked(board: Int8Array, square: Square, bySide: Side): boolean {
  // Pawns capture forwards only, so the search steps back against their direction. For square 51,
  // a pawn of side 1 must stand on 36 or 34, and one of side -1 on 66 or 68.
  return (
    stands(board, square - 15 * bySide, PAWN * bySide) ||
    stands(board, square - 17 * bySide, PAWN * bySide) ||
    reaches(board, square, KNIGHT_STEPS, KNIGHT * bySide) ||
    reaches(board, square, KING_STEPS, KING * bySide) ||
    sees(board, square, DIAGONALS, BISHOP * bySide, QUEEN * bySide) ||
    sees(board, square, STRAIGHTS, ROOK * bySide, QUEEN * bySide)
  );
}

/** False for a side without a king. */
export function inCheck({ board, whiteKing, blackKing }: ChessPosition, side: Side): boolean {
  const king = side > 0 ? whiteKing : blackKing;
  // A negative king square means there is no king, and it must not be used for the search.
  return king >= 0 && isAttacked(board, king, -side as Side);
}

function stands(board: Int8Array, square: Square, piece: number): boolean {
  // Steps from an edge square can leave the board, so that is tested before reading the array.
  return !isOffBoard(square) && board[square] === piece;
}

function reaches(board: Int8Array, from: Square, steps: readonly number[], piece: number): boolean {
  for (let index = 0; index < steps.length; index++) {
    if (stands(board, from + steps[index]!, piece)) return true;
  }
  return false;
}

/** Whether the first piece in one of the directions is `slider` or `queen`. */
function sees(
  board: Int8Array,
  from: Square,
  directions: readonly number[],
  slider: number,
  queen: number,
): boolean {
  for (let index = 0; index < directions.length; index++) {
    const step = directions[index]!;
    for (let square = from + step; !isOffBoard(square); square += step) {
      const piece = board[square]!;
      // Empty squares let the line continue; the first piece ends it, whether it attacks or merely
      // blocks.
      if (piece === 0) continue;
      if (piece === slider || piece === queen) return true;
      break;
    }
  }
  return false;
}
