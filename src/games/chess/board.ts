import type { Spot } from "@/runtime/grid/spots";

/**
 * Index into a 16-column board: 16 × rank + file, both from 0 (a1 is 0, h1 is 7, h8 is 119). The
 * unused columns make a step over the edge detectable with `isOffBoard`.
 */
export type Square = number;

export const SIZE = 8;

/** White is 1, black is -1. A piece on the board is its kind multiplied by its side. */
export type Side = 1 | -1;
export const WHITE: Side = 1;
export const BLACK: Side = -1;

export const PAWN = 1;
export const KNIGHT = 2;
export const BISHOP = 3;
export const ROOK = 4;
export const QUEEN = 5;
export const KING = 6;

/** Letters by kind number, as used in FEN and SAN. */
export const KIND_LETTERS = " PNBRQK";

export type SideLetter = "w" | "b";
export type KindLetter = "P" | "N" | "B" | "R" | "Q" | "K";
/** For example `wK` for the white king. */
export type PieceCode = `${SideLetter}${KindLetter}`;

export const PIECE_CODES: readonly PieceCode[] = (["w", "b"] as const).flatMap((side) =>
  (["P", "N", "B", "R", "Q", "K"] as const).map((kind): PieceCode => `${side}${kind}`),
);

/** Promotion pieces in the order in which they are offered. */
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

/** In the order a1, b1 … h1, a2 … h8. */
export const SQUARES: readonly Square[] = Array.from(
  { length: SIZE * SIZE },
  (_, index) => 16 * Math.floor(index / SIZE) + (index % SIZE),
);

export function squareName(square: Square): string {
  return `${FILES[fileOf(square)]}${rankOf(square) + 1}`;
}

/** Returns −1 for an invalid name. */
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

/** Screen row and column of a square; `turned` puts black at the bottom. */
export function spotOfSquare(name: string, turned: boolean): Spot {
  const square = parseSquare(name);
  const [file, rank] = [fileOf(square), rankOf(square)];
  return turned ? { row: rank, col: SIZE - 1 - file } : { row: SIZE - 1 - rank, col: file };
}

/** The inverse of `spotOfSquare`. */
export function squareOfSpot({ row, col }: Spot, turned: boolean): string {
  return turned ? `${fileLetter(SIZE - 1 - col)}${row + 1}` : `${fileLetter(col)}${SIZE - row}`;
}
