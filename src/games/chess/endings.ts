import { inCheck } from "./attacks";
import { BISHOP, fileOf, KING, KNIGHT, rankOf, SQUARES, squareName } from "./board";
import { generateLegalMoves } from "./movegen";
import { MOVE_EN_PASSANT } from "./moves";
import { type ChessPosition, placementKey } from "./position";
import type { Ending } from "./state";

/** Fifty moves of each side, counted in plies. */
const FIFTY_MOVES = 100;
const THIRD_TIME = 3;

/** Null while the game runs. `count` is how often this position has occurred. */
export function positionOutcome(position: ChessPosition, count: number): Ending | null {
  if (generateLegalMoves(position).length === 0) {
    return inCheck(position, position.stm) ? "checkmate" : "stalemate";
  }
  if (position.halfmove >= FIFTY_MOVES) return "fifty_move";
  if (count >= THIRD_TIME) return "threefold";
  return isInsufficientMaterial(position) ? "insufficient_material" : null;
}

/** Equal positions have the same key. The en passant square counts only if the capture is legal. */
export function repetitionKey(position: ChessPosition): string {
  const takesInPassing =
    position.ep >= 0 && generateLegalMoves(position).some((move) => move & MOVE_EN_PASSANT);
  return `${placementKey(position)} ${takesInPassing ? squareName(position.ep) : "-"}`;
}

/** No sequence of legal moves can lead to checkmate. */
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
