import type { Spot } from "@/runtime/grid/spots";

/**
 * A square's number is 16 × rank + file, both from zero: a1 is 0, h1 is 7, h8 is 119. Of the numbers
 * between two ranks no square has one, so a step over the edge shows in `isOffBoard`.
 */
export type Square = number;

export const SIZE = 8;

/** White and Black; a piece has the sign of its side. */
export type Side = 1 | -1;
export const WHITE: Side = 1;
export const BLACK: Side = -1;

export const PAWN = 1;
export const KNIGHT = 2;
export const BISHOP = 3;
export const ROOK = 4;
export const QUEEN = 5;
export const KING = 6;

/** The kinds by their numbers, as positions and moves are written. */
export const KIND_LETTERS = " PNBRQK";

export type SideLetter = "w" | "b";
export type KindLetter = "P" | "N" | "B" | "R" | "Q" | "K";
/** A piece as states and pictures name it: `wK` is White's king. */
export type PieceCode = `${SideLetter}${KindLetter}`;

export const PIECE_CODES: readonly PieceCode[] = (["w", "b"] as const).flatMap((side) =>
  (["P", "N", "B", "R", "Q", "K"] as const).map((kind): PieceCode => `${side}${kind}`),
);

/** What a pawn can become, in the order in which it is offered. */
export const PROMOTIONS = ["q", "r", "b", "n"] as const;
export type Promotion = (typeof PROMOTIONS)[number];

const FILES = "abcdefgh";

export function isOffBoard(square: Square): boolean {
  return (square & 0x88) !== 0;
}

export function fileOf(square: Square): number {
  return square & 7;
}

export function rankOf(square: Square): number {
  return square >> 4;
}

/** Every square: a1, b1 … h1, a2 … h8. */
export const SQUARES: readonly Square[] = Array.from(
  { length: SIZE * SIZE },
  (_, index) => 16 * Math.floor(index / SIZE) + (index % SIZE),
);

/** `e4`, as players and moves name it. */
export function squareName(square: Square): string {
  return `${FILES[fileOf(square)]}${rankOf(square) + 1}`;
}

/** The square of that name; −1 for anything else. */
export function parseSquare(name: unknown): Square {
  if (typeof name !== "string" || !/^[a-h][1-8]$/.test(name)) return -1;
  return 16 * (Number(name[1]) - 1) + FILES.indexOf(name[0]!);
}

export function fileLetter(file: number): string {
  return FILES[file] ?? "";
}

export function codeOfPiece(piece: number): PieceCode {
  const letter = piece === 0 ? undefined : KIND_LETTERS[Math.abs(piece)];
  if (!letter) throw new RangeError(`No piece [${piece}]`);
  return `${piece > 0 ? "w" : "b"}${letter as KindLetter}`;
}

/** Where a square is drawn: White's side is at the bottom unless the board is turned. */
export function spotOfSquare(name: string, turned: boolean): Spot {
  const square = parseSquare(name);
  const [file, rank] = [fileOf(square), rankOf(square)];
  return turned ? { row: rank, col: SIZE - 1 - file } : { row: SIZE - 1 - rank, col: file };
}

/** The square that is drawn there. */
export function squareOfSpot({ row, col }: Spot, turned: boolean): string {
  return turned ? `${fileLetter(SIZE - 1 - col)}${row + 1}` : `${fileLetter(col)}${SIZE - row}`;
}
