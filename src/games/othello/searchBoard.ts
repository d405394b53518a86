import type { Spot } from "@/runtime/grid/spots";
import type { PlayerId } from "@/runtime/rules/state";
import { type Board, SIZE, SPOTS } from "./board";

/** 1 is the bot. */
export type Side = 1 | 2;

/**
 * The board as a flat array with a border, for a fast search. 0 is an empty square, otherwise the
 * side whose disc is there.
 */
export type Cells = Int8Array;

const WIDTH = SIZE + 2;
const BORDER = 3;
const STEPS = [-WIDTH - 1, -WIDTH, -WIDTH + 1, -1, 1, WIDTH - 1, WIDTH, WIDTH + 1];

export function squareOf({ row, col }: Spot): number {
  return (row + 1) * WIDTH + col + 1;
}

export function spotOf(square: number): Spot {
  return { row: Math.floor(square / WIDTH) - 1, col: (square % WIDTH) - 1 };
}

const isBorder = (index: number) => index === 0 || index === SIZE - 1;
export const isCorner = ({ row, col }: Spot): boolean => isBorder(row) && isBorder(col);
const rank = (spot: Spot) =>
  isCorner(spot) ? 2 : isBorder(spot.row) || isBorder(spot.col) ? 1 : 0;

/** Corners first, then edges: trying good moves first helps pruning. */
export const SQUARES: readonly number[] = [...SPOTS]
  .sort((a, b) => rank(b) - rank(a))
  .map(squareOf);

export function cellsOf(board: Board, me: PlayerId): Cells {
  const cells = new Int8Array(WIDTH * WIDTH).fill(BORDER);
  for (const spot of SPOTS) {
    const owner = board[spot.row]![spot.col];
    cells[squareOf(spot)] = owner === null ? 0 : owner === me ? 1 : 2;
  }
  return cells;
}

/** Returns the legal moves, most promising first. */
export function placements(cells: Cells, side: Side): number[] {
  const squares: number[] = [];
  for (let index = 0; index < SQUARES.length; index++) {
    if (isLegal(cells, SQUARES[index]!, side)) squares.push(SQUARES[index]!);
  }
  return squares;
}

export function mobility(cells: Cells, side: Side): number {
  let count = 0;
  for (let index = 0; index < SQUARES.length; index++) {
    if (isLegal(cells, SQUARES[index]!, side)) count += 1;
  }
  return count;
}

export function hasPlacement(cells: Cells, side: Side): boolean {
  return SQUARES.some((square) => isLegal(cells, square, side));
}

/** Returns the position after a legal move. */
export function placed(before: Cells, square: number, side: Side): Cells {
  const cells = before.slice();
  cells[square] = side;
  for (let direction = 0; direction < STEPS.length; direction++) {
    const step = STEPS[direction]!;
    for (let n = trapped(before, square, step, side); n > 0; n--) cells[square + n * step] = side;
  }
  return cells;
}

export function countDiscs(cells: Cells, side: Side): number {
  let count = 0;
  for (let square = 0; square < cells.length; square++) if (cells[square] === side) count += 1;
  return count;
}

export function touchesEmpty(cells: Cells, square: number): boolean {
  for (let direction = 0; direction < STEPS.length; direction++)
    if (cells[square + STEPS[direction]!] === 0) return true;
  return false;
}

function isLegal(cells: Cells, square: number, side: Side): boolean {
  if (cells[square] !== 0) return false;
  for (let direction = 0; direction < STEPS.length; direction++) {
    if (trapped(cells, square, STEPS[direction]!, side) > 0) return true;
  }
  return false;
}

/** Counts the rival's discs between this square and the next own disc in one direction. */
function trapped(cells: Cells, square: number, step: number, side: Side): number {
  const rival = 3 - side;
  let at = square + step;
  if (cells[at] !== rival) return 0;
  let count = 0;
  while (cells[at] === rival) {
    count += 1;
    at += step;
  }
  return cells[at] === side ? count : 0;
}
