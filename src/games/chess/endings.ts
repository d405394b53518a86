import { inCheck } from "./attacks";
import { BISHOP, fileOf, KING, KNIGHT, rankOf, SQUARES, squareName } from "./board";
import { generateLegalMoves } from "./movegen";
import { MOVE_EN_PASSANT } from "./moves";
import { type ChessPosition, placementKey } from "./position";
import type { Ending } from "./state";

/** Half moves without a capture or a pawn move, and times a position may stand. */
const FIFTY_MOVES = 100;
const THIRD_TIME = 3;

/** How this position ends the game; null while it goes on. `count` says how often it has stood. */
export function positionOutcome(position: ChessPosition, count: number): Ending | null {
  if (generateLegalMoves(position).length === 0) {
    return inCheck(position, position.stm) ? "checkmate" : "stalemate";
  }
  if (position.halfmove >= FIFTY_MOVES) return "fifty_move";
  if (count >= THIRD_TIME) return "threefold";
  return isInsufficientMaterial(position) ? "insufficient_material" : null;
}

/** The name under which equal positions are counted; a passed pawn matters only if it can be taken. */
export function repetitionKey(position: ChessPosition): string {
  const takesInPassing =
    position.ep >= 0 && generateLegalMoves(position).some((move) => move & MOVE_EN_PASSANT);
  return `${placementKey(position)} ${takesInPassing ? squareName(position.ep) : "-"}`;
}

/** Neither side could mate, whatever the other one plays. */
export function isInsufficientMaterial({ board }: ChessPosition): boolean {
  const pieces = SQUARES.filter(
    (square) => board[square] !== 0 && Math.abs(board[square]!) !== KING,
  );
  const kindAt = (square: number) => Math.abs(board[square]!);
  if (pieces.some((square) => kindAt(square) !== KNIGHT && kindAt(square) !== BISHOP)) return false;
  if (pieces.length <= 1) return true;
  const shades = new Set(pieces.map((square) => (fileOf(square) + rankOf(square)) % 2));
  return pieces.every((square) => kindAt(square) === BISHOP) && shades.size === 1;
}
