import { isRecord } from "@/core/isRecord";
import type { RulesKit } from "@/runtime/rules/rulesKit";
import { inCheck } from "./attacks";
import {
  KING,
  PAWN,
  PIECE_CODES,
  PROMOTIONS,
  parseSquare,
  rankOf,
  type Side,
  SQUARES,
  WHITE,
} from "./board";
import { positionOutcome, repetitionKey } from "./endings";
import { type ChessPosition, parseFen, toFen } from "./position";
import { type ChessLastMove, type ChessState, type StoredState, withDerivedFields } from "./state";

/** Reads a stored state strictly; null when no game of chess can stand like that. */
export function readChessState(kit: RulesKit<ChessState>, raw: unknown): ChessState | null {
  const saved = kit.readShared(raw, { seats: 2, phases: ["move"] });
  if (!saved) return null;
  const { players, whiteSeat, white, black, fen, repetition, options, lastMove } = saved;
  const seated =
    (whiteSeat === 0 || whiteSeat === 1) &&
    white === players[whiteSeat] &&
    black === players[1 - whiteSeat];
  const position = typeof fen === "string" ? readPosition(fen) : null;
  const valid =
    seated &&
    position !== null &&
    isCount(saved.moveNumber) &&
    isCount(saved.moveSeq) &&
    isRepetition(repetition, saved.phase === "move" ? 2 : 3, position.halfmove + 1) &&
    isEndSound(saved as StoredState, position) &&
    (lastMove === null || isLastMove(lastMove, players)) &&
    Array.isArray(options) &&
    options.length === 0;
  if (!valid) return null;
  const { turn, phase, moveNumber, moveSeq, winner, endReason } = saved;
  return withDerivedFields({
    players,
    turn,
    moveNumber,
    moveSeq,
    winner,
    endReason,
    repetition,
    fen: fen as string,
    whiteSeat,
    white: white as number,
    black: black as number,
    phase: phase as ChessState["phase"],
    lastMove,
    options: [],
  });
}

/** Only a position that a game can reach, written as the rules write it. */
function readPosition(fen: string): ChessPosition | null {
  const position = parseFen(fen);
  if (!position || toFen(position) !== fen) return null;
  const { board, stm, ep, halfmove, fullmove } = position;
  const count = (piece: number) => SQUARES.filter((square) => board[square] === piece).length;
  const isLastRank = (square: number) => rankOf(square) % 7 === 0;
  const sound =
    isCount(halfmove) &&
    isCount(fullmove) &&
    count(KING) === 1 &&
    count(-KING) === 1 &&
    !SQUARES.some((square) => Math.abs(board[square]!) === PAWN && isLastRank(square)) &&
    (ep < 0 || hasJustPassed(board, stm, ep)) &&
    !inCheck(position, -stm as Side);
  return sound ? position : null;
}

/** The pawn that was moved two squares stands in front of the one that it passed over. */
function hasJustPassed(board: Int8Array, stm: Side, ep: number): boolean {
  const [rank, pawn, start] = [stm === WHITE ? 5 : 2, ep - 16 * stm, ep + 16 * stm];
  return (
    rankOf(ep) === rank && board[pawn] === -PAWN * stm && board[ep] === 0 && board[start] === 0
  );
}

function isRepetition(
  counts: unknown,
  most: number,
  positions: number,
): counts is Record<string, number> {
  if (!isRecord(counts) || Array.isArray(counts)) return false;
  const values = Object.values(counts) as number[];
  const sum = values.reduce((total, count) => total + count, 0);
  return (
    values.every((count) => Number.isInteger(count) && count >= 1 && count <= most) &&
    sum <= positions
  );
}

/** Turn, winner and reason say what the position itself says of the game's end. */
function isEndSound(state: StoredState, position: ChessPosition): boolean {
  const { phase, turn, winner, endReason, white, black, repetition } = state;
  const key = repetitionKey(position);
  if (!Object.hasOwn(repetition, key)) return false;
  const ending = positionOutcome(position, repetition[key]!);
  const [next, mover] = position.stm === WHITE ? [white, black] : [black, white];
  if (phase === "move") {
    return ending === null && turn === next && winner === null && endReason === null;
  }
  if (turn !== null) return false;
  if (endReason === "resign") return ending === null && (winner === white || winner === black);
  return (
    ending !== null && endReason === ending && winner === (ending === "checkmate" ? mover : "draw")
  );
}

function isLastMove(raw: unknown, players: readonly number[]): raw is ChessLastMove {
  if (!isRecord(raw)) return false;
  const isOneOf = (list: readonly unknown[], value: unknown) => list.includes(value);
  const isSquare = (value: unknown) => parseSquare(value) >= 0;
  const { from, to, player, piece, captured, capturedSquare, promotion, castle } = raw;
  return (
    isSquare(from) &&
    isSquare(to) &&
    isOneOf(players, player) &&
    isOneOf(PIECE_CODES, piece) &&
    isOneOf([null, ...PIECE_CODES], captured) &&
    (capturedSquare === null || isSquare(capturedSquare)) &&
    isOneOf([null, ...PROMOTIONS], promotion) &&
    isOneOf([null, "K", "Q"], castle) &&
    typeof raw.enPassant === "boolean" &&
    typeof raw.san === "string" &&
    typeof raw.uci === "string"
  );
}

function isCount(value: unknown): value is number {
  return Number.isSafeInteger(value) && (value as number) >= 0;
}
