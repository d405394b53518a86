import {
  BLACK,
  KIND_LETTERS,
  KING,
  parseSquare,
  SIZE,
  type Side,
  SQUARES,
  type Square,
  squareName,
  WHITE,
} from "./board";

/** Treat as immutable, except in a copy made with `copyOf`. */
export interface ChessPosition {
  /** Indexed by `Square`; 0 for an empty one. */
  board: Int8Array;
  /** The side to move. */
  stm: Side;
  /** Castling rights as a sum of `CASTLING` flags. */
  castling: number;
  /** The en passant target square, or −1. */
  ep: Square;
  /** Plies since the last pawn move or capture. */
  halfmove: number;
  fullmove: number;
  /** −1 for a side without a king. */
  whiteKing: Square;
  blackKing: Square;
}

export const CASTLING = { K: 1, Q: 2, k: 4, q: 8 } as const;

export const START_FEN = "rnbqkbnr/pppppppp/8/8/8/8/PPPPPPPP/RNBQKBNR w KQkq - 0 1";

const BOARD_CELLS = 128;

/** Returns 0 outside the board. */
export function pieceAt(board: Int8Array, square: Square): number {
  return board[square] ?? 0;
}

/** Returns −1 for a side without a king. */
export function findKing(board: Int8Array, side: Side): Square {
  return SQUARES.find((square) => board[square] === KING * side) ?? -1;
}

/** Reads FEN, including positions that no game can reach. Returns null for invalid text. */
export function parseFen(text: string): ChessPosition | null {
  const fields = text.trim().split(/\s+/);
  if (fields.length < 4) return null;
  const [placement = "", side, castling = "", ep, halfmove, fullmove] = fields;
  const board = readPlacement(placement);
  if (!board) return null;
  return {
    board,
    stm: side === "w" ? WHITE : BLACK,
    castling: Object.entries(CASTLING).reduce(
      (rights, [letter, bit]) => (castling.includes(letter) ? rights | bit : rights),
      0,
    ),
    ep: parseSquare(ep),
    halfmove: Number(halfmove) || 0,
    fullmove: Number(fullmove) || 1,
    whiteKing: findKing(board, WHITE),
    blackKing: findKing(board, BLACK),
  };
}

function readPlacement(placement: string): Int8Array | null {
  const ranks = placement.split("/");
  if (ranks.length !== SIZE) return null;
  const board = new Int8Array(BOARD_CELLS);
  for (const [index, row] of ranks.entries()) {
    let file = 0;
    for (const letter of row) {
      if (/[1-8]/.test(letter)) {
        file += Number(letter);
        continue;
      }
      const kind = KIND_LETTERS.indexOf(letter.toUpperCase());
      if (kind <= 0 || file >= SIZE) return null;
      board[16 * (SIZE - 1 - index) + file] = letter === KIND_LETTERS[kind] ? kind : -kind;
      file += 1;
    }
    if (file !== SIZE) return null;
  }
  return board;
}

export function toFen(position: ChessPosition): string {
  const { halfmove, fullmove, ep } = position;
  const passed = ep < 0 ? "-" : squareName(ep);
  return `${placementKey(position)} ${passed} ${halfmove} ${fullmove}`;
}

/** Pieces, side to move and castling rights, but not the en passant square. */
export function placementKey({ board, stm, castling }: ChessPosition): string {
  const ranks = Array.from({ length: SIZE }, (_, index) => rankText(board, SIZE - 1 - index));
  const rights = Object.entries(CASTLING)
    .filter(([, bit]) => castling & bit)
    .map(([letter]) => letter);
  return `${ranks.join("/")} ${stm === WHITE ? "w" : "b"} ${rights.join("") || "-"}`;
}

function rankText(board: Int8Array, rank: number): string {
  let text = "";
  let empty = 0;
  for (let file = 0; file < SIZE; file++) {
    const piece = board[16 * rank + file]!;
    if (piece === 0) {
      empty += 1;
      continue;
    }
    const letter = KIND_LETTERS[Math.abs(piece)]!;
    text += `${empty || ""}${piece > 0 ? letter : letter.toLowerCase()}`;
    empty = 0;
  }
  return `${text}${empty || ""}`;
}
