/*
 * Writes moves as text. UCI needs only the packed move, while SAN also needs the position before
 * it: for the moving piece, for rivals that could reach the same square, and for the check mark,
 * which is found by playing the move on a separate position.
 */
import { inCheck } from "./attacks";
import { fileLetter, fileOf, KIND_LETTERS, PAWN, rankOf, squareName } from "./board";
import { generateLegalMoves } from "./movegen";
import {
  MOVE_CAPTURE,
  MOVE_CASTLE_KING,
  MOVE_CASTLE_QUEEN,
  type Move,
  moveFrom,
  movePromotion,
  moveTo,
} from "./moves";
import { makeMove } from "./play";
import type { ChessPosition } from "./position";

/** Origin, destination and promotion: `e2e4`, `e7e8q`. */
export function uciOf(move: Move): string {
  const promotion = movePromotion(move);
  const letter = promotion > 0 ? KIND_LETTERS[promotion]!.toLowerCase() : "";
  return `${squareName(moveFrom(move))}${squareName(moveTo(move))}${letter}`;
}

/** Standard algebraic notation. `position` is the one before the move. */
export function sanOf(position: ChessPosition, move: Move): string {
  const next = makeMove(position, move);
  // Check is tested first, so stalemate gets no mark; check without a legal reply is mate.
  const mark = !inCheck(next, next.stm) ? "" : generateLegalMoves(next).length > 0 ? "+" : "#";
  return `${withoutMark(position, move)}${mark}`;
}

function withoutMark(position: ChessPosition, move: Move): string {
  if (move & MOVE_CASTLE_KING) return "O-O";
  if (move & MOVE_CASTLE_QUEEN) return "O-O-O";
  const from = moveFrom(move);
  const kind = Math.abs(position.board[from]!);
  const takes = move & MOVE_CAPTURE ? "x" : "";
  const goal = squareName(moveTo(move));
  if (kind !== PAWN) {
    return `${KIND_LETTERS[kind]}${whichPiece(position, move)}${takes}${goal}`;
  }
  const promotion = movePromotion(move);
  const becomes = promotion > 0 ? `=${KIND_LETTERS[promotion]}` : "";
  // Pawn captures name the origin file, as in `exd5`; without a capture the empty `takes` yields
  // nothing, as in `e4`.
  return `${takes && fileLetter(fileOf(from))}${takes}${goal}${becomes}`;
}

/** Adds the file, the rank or both when another piece of the same kind could move to the square. */
function whichPiece(position: ChessPosition, move: Move): string {
  const from = moveFrom(move);
  // Legal moves are used, so a pinned piece that can't move there adds nothing to the name.
  const rivals = generateLegalMoves(position)
    .filter((other) => moveTo(other) === moveTo(move) && moveFrom(other) !== from)
    .map(moveFrom)
    .filter((square) => position.board[square] === position.board[from]);
  if (rivals.length === 0) return "";
  const name = squareName(from);
  // The file is preferred: knights on b1 and f3 give `Nbd2`. Rooks on a1 and a5 share it, so the
  // rank decides: `R1a3`.
  if (rivals.every((square) => fileOf(square) !== fileOf(from))) return name[0]!;
  return rivals.every((square) => rankOf(square) !== rankOf(from)) ? name[1]! : name;
}
