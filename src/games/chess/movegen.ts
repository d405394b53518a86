/*
 * Generates moves in two stages. A scan over the board collects pseudo-legal moves as packed
 * numbers, then a filter drops those that leave the own king attacked, by playing each doubtful
 * move, testing for check and taking it back. `generateLegalMoves` filters on a copy and so spares
 * the caller's position, while `legalityOf` works on the position it is given. Castling tests the
 * king's path during generation, because the filter sees only the position after the move.
 */
import { DIAGONALS, inCheck, isAttacked, KING_STEPS, KNIGHT_STEPS, STRAIGHTS } from "./attacks";
import {
  BISHOP,
  isOffBoard,
  KING,
  KNIGHT,
  PAWN,
  QUEEN,
  ROOK,
  rankOf,
  type Side,
  SQUARES,
  type Square,
  WHITE,
} from "./board";
import {
  encodeMove,
  MOVE_CAPTURE,
  MOVE_CASTLE_KING,
  MOVE_CASTLE_QUEEN,
  MOVE_DOUBLE_PUSH,
  MOVE_EN_PASSANT,
  type Move,
  moveFrom,
} from "./moves";
import { copyOf, playMove, takeBack } from "./play";
import { CASTLING, type ChessPosition } from "./position";

/**
 * All moves of the side to move, including those that leave its king in check. The order matters:
 * tables list moves in it, and bots prefer the first of equal moves.
 */
export function generatePseudoMoves(position: ChessPosition): Move[] {
  const { board, stm } = position;
  const moves: Move[] = [];
  for (let index = 0; index < SQUARES.length; index++) {
    const from = SQUARES[index]!;
    // Multiplying by the side makes own pieces positive for both colours: a black rook is -4 × -1
    // = 4. Empty squares and enemy pieces match no case.
    switch (board[from]! * stm) {
      case PAWN:
        addPawnMoves(moves, position, from);
        break;
      case KNIGHT:
        addSteps(moves, board, stm, from, KNIGHT_STEPS);
        break;
      case BISHOP:
        addRays(moves, board, stm, from, DIAGONALS);
        break;
      case ROOK:
        addRays(moves, board, stm, from, STRAIGHTS);
        break;
      case QUEEN:
        addRays(moves, board, stm, from, DIAGONALS);
        addRays(moves, board, stm, from, STRAIGHTS);
        break;
      case KING:
        addSteps(moves, board, stm, from, KING_STEPS);
        break;
    }
  }
  if (position.castling !== 0) addCastling(moves, position);
  return moves;
}

/** In the order of `generatePseudoMoves`. */
export function generateLegalMoves(position: ChessPosition): Move[] {
  const isLegal = legalityOf(copyOf(position));
  return generatePseudoMoves(position).filter(isLegal);
}

/**
 * Returns a function that tells whether a pseudo-legal move leaves the own king safe. It plays and
 * takes back moves on `position` itself.
 */
export function legalityOf(position: ChessPosition): (move: Move) => boolean {
  // King square and side are read once, so the returned function is valid only while the position
  // stands as it does now, with the same side to move.
  const { stm, whiteKing, blackKing } = position;
  const king = stm === WHITE ? whiteKing : blackKing;
  // Without a king no move can expose it, so every move passes.
  if (king < 0) return () => true;
  const checked = inCheck(position, stm);
  return (move) => {
    // En passant also empties the captured pawn's square, which can open a line that doesn't touch
    // the origin, so it is always played out. So are king moves, because a king is in line with
    // itself.
    const from = moveFrom(move);
    // Unless the king is in check, only a piece on a line with it can expose it.
    if (!checked && !isInLine(from, king) && !(move & MOVE_EN_PASSANT)) return true;
    const undo = playMove(position, move);
    // `playMove` has passed the turn, so the mover's side must come from the saved `stm`.
    const safe = !inCheck(position, stm);
    takeBack(position, move, undo);
    return safe;
  };
}

/** On the same rank, file or diagonal. */
function isInLine(a: Square, b: Square): boolean {
  // Pieces in between are ignored; a needless match only costs a trial move. For d4 (51) and g1
  // (6) the differences are -3 and 3, a diagonal.
  const files = (a & 7) - (b & 7);
  const ranks = (a >> 4) - (b >> 4);
  return files === 0 || ranks === 0 || files === ranks || files === -ranks;
}

function addPawnMoves(moves: Move[], { board, stm, ep }: ChessPosition, from: Square): void {
  const ahead = from + 16 * stm;
  // Only artificial positions have a pawn on the last rank; it can't move.
  if (isOffBoard(ahead)) return;
  const promotes = rankOf(ahead) === (stm === WHITE ? 7 : 0);
  if (board[ahead] === 0) {
    addPawnMove(moves, from, ahead, promotes, 0);
    const second = ahead + 16 * stm;
    // The rank test comes first, so `second` is read only from the start rank, where it is on the
    // board: e2 is 20, then 36 and 52.
    if (rankOf(from) === (stm === WHITE ? 1 : 6) && board[second] === 0) {
      moves.push(encodeMove(from, second, 0, MOVE_DOUBLE_PUSH));
    }
  }
  // Only 15 and 17 are used: a white pawn on e4 (52) attacks d5 (67) and f5 (69).
  for (let offset = 15; offset <= 17; offset += 2) {
    const to = from + offset * stm;
    if (isOffBoard(to)) continue;
    if (board[to]! * stm < 0) addPawnMove(moves, from, to, promotes, MOVE_CAPTURE);
    else if (to === ep && board[to] === 0) {
      // The destination is empty, so the capture flag has to be set explicitly.
      moves.push(encodeMove(from, to, 0, MOVE_EN_PASSANT | MOVE_CAPTURE));
    }
  }
}

function addPawnMove(
  moves: Move[],
  from: Square,
  to: Square,
  promotes: boolean,
  flags: number,
): void {
  if (!promotes) {
    moves.push(encodeMove(from, to, 0, flags));
    return;
  }
  for (let kind = QUEEN; kind >= KNIGHT; kind--) moves.push(encodeMove(from, to, kind, flags));
}

function addSteps(
  moves: Move[],
  board: Int8Array,
  stm: Side,
  from: Square,
  steps: readonly number[],
): void {
  for (let index = 0; index < steps.length; index++) {
    const to = from + steps[index]!;
    if (isOffBoard(to)) continue;
    const target = board[to]! * stm;
    if (target <= 0) moves.push(encodeMove(from, to, 0, target < 0 ? MOVE_CAPTURE : 0));
  }
}

function addRays(
  moves: Move[],
  board: Int8Array,
  stm: Side,
  from: Square,
  directions: readonly number[],
): void {
  for (let index = 0; index < directions.length; index++) {
    const step = directions[index]!;
    for (let to = from + step; !isOffBoard(to); to += step) {
      const target = board[to]! * stm;
      if (target === 0) {
        moves.push(encodeMove(from, to));
        continue;
      }
      if (target < 0) moves.push(encodeMove(from, to, 0, MOVE_CAPTURE));
      // The first piece on the ray ends it, whether it was captured or is an own one.
      break;
    }
  }
}

function addCastling(moves: Move[], { board, stm, castling }: ChessPosition): void {
  // e1 is 4 and e8 is 16 × 7 + 4 = 116.
  const home = stm === WHITE ? 4 : 116;
  const kingSide = castling & (stm === WHITE ? CASTLING.K : CASTLING.k);
  const queenSide = castling & (stm === WHITE ? CASTLING.Q : CASTLING.q);
  const enemy = -stm as Side;
  const isFree = (...squares: Square[]) => squares.every((square) => board[square] === 0);
  const isSafe = (...squares: Square[]) =>
    squares.every((square) => !isAttacked(board, square, enemy));
  const rook = ROOK * stm;

  if (!kingSide && !queenSide) return;
  // A king in check may not castle. King and rook are also looked up on the board, so a right
  // alone is not enough.
  if (board[home] !== KING * stm || !isSafe(home)) return;
  if (
    kingSide &&
    board[home + 3] === rook &&
    isFree(home + 1, home + 2) &&
    isSafe(home + 1, home + 2)
  ) {
    moves.push(encodeMove(home, home + 2, 0, MOVE_CASTLE_KING));
  }
  // The b-file square may be attacked: only the rook crosses it.
  if (
    queenSide &&
    board[home - 4] === rook &&
    isFree(home - 1, home - 2, home - 3) &&
    isSafe(home - 1, home - 2)
  ) {
    moves.push(encodeMove(home, home - 2, 0, MOVE_CASTLE_QUEEN));
  }
}
