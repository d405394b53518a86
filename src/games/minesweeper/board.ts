import { allDiffer, either, integer, listOf, oneOf, where } from "@/core/checks";
import { type Spot, spotsOf } from "@/runtime/grid/spots";

export const SIDE = 9;
export const MINES = 10;
export const SPOTS = spotsOf(SIDE, SIDE);
export const SAFE_CELLS = SPOTS.length - MINES;

/** A cell's index: row × 9 + column. */
export type Cell = number;

/** How a player sees a cell. For an open cell it is the number of adjacent mines. */
export type CellView = "covered" | "flag" | "mine" | number;

export const isCellView = either(oneOf("covered", "flag", "mine"), integer(0, 8));

export const CELLS: readonly Cell[] = SPOTS.map((_, cell) => cell);

export const cellOf = ({ row, col }: Spot): Cell => row * SIDE + col;

/** The distance in steps, where a diagonal step counts as one. */
export function ringDistance(from: Cell, to: Cell): number {
  const [a, b] = [SPOTS[from]!, SPOTS[to]!];
  return Math.max(Math.abs(a.row - b.row), Math.abs(a.col - b.col));
}

/** The adjacent cells of each cell, diagonals included. */
export const NEIGHBOURS: readonly (readonly Cell[])[] = CELLS.map((cell) =>
  CELLS.filter((other) => ringDistance(cell, other) === 1),
);

export const CENTRE = cellOf({ row: 4, col: 4 });

export function minesAround(minefield: readonly Cell[], cell: Cell): number {
  return NEIGHBOURS[cell]!.filter((other) => minefield.includes(other)).length;
}

/** Draws ten random cells. `below(n)` returns a random integer from 0 to n − 1. */
export function drawMines(cells: readonly Cell[], below: (n: number) => number): Cell[] {
  const left = [...cells];
  return Array.from({ length: MINES }, () => {
    const at = below(left.length);
    const [mine] = left.splice(at, 1, left[0]!);
    left.shift();
    return mine!;
  });
}

/**
 * Returns the cells that open with this one: an empty cell also opens its neighbours, recursively.
 * Cells in `closed` stay closed, and a mine opens nothing.
 */
export function floodReveal(
  minefield: readonly Cell[],
  cell: Cell,
  closed: readonly Cell[] = [],
): Cell[] {
  const opened = new Set<Cell>();
  const queue = [cell];
  for (const next of queue) {
    if (opened.has(next) || minefield.includes(next) || closed.includes(next)) continue;
    opened.add(next);
    if (minesAround(minefield, next) === 0) queue.push(...NEIGHBOURS[next]!);
  }
  return [...opened];
}

/** Accepts a list of cells without duplicates. */
export const isCells = where(listOf(oneOf(...CELLS)), allDiffer);

export const ascending = (cells: readonly Cell[]): Cell[] => [...cells].sort((a, b) => a - b);
