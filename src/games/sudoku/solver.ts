import { boxOf, DIGITS, type Grid, gridOf, indexOf, SIZE, SPOTS, UNITS, unitCells } from "./board";

/** Grids that need more guesses count as unsolvable. */
const MAX_GUESSES = 2000;

/** A set of digits as a bit mask; the lowest bit is digit 1. */
type Bits = number;
const ALL: Bits = 2 ** SIZE - 1;

interface Position {
  /** Row by row; 0 for an empty cell. */
  cells: number[];
  /** The digits used in each unit, in the order of `UNITS`. */
  used: Bits[];
}

/**
 * Returns the solved grid, or null if there is no solution. Runs for every digit entered, so it
 * fills in all forced digits before it guesses.
 */
export function solveGrid(board: Grid): Grid | null {
  const position: Position = { cells: SPOTS.map(() => 0), used: UNITS.map(() => 0) };
  for (const [index, digit] of board.flat().entries()) {
    if (digit === null) continue;
    if (!(freeAt(position, index) & bitOf(digit))) return null;
    place(position, index, digit);
  }
  const cells = search(position, { left: MAX_GUESSES });
  return cells && gridOf(cells);
}

function search({ cells, used }: Position, guesses: { left: number }): number[] | null {
  if (guesses.left === 0) return null;
  guesses.left -= 1;
  const position = { cells: [...cells], used: [...used] };
  if (!placeSingles(position)) return null;
  const index = tightestCell(position);
  if (index === null) return position.cells;
  for (const digit of digitsOf(freeAt(position, index))) {
    const next = { cells: [...position.cells], used: [...position.used] };
    place(next, index, digit);
    const solved = search(next, guesses);
    if (solved) return solved;
  }
  return null;
}

/** Fills in all forced digits. Returns false if the position has no solution. */
function placeSingles(position: Position): boolean {
  const { cells, used } = position;
  for (let isChanged = true; isChanged; ) {
    isChanged = false;
    const set = (index: number, digit: number) => {
      place(position, index, digit);
      isChanged = true;
    };
    for (const index of cells.keys()) {
      if (cells[index] !== 0) continue;
      const free = freeAt(position, index);
      if (free === 0) return false;
      if ((free & (free - 1)) === 0) set(index, digitsOf(free)[0]!);
    }
    for (const [unit, indexes] of UNIT_INDEXES.entries()) {
      for (const digit of digitsOf(ALL & ~used[unit]!)) {
        const places = indexes.filter(
          (index) => cells[index] === 0 && freeAt(position, index) & bitOf(digit),
        );
        if (places.length === 0) return false;
        if (places.length === 1) set(places[0]!, digit);
      }
    }
  }
  return true;
}

/** Returns the empty cell with the fewest possible digits, or null for a full grid. */
function tightestCell(position: Position): number | null {
  let best: number | null = null;
  let fewest = SIZE + 1;
  for (const [index, digit] of position.cells.entries()) {
    if (digit !== 0) continue;
    const count = digitsOf(freeAt(position, index)).length;
    if (count < fewest) [best, fewest] = [index, count];
  }
  return best;
}

function place({ cells, used }: Position, index: number, digit: number): void {
  cells[index] = digit;
  for (const unit of UNITS_AT[index]!) used[unit]! |= bitOf(digit);
}

function freeAt({ used }: Position, index: number): Bits {
  const [row, col, box] = UNITS_AT[index]!;
  return ALL & ~(used[row]! | used[col]! | used[box]!);
}

const bitOf = (digit: number): Bits => 1 << (digit - 1);
const digitsOf = (bits: Bits) => DIGITS.filter((digit) => bits & bitOf(digit));

/** For each cell, the indices in `UNITS` of its row, column and box. */
const UNITS_AT = SPOTS.map(
  ({ row, col }) => [row, SIZE + col, 2 * SIZE + boxOf(row, col)] as const,
);
const UNIT_INDEXES = UNITS.map(({ kind, index }) => unitCells(kind, index).map(indexOf));
