import type { GameState, PlayerId } from "@/runtime/rules/state";
import { inCheck } from "./attacks";
import { codeOfPiece, type PieceCode, type Promotion, SQUARES, squareName, WHITE } from "./board";
import { generateLegalMoves } from "./movegen";
import { MOVE_CAPTURE, type Move, moveFrom, movePromotion, moveTo } from "./moves";
import { type ChessPosition, parseFen } from "./position";

/** What ends a game by itself. */
export type Ending =
  "checkmate" | "stalemate" | "fifty_move" | "threefold" | "insufficient_material";

/** Where a piece may go. The four pieces that a pawn can become make one entry. */
export interface ChessLegalMove {
  from: string;
  to: string;
  capture: boolean;
  promotion: boolean;
}

export interface ChessLastMove {
  from: string;
  to: string;
  player: PlayerId;
  /** As it stood before the move: a promoted pawn is still a pawn. */
  piece: PieceCode;
  captured: PieceCode | null;
  /** Beside `to` when a pawn was taken in passing. */
  capturedSquare: string | null;
  promotion: Promotion | null;
  castle: "K" | "Q" | null;
  enPassant: boolean;
  /** The move as players write it: `Nf3`, `exd6`, `O-O`, `Qh7#`. */
  san: string;
  uci: string;
}

export interface ChessState extends GameState {
  whiteSeat: 0 | 1;
  white: PlayerId;
  black: PlayerId;
  phase: "move" | "finished";
  fen: string;
  lastMove: ChessLastMove | null;
  /** How often each position has stood since a pawn was moved or a piece taken. */
  repetition: Record<string, number>;
  options: [];
  // Read from `fen` after every change; stored values are never trusted.
  board: Record<string, PieceCode>;
  castling: string;
  enPassant: string | null;
  halfmoveClock: number;
  check: boolean;
  /** The attacked king of the side to move; a mated one stays marked. */
  checkSquare: string | null;
  legalMoves: ChessLegalMove[];
}

type Derived =
  "board" | "castling" | "enPassant" | "halfmoveClock" | "check" | "checkSquare" | "legalMoves";

export type StoredState = Omit<ChessState, Derived>;

export function positionOf(fen: string): ChessPosition {
  const position = parseFen(fen);
  if (!position) throw new RangeError(`Bad FEN [${fen}]`);
  return position;
}

export function withDerivedFields(state: StoredState): ChessState {
  const position = positionOf(state.fen);
  const { board, stm, whiteKing, blackKing, halfmove } = position;
  const [, , castling = "-", passed = "-"] = state.fen.split(" ");
  const inPlay = state.phase === "move" && state.turn !== null;
  const attacked = inCheck(position, stm);
  return {
    ...state,
    board: boardMap(board),
    castling,
    enPassant: passed === "-" ? null : passed,
    halfmoveClock: halfmove,
    check: inPlay && attacked,
    checkSquare: attacked ? squareName(stm === WHITE ? whiteKing : blackKing) : null,
    legalMoves: inPlay ? legalMovesOf(position) : [],
  };
}

function boardMap(board: Int8Array): Record<string, PieceCode> {
  const occupied = SQUARES.filter((square) => board[square] !== 0);
  return Object.fromEntries(
    occupied.map((square) => [squareName(square), codeOfPiece(board[square]!)]),
  );
}

function legalMovesOf(position: ChessPosition): ChessLegalMove[] {
  const pairs = new Map<Move, ChessLegalMove>();
  for (const move of generateLegalMoves(position)) {
    const pair = move & 0x3fff;
    if (pairs.has(pair)) continue;
    pairs.set(pair, {
      from: squareName(moveFrom(move)),
      to: squareName(moveTo(move)),
      capture: (move & MOVE_CAPTURE) !== 0,
      promotion: movePromotion(move) > 0,
    });
  }
  return [...pairs.values()];
}
