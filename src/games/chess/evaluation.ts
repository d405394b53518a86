import { DIAGONALS, STRAIGHTS } from "./attacks";
import {
  BISHOP,
  fileOf,
  isOffBoard,
  KING,
  KNIGHT,
  PAWN,
  QUEEN,
  ROOK,
  rankOf,
  SIZE,
  type Side,
  SQUARES,
  type Square,
  WHITE,
} from "./board";
import {
  BISHOP_SQUARES,
  KING_END_SQUARES,
  KING_MIDDLE_SQUARES,
  KNIGHT_SQUARES,
  PAWN_SQUARES,
  QUEEN_SQUARES,
  ROOK_SQUARES,
} from "./pieceSquares";
import type { ChessPosition } from "./position";

/** By kind, in hundredths of a pawn. */
export const PIECE_WORTH = [0, 100, 320, 330, 500, 900, 20_000];

const PIECE_SQUARES = [
  [],
  PAWN_SQUARES,
  KNIGHT_SQUARES,
  BISHOP_SQUARES,
  ROOK_SQUARES,
  QUEEN_SQUARES,
];
/** Value of all knights, bishops, rooks and queens at the start. */
const ALL_PIECES = 6400;
/** Bonus for each reachable square. */
const MOBILITY = { bishop: 3, rook: 2, queen: 1 };
const SHIELD_PAWN = 12;
const DOUBLED_PAWN = 15;
const ISOLATED_PAWN = 12;
/** By rank, from the pawn's own side. */
const PASSED_PAWN_BONUS = [0, 0, 10, 20, 35, 60, 100, 0];
const BISHOP_PAIR = 30;
const OPEN_FILE = { open: 20, halfOpen: 10 };
const TEMPO = 10;

/**
 * Pawns of one side by file. Index 0 and the last one stay empty, so that neighbours always exist.
 */
interface PawnFiles {
  count: Int8Array;
  /** Rank of the rearmost pawn on each file. */
  rear: Int8Array;
}

const newPawnFiles = (): PawnFiles => ({
  count: new Int8Array(SIZE + 2),
  rear: new Int8Array(SIZE + 2),
});

/** Reused for every position, because a search evaluates tens of thousands. */
const whitePawns = newPawnFiles();
const blackPawns = newPawnFiles();

/** Score for the side to move, in hundredths of a pawn. */
export function evaluatePosition({ board, stm, whiteKing, blackKing }: ChessPosition): number {
  countPawns(board);
  let score = 0;
  let pieces = 0;
  let whiteBishops = 0;
  let blackBishops = 0;
  for (let index = 0; index < SQUARES.length; index++) {
    const square = SQUARES[index]!;
    const piece = board[square]!;
    if (piece === 0) continue;
    const side = piece > 0 ? WHITE : (-1 as Side);
    const kind = piece * side;
    if (kind === KING) continue;
    let worth = PIECE_WORTH[kind]! + PIECE_SQUARES[kind]![tableIndex(square, side)]!;
    if (kind === PAWN) {
      worth += pawnTerm(square, side);
    } else {
      pieces += PIECE_WORTH[kind]!;
      if (kind === BISHOP) {
        worth += MOBILITY.bishop * reach(board, square, side, DIAGONALS);
        if (side === WHITE) whiteBishops += 1;
        else blackBishops += 1;
      } else if (kind === ROOK) {
        worth += MOBILITY.rook * reach(board, square, side, STRAIGHTS) + fileTerm(square, side);
      } else if (kind === QUEEN) {
        const reached =
          reach(board, square, side, DIAGONALS) + reach(board, square, side, STRAIGHTS);
        worth += MOBILITY.queen * reached;
      }
    }
    score += worth * side;
  }
  if (whiteBishops >= 2) score += BISHOP_PAIR;
  if (blackBishops >= 2) score -= BISHOP_PAIR;
  const phase = Math.min(1, pieces / ALL_PIECES);
  if (whiteKing >= 0) score += kingTerm(board, whiteKing, WHITE, phase);
  if (blackKing >= 0) score -= kingTerm(board, blackKing, -1, phase);
  return score * stm + TEMPO;
}

function countPawns(board: Int8Array): void {
  whitePawns.count.fill(0);
  blackPawns.count.fill(0);
  for (let index = 0; index < SQUARES.length; index++) {
    const square = SQUARES[index]!;
    const file = fileOf(square) + 1;
    if (board[square] === PAWN) {
      // Squares are visited by ascending rank, so white's rearmost pawn comes first.
      if (whitePawns.count[file]! === 0) whitePawns.rear[file] = rankOf(square);
      whitePawns.count[file]! += 1;
    } else if (board[square] === -PAWN) {
      blackPawns.rear[file] = rankOf(square);
      blackPawns.count[file]! += 1;
    }
  }
}

function pawnTerm(square: Square, side: Side): number {
  const own = side === WHITE ? whitePawns : blackPawns;
  const rival = side === WHITE ? blackPawns : whitePawns;
  const file = fileOf(square) + 1;
  const rank = rankOf(square);
  // The rearmost pawn of a file isn't penalised as doubled.
  let term = rank === own.rear[file] ? 0 : -DOUBLED_PAWN;
  if (own.count[file - 1]! + own.count[file + 1]! === 0) term -= ISOLATED_PAWN;
  for (let beside = file - 1; beside <= file + 1; beside++) {
    if (rival.count[beside]! > 0 && (rival.rear[beside]! - rank) * side > 0) return term;
  }
  return term + PASSED_PAWN_BONUS[side === WHITE ? rank : SIZE - 1 - rank]!;
}

function fileTerm(square: Square, side: Side): number {
  const file = fileOf(square) + 1;
  const [own, rival] = side === WHITE ? [whitePawns, blackPawns] : [blackPawns, whitePawns];
  if (own.count[file]! > 0) return 0;
  return rival.count[file]! > 0 ? OPEN_FILE.halfOpen : OPEN_FILE.open;
}

function kingTerm(board: Int8Array, king: Square, side: Side, phase: number): number {
  const index = tableIndex(king, side);
  const term = KING_MIDDLE_SQUARES[index]! * phase + KING_END_SQUARES[index]! * (1 - phase);
  const rank = side === WHITE ? rankOf(king) : SIZE - 1 - rankOf(king);
  if (rank > 1) return roundAway(term);
  let shield = 0;
  for (let offset = 15; offset <= 17; offset++) {
    const square = king + offset * side;
    if (!isOffBoard(square) && board[square] === PAWN * side) shield += SHIELD_PAWN;
  }
  return roundAway(term) + roundAway(shield * phase);
}

/** Number of squares reachable in these directions, including captures. */
function reach(board: Int8Array, from: Square, side: Side, directions: readonly number[]): number {
  let count = 0;
  for (let index = 0; index < directions.length; index++) {
    const step = directions[index]!;
    for (let square = from + step; !isOffBoard(square); square += step) {
      const piece = board[square]!;
      if (piece * side <= 0) count += 1;
      if (piece !== 0) break;
    }
  }
  return count;
}

function tableIndex(square: Square, side: Side): number {
  return (side === WHITE ? SIZE - 1 - rankOf(square) : rankOf(square)) * SIZE + fileOf(square);
}

/** `Math.round` treats negative halves differently, which would favour one side. */
function roundAway(value: number): number {
  return Math.sign(value) * Math.round(Math.abs(value));
}

/**
 * An ending counts as won when the weaker side has at most this much and trails by `WINNING_LEAD`.
 */
const WEAK_PIECES = 330;
const WINNING_LEAD = 400;

/**
 * Drives the losing king to the edge in won endings that a normal search can't see to the end. From
 * white's view; 0 for every other position.
 */
export function techniqueTerm({ board, whiteKing, blackKing }: ChessPosition): number {
  const white = materialOf(board, WHITE);
  const black = materialOf(board, -1);
  if (whiteKing < 0 || blackKing < 0) return 0;
  if (isWonBy(white, black)) return drivenTo(blackKing, whiteKing);
  return isWonBy(black, white) ? -drivenTo(whiteKing, blackKing) : 0;
}

interface Material {
  pawns: number;
  pieces: number;
  hasHeavy: boolean;
}

function materialOf(board: Int8Array, side: Side): Material {
  const material: Material = { pawns: 0, pieces: 0, hasHeavy: false };
  for (let index = 0; index < SQUARES.length; index++) {
    const kind = board[SQUARES[index]!]! * side;
    if (kind === PAWN) material.pawns += 1;
    else if (kind >= KNIGHT && kind <= QUEEN) {
      material.pieces += PIECE_WORTH[kind]!;
      if (kind >= ROOK) material.hasHeavy = true;
    }
  }
  return material;
}

function isWonBy(strong: Material, weak: Material): boolean {
  const lead = strong.pieces + strong.pawns * PIECE_WORTH[PAWN]! - weak.pieces;
  return strong.hasHeavy && weak.pawns === 0 && weak.pieces <= WEAK_PIECES && lead >= WINNING_LEAD;
}

function drivenTo(weakKing: Square, strongKing: Square): number {
  const [file, rank] = [fileOf(weakKing), rankOf(weakKing)];
  const fromCentre = Math.max(3 - file, file - 4) + Math.max(3 - rank, rank - 4);
  const apart = Math.abs(file - fileOf(strongKing)) + Math.abs(rank - rankOf(strongKing));
  return 40 * fromCentre + 25 * (14 - apart);
}
