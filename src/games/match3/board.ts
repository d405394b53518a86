import { fields, integer, listOf, oneOf } from "@/core/checks";
import { isCount } from "@/core/numbers";
import type { Spot } from "@/runtime/grid/spots";

/** The gem kind of each cell, row by row from the top left. */
export type Board = readonly number[];

export type Swap = { from: number; to: number };

export const SWAP_INTENT = "swap";
export type SwapMove = { type: typeof SWAP_INTENT } & Swap;

export interface Matches {
  /** Cells of all lines, ascending and without duplicates. */
  removed: number[];
  bonus: number;
}

export const SIDE = 7;
export const CELLS = SIDE * SIDE;
export const KINDS = 6;
const MIN_LINE = 3;
export const GEM_POINTS = 10;
const HIGHEST_MULTIPLIER = 3;
export const FIVE_BONUS = 50;

export const rowOf = (cell: number) => Math.floor(cell / SIDE);
export const columnOf = (cell: number) => cell % SIDE;
export const spotOf = (cell: number): Spot => ({ row: rowOf(cell), col: columnOf(cell) });
export const cellOf = ({ row, col }: Spot) => row * SIDE + col;

export function isCell(value: unknown): value is number {
  return isCount(value) && value < CELLS;
}

export const isBoard = listOf(integer(0, KINDS - 1), CELLS);

export const isSwap = fields({ type: oneOf(SWAP_INTENT), from: isCell, to: isCell });

/** Whether the cells share a side. */
export function areNeighbours(one: number, other: number): boolean {
  if (!isCell(one) || !isCell(other)) return false;
  const [down, right] = [rowOf(one) - rowOf(other), columnOf(one) - columnOf(other)];
  return Math.abs(down) + Math.abs(right) === 1;
}

export function boardMatches(board: Board): Matches {
  return scanMatches((cell) => board[cell]!);
}

/** Points for the first step of the swap; 0 if it is illegal. */
export function swapValue(board: Board, from: number, to: number): number {
  if (!areNeighbours(from, to) || board[from] === board[to]) return 0;
  return pointsOf(scanMatches((cell) => board[cell === from ? to : cell === to ? from : cell]!));
}

/** Each pair once, with the smaller cell as `from`. */
export function legalSwaps(board: Board): SwapMove[] {
  return NEIGHBOURS.filter(({ from, to }) => swapValue(board, from, to) > 0).map((swap) => ({
    type: SWAP_INTENT,
    ...swap,
  }));
}

export function swapped(board: Board, { from, to }: Swap): number[] {
  return board.map((kind, cell) => board[cell === from ? to : cell === to ? from : cell] ?? kind);
}

/** `step` is the position in the cascade, from 1. Later steps count more. */
export function pointsOf({ removed, bonus }: Matches, step = 1): number {
  return (GEM_POINTS * removed.length + bonus) * multiplierOf(step);
}

export const multiplierOf = (step: number) => Math.min(HIGHEST_MULTIPLIER, step);

/** Gems fall into the gaps, and new gems fill each column from the bottom up. */
export function collapse(
  board: Board,
  removed: readonly number[],
  drawKind: () => number,
): number[] {
  const settled = [...board];
  for (let col = 0; col < SIDE; col++) {
    const cells = COLUMNS[col]!.toReversed();
    const kept = cells.filter((cell) => !removed.includes(cell)).map((cell) => board[cell]!);
    for (const [height, cell] of cells.entries()) settled[cell] = kept[height] ?? drawKind();
  }
  return settled;
}

const ROWS = Array.from({ length: SIDE }, (_, row) =>
  Array.from({ length: SIDE }, (_, col) => cellOf({ row, col })),
);
/** Cells from top to bottom. */
export const COLUMNS = ROWS.map((_, col) => ROWS.map((cells) => cells[col]!));
const LINES = [...ROWS, ...COLUMNS];

const NEIGHBOURS: readonly Swap[] = Array.from({ length: CELLS }, (_, from) => [
  { from, to: from + 1 },
  { from, to: from + SIDE },
])
  .flat()
  .filter(({ from, to }) => areNeighbours(from, to));

/** Takes a function instead of a board, so that a swap can be checked without copying the board. */
function scanMatches(kindAt: (cell: number) => number): Matches {
  const removed: number[] = [];
  let bonus = 0;
  for (const line of LINES) {
    for (let start = 0, end = 0; start < SIDE; start = end) {
      const kind = kindAt(line[start]!);
      do end += 1;
      while (end < SIDE && kindAt(line[end]!) === kind);
      const length = end - start;
      if (length < MIN_LINE) continue;
      bonus += lineBonus(length);
      for (const cell of line.slice(start, end)) if (!removed.includes(cell)) removed.push(cell);
    }
  }
  return { removed: removed.sort((a, b) => a - b), bonus };
}

function lineBonus(length: number): number {
  if (length > 4) return FIVE_BONUS;
  return length === 4 ? 20 : 0;
}
