/*
 * Plays chess moves on a position and reverses them. `makeMove` leaves its argument alone by
 * playing on a copy, while a search pairs `playMove` with `takeBack` on one shared position and
 * hands back the same move with the `Undo` it received. Moves must be taken back in reverse order,
 * because each undo relies on the board exactly as its move left it.
 */
import { BLACK, KING, PAWN, type Side, type Square, WHITE } from "./board";
import {
  MOVE_CASTLE_KING,
  MOVE_CASTLE_QUEEN,
  MOVE_DOUBLE_PUSH,
  MOVE_EN_PASSANT,
  type Move,
  moveFrom,
  movePromotion,
  moveTo,
} from "./moves";
import { CASTLING, type ChessPosition } from "./position";

/** What `takeBack` can't derive from the position after the move. */
export interface Undo {
  captured: number;
  castling: number;
  ep: Square;
  halfmove: number;
}

/** Castling rights that remain after a move from or to each square, as a bit mask. */
const RIGHTS_KEPT = new Uint8Array(128).fill(15);
const HOMES: readonly [square: Square, rights: number][] = [
  [0, CASTLING.Q],
  [4, CASTLING.K | CASTLING.Q],
  [7, CASTLING.K],
  [112, CASTLING.q],
  [116, CASTLING.k | CASTLING.q],
  [119, CASTLING.k],
];
// The mask applies to both ends of a move, so capturing a rook at home ends that right just as
// moving it does. For square 4 the mask is 15 & ~3 = 12, which keeps only the rights of Black.
for (const [square, rights] of HOMES) RIGHTS_KEPT[square] = 15 & ~rights;

/** Returns a new position. `move` must have been generated for this one. */
export function makeMove(position: ChessPosition, move: Move): ChessPosition {
  const next = copyOf(position);
  playMove(next, move);
  return next;
}

export function copyOf(position: ChessPosition): ChessPosition {
  // A spread alone would share the board array, and moves played on the copy would alter the
  // original.
  return { ...position, board: position.board.slice() };
}

/**
 * Changes the position in place, because copying is too slow for a search. Undo it with `takeBack`.
 */
export function playMove(position: ChessPosition, move: Move): Undo {
  const { board, stm, castling, ep, halfmove } = position;
  const from = moveFrom(move);
  const to = moveTo(move);
  const piece = board[from]!;
  const promotion = movePromotion(move);
  const passed = move & MOVE_EN_PASSANT ? to - 16 * stm : to;
  const captured = board[passed]!;

  // `passed` equals `to` except en passant, so clearing it after writing `to` would erase the
  // moved piece.
  board[from] = 0;
  board[passed] = 0;
  board[to] = promotion > 0 ? promotion * stm : piece;
  if (move & MOVE_CASTLE_KING) moveRook(board, to + 1, to - 1);
  else if (move & MOVE_CASTLE_QUEEN) moveRook(board, to - 2, to + 1);
  if (piece === KING) position.whiteKing = to;
  else if (piece === -KING) position.blackKing = to;

  position.castling = castling & RIGHTS_KEPT[from]! & RIGHTS_KEPT[to]!;
  // A pawn going from 20 to 52 leaves the target (20 + 52) >> 1 = 36, the square it jumped over.
  position.ep = move & MOVE_DOUBLE_PUSH ? (from + to) >> 1 : -1;
  position.halfmove = captured !== 0 || piece === PAWN * stm ? 0 : halfmove + 1;
  if (stm === BLACK) position.fullmove += 1;
  position.stm = -stm as Side;
  return { captured, castling, ep, halfmove };
}

export function takeBack(position: ChessPosition, move: Move, undo: Undo): void {
  const { board } = position;
  const stm = -position.stm as Side;
  const from = moveFrom(move);
  const to = moveTo(move);
  // Must be read before `to` is cleared. A promoted piece goes back as a pawn.
  const piece = movePromotion(move) > 0 ? PAWN * stm : board[to]!;

  if (move & MOVE_CASTLE_KING) moveRook(board, to - 1, to + 1);
  else if (move & MOVE_CASTLE_QUEEN) moveRook(board, to + 1, to - 2);
  board[to] = 0;
  // Normally this overwrites the 0 just written to `to`. En passant, `to` stays empty and the pawn
  // returns one rank behind it.
  board[move & MOVE_EN_PASSANT ? to - 16 * stm : to] = undo.captured;
  board[from] = piece;
  if (piece === KING) position.whiteKing = from;
  else if (piece === -KING) position.blackKing = from;

  position.castling = undo.castling;
  position.ep = undo.ep;
  position.halfmove = undo.halfmove;
  if (stm !== WHITE) position.fullmove -= 1;
  position.stm = stm;
}

function moveRook(board: Int8Array, from: Square, to: Square): void {
  board[to] = board[from]!;
  board[from] = 0;
}
