import { fields, listOf, oneOf, whole } from "@/core/checks";
import { isCount } from "@/core/numbers";
import type { Spot } from "@/runtime/grid/spots";

/** The kind of the gem on each cell, row by row from the top left. */
export type Board = readonly number[];

export type Swap = { from: number; to: number };

export const SWAP_INTENT = "swap";
export type SwapMove = { type: typeof SWAP_INTENT } & Swap;

/** The gems that stand in lines, and what their lines are worth beyond them. */
export interface Matches {
  /** Ascending, each cell once. */
  removed: number[];
  bonus: number;
}

export const SIDE = 7;
export const CELLS = SIDE * SIDE;
export const KINDS = 6;
const SHORTEST_LINE = 3;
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

/** Whether a stored value is a full board. */
export const isBoard = listOf(whole(0, KINDS - 1), CELLS);

export const isSwap = fields({ type: oneOf(SWAP_INTENT), from: isCell, to: isCell });

/** Side by side or one above the other. */
export function areNeighbours(one: number, other: number): boolean {
  if (!isCell(one) || !isCell(other)) return false;
  const [down, right] = [rowOf(one) - rowOf(other), columnOf(one) - columnOf(other)];
  return Math.abs(down) + Math.abs(right) === 1;
}

export function boardMatches(board: Board): Matches {
  return scanMatches((cell) => board[cell]!);
}

/** What a swap clears at once, in points; 0 when it lines nothing up. */
export function swapValue(board: Board, from: number, to: number): number {
  if (!areNeighbours(from, to) || board[from] === board[to]) return 0;
  return pointsOf(scanMatches((cell) => board[cell === from ? to : cell === to ? from : cell]!));
}

/** Every swap that lines gems up; each pair once, the smaller cell first. */
export function legalSwaps(board: Board): SwapMove[] {
  return NEIGHBOURS.filter(({ from, to }) => swapValue(board, from, to) > 0).map((swap) => ({
    type: SWAP_INTENT,
    ...swap,
  }));
}

export function swapped(board: Board, { from, to }: Swap): number[] {
  return board.map((kind, cell) => board[cell === from ? to : cell === to ? from : cell] ?? kind);
}

/** What cleared gems bring in this step of a cascade, counted from 1. */
export function pointsOf({ removed, bonus }: Matches, step = 1): number {
  return (GEM_POINTS * removed.length + bonus) * multiplierOf(step);
}

export const multiplierOf = (step: number) => Math.min(HIGHEST_MULTIPLIER, step);

/** The gems above the gaps sink, and new ones fill each column from its lowest gap up. */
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
/** The cells of each column, from the top. */
export const COLUMNS = ROWS.map((_, col) => ROWS.map((cells) => cells[col]!));
const LINES = [...ROWS, ...COLUMNS];

const NEIGHBOURS: readonly Swap[] = Array.from({ length: CELLS }, (_, from) => [
  { from, to: from + 1 },
  { from, to: from + SIDE },
])
  .flat()
  .filter(({ from, to }) => areNeighbours(from, to));

/** Reads the board through a function, so that a swap can be weighed without a copy of it. */
function scanMatches(kindAt: (cell: number) => number): Matches {
  const removed: number[] = [];
  let bonus = 0;
  for (const line of LINES) {
    for (let start = 0, end = 0; start < SIDE; start = end) {
      const kind = kindAt(line[start]!);
      do end += 1;
      while (end < SIDE && kindAt(line[end]!) === kind);
      const length = end - start;
      if (length < SHORTEST_LINE) continue;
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
