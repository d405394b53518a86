import { type Check, oneOf } from "@/core/checks";
import { cellAt, type GridDirection, type Marks, type Spot, spotsOf } from "@/runtime/grid/spots";

/** Row 0 is white's home row, the last row is red's. */
export const SIZE = 8;

/**
 * The game is drawn after this many king moves in a row without a capture, counting both players.
 */
export const NO_PROGRESS_LIMIT = 80;

/** Red and white in code; players see the white pieces in black and read "black". */
export type Color = "r" | "w";

/** Lower case for a man, upper case for a king. */
export type Piece = Color | "R" | "W";

export const isPiece = oneOf("r", "R", "w", "W") satisfies Check<Piece>;

export type Board = Marks<Piece>;

/** A step, or a complete chain of jumps. */
export interface CheckersMove {
  from: Spot;
  /** Every landing square in order; one for a step. */
  path: Spot[];
  /** The piece jumped before each landing; empty for a step. */
  captures: Spot[];
  /** A man becomes a king. */
  promotes: boolean;
}

/** The squares in play, row by row. */
export const DARK_SQUARES: readonly Spot[] = spotsOf(SIZE, SIZE).filter(isDark);

const UP: GridDirection[] = [
  [-1, -1],
  [-1, 1],
];
const DOWN: GridDirection[] = [
  [1, -1],
  [1, 1],
];
const DIRECTIONS: Record<Piece, readonly GridDirection[]> = {
  r: UP,
  w: DOWN,
  R: [...UP, ...DOWN],
  W: [...UP, ...DOWN],
};
const COLORS: Record<Piece, Color> = { r: "r", R: "r", w: "w", W: "w" };
const CROWN_ROWS: Partial<Record<Piece, number>> = { r: 0, w: SIZE - 1 };

export function isDark({ row, col }: Spot): boolean {
  return (row + col) % 2 === 1;
}

export function pieceColor(piece: Piece): Color {
  return COLORS[piece];
}

export function isKingPiece(piece: Piece): boolean {
  return piece === "R" || piece === "W";
}

export function otherColor(color: Color): Color {
  return color === "r" ? "w" : "r";
}

export function isSameSpot(a: Spot, b: Spot): boolean {
  return a.row === b.row && a.col === b.col;
}

export function initialBoard(): Board {
  const board = Array.from({ length: SIZE }, () => Array<Piece | null>(SIZE).fill(null));
  for (const { row, col } of DARK_SQUARES) {
    if (row < 3) board[row]![col] = "w";
    if (row > 4) board[row]![col] = "r";
  }
  return board;
}

/** Capturing is mandatory. */
export function checkersMoves(board: Board, color: Color): CheckersMove[] {
  const chains = captureChains(board, color);
  return chains.length > 0 ? chains : stepMoves(board, color);
}

export function captureChains(board: Board, color: Color): CheckersMove[] {
  const chains: CheckersMove[] = [];
  for (const from of DARK_SQUARES) {
    const piece = board[from.row]![from.col]!;
    if (!piece || COLORS[piece] !== color) continue;
    walkJumps(board, piece, { from, path: [], captures: [], promotes: false }, chains);
  }
  return chains;
}

/** Jumped pieces stay on the board until the chain ends, but can't be jumped twice. */
function walkJumps(
  board: Board,
  piece: Piece,
  chain: CheckersMove,
  finished: CheckersMove[],
): void {
  const { from, path, captures } = chain;
  const at = path.at(-1) ?? from;
  let goesOn = false;
  for (const [down, right] of DIRECTIONS[piece]) {
    const landing = { row: at.row + 2 * down, col: at.col + 2 * right };
    const isFree = board[landing.row]?.[landing.col] === null || isSameSpot(landing, from);
    if (!isFree) continue;
    const jumped = { row: at.row + down, col: at.col + right };
    const victim = cellAt(board, jumped.row, jumped.col);
    if (!victim || COLORS[victim] === COLORS[piece]) continue;
    if (captures.some((spot) => isSameSpot(spot, jumped))) continue;

    goesOn = true;
    const promotes = landing.row === CROWN_ROWS[piece];
    const next = { from, path: [...path, landing], captures: [...captures, jumped], promotes };
    // Becoming a king ends the chain.
    if (promotes) finished.push(next);
    else walkJumps(board, piece, next, finished);
  }
  if (!goesOn && path.length > 0) finished.push(chain);
}

/** Steps to an adjacent square, ignoring mandatory captures. */
export function stepMoves(board: Board, color: Color): CheckersMove[] {
  const moves: CheckersMove[] = [];
  for (const from of DARK_SQUARES) {
    const piece = board[from.row]![from.col]!;
    if (!piece || COLORS[piece] !== color) continue;
    for (const [down, right] of DIRECTIONS[piece]) {
      const to = { row: from.row + down, col: from.col + right };
      if (board[to.row]?.[to.col] !== null) continue;
      moves.push({ from, path: [to], captures: [], promotes: to.row === CROWN_ROWS[piece] });
    }
  }
  return moves;
}

/** Returns a new board. A king's chain may end on its starting square. */
export function applyCheckersMove(
  board: Board,
  { from, path, captures, promotes }: CheckersMove,
): Board {
  const rows = [...board] as (Piece | null)[][];
  const set = ({ row, col }: Spot, piece: Piece | null) => {
    if (rows[row] === board[row]) rows[row] = [...board[row]!];
    rows[row]![col] = piece;
  };
  const piece = board[from.row]![from.col]!;
  set(from, null);
  for (const spot of captures) set(spot, null);
  set(path.at(-1) ?? from, promotes ? (piece.toUpperCase() as Piece) : piece);
  return rows;
}

/** Men and kings together. */
export function countPieces(board: Board, color: Color): number {
  return board.flat().filter((piece) => piece !== null && COLORS[piece] === color).length;
}

export function countKings(board: Board, color: Color): number {
  const king = color.toUpperCase();
  return board.flat().filter((piece) => piece === king).length;
}

/** "a1" to "h8", with row 1 on red's side. */
export function squareName({ row, col }: Spot): string {
  return `${"abcdefgh"[col]}${SIZE - row}`;
}
