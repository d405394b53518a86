import type { GameState, PlayerId } from "@/runtime/rules/state";
import { inCheck } from "./attacks";
import { codeOfPiece, type PieceCode, type Promotion, SQUARES, squareName, WHITE } from "./board";
import { generateLegalMoves } from "./movegen";
import { MOVE_CAPTURE, type Move, moveFrom, movePromotion, moveTo } from "./moves";
import { type ChessPosition, parseFen } from "./position";

/** Reasons that follow from the position itself. */
export type Ending =
  "checkmate" | "stalemate" | "fifty_move" | "threefold" | "insufficient_material";

/** A possible destination. The four promotions of a pawn share one entry. */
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
  /** The piece before the move, so a pawn even if it was promoted. */
  piece: PieceCode;
  captured: PieceCode | null;
  /** Differs from `to` for an en passant capture. */
  capturedSquare: string | null;
  promotion: Promotion | null;
  castle: "K" | "Q" | null;
  enPassant: boolean;
  /** In standard algebraic notation: `Nf3`, `exd6`, `O-O`, `Qh7#`. */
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
  /** Occurrences of each position since the last pawn move or capture. */
  repetition: Record<string, number>;
  options: [];
  // Derived from `fen` after every change and on load; saved values are ignored.
  board: Record<string, PieceCode>;
  castling: string;
  enPassant: string | null;
  halfmoveClock: number;
  check: boolean;
  /** Square of the king in check, also after checkmate. */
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
