import { cellAt, type Spot, withMark } from "@/runtime/grid/spots";
import {
  candidateGrid,
  DIGITS,
  emptyCells,
  type Fill,
  type Grid,
  indexOf,
  SPOTS,
  UNITS,
  type Unit,
  unitCells,
} from "./board";

/** The digits that are still possible in each cell. */
export type Candidates = readonly (readonly (readonly number[])[])[];

/** Cells with only one possible digit. */
export function nakedSingles(grid: Candidates): Fill[] {
  return SPOTS.flatMap(({ row, col }) => {
    const [digit, ...others] = grid[row]![col]!;
    return digit !== undefined && others.length === 0 ? [{ row, col, digit }] : [];
  });
}

/** Digits with only one possible cell in the unit. */
export function hiddenSingles(grid: Candidates, { kind, index }: Unit): Fill[] {
  return DIGITS.flatMap((digit) => {
    const places = unitCells(kind, index).filter((spot) => fits(grid, spot, digit));
    return places.length === 1 ? [{ ...places[0]!, digit }] : [];
  });
}

/** Finds what casual players see: naked singles, and hidden singles in boxes. */
export function singlesInBoxes(grid: Candidates): Fill[] {
  const boxes = UNITS.filter(({ kind }) => kind === "box");
  return [...nakedSingles(grid), ...boxes.flatMap((unit) => hiddenSingles(grid, unit))];
}

/**
 * Finds what careful players see: all singles, after excluding digits with pairs and pointing
 * digits.
 */
export function pairsDeductions(board: Grid): Fill[] {
  const grid = reduceCandidates(candidateGrid(board));
  return [...nakedSingles(grid), ...UNITS.flatMap((unit) => hiddenSingles(grid, unit))];
}

/** Returns the missing digits if the grid can be solved by these deductions alone, or else null. */
export function solveByDeduction(board: Grid): Fill[] | null {
  const fills: Fill[] = [];
  let grid = board;
  for (;;) {
    if (emptyCells(grid).length === 0) return fills;
    const before = fills.length;
    for (const fill of pairsDeductions(grid)) {
      if (cellAt(grid, fill.row, fill.col) !== null) continue;
      grid = withMark(grid, fill.row, fill.col, fill.digit);
      fills.push(fill);
    }
    if (fills.length === before) return null;
  }
}

/** Removes digits excluded by pairs and pointing digits until nothing changes. */
function reduceCandidates(candidates: Candidates): Candidates {
  const grid = candidates.map((cells) => cells.map((digits) => [...digits]));
  let isChanged = true;
  const strike = ({ row, col }: Spot, digit: number) => {
    const digits = grid[row]![col]!;
    if (digits.length < 2 || !digits.includes(digit)) return;
    grid[row]![col] = digits.filter((other) => other !== digit);
    isChanged = true;
  };
  while (isChanged) {
    isChanged = false;
    for (const unit of UNITS) {
      strikeAroundPairs(grid, unit, strike);
      if (unit.kind === "box") strikeAlongLines(grid, unit, strike);
    }
  }
  return grid;
}

type Strike = (spot: Spot, digit: number) => void;

/**
 * If two cells of a unit have the same two candidates, removes these from the unit's other cells.
 */
function strikeAroundPairs(grid: Candidates, { kind, index }: Unit, strike: Strike): void {
  const cells = unitCells(kind, index);
  const textOf = ({ row, col }: Spot) => grid[row]![col]!.join("");
  for (const [place, first] of cells.entries()) {
    const pair = textOf(first);
    if (pair.length !== 2) continue;
    const second = cells.slice(place + 1).find((spot) => textOf(spot) === pair);
    if (!second) continue;
    for (const spot of cells) {
      if (spot === first || spot === second) continue;
      for (const digit of pair) strike(spot, Number(digit));
    }
  }
}

/**
 * If all places for a digit in a box are in one row or column, removes it from the rest of that
 * line.
 */
function strikeAlongLines(grid: Candidates, { index }: Unit, strike: Strike): void {
  const box = unitCells("box", index);
  for (const digit of DIGITS) {
    const places = box.filter((spot) => fits(grid, spot, digit));
    if (places.length < 2) continue;
    for (const kind of ["row", "col"] as const) {
      const line = places[0]![kind];
      if (places.some((spot) => spot[kind] !== line)) continue;
      for (const spot of unitCells(kind, line)) if (!box.includes(spot)) strike(spot, digit);
    }
  }
}

function fits(grid: Candidates, { row, col }: Spot, digit: number): boolean {
  return grid[row]![col]!.includes(digit);
}

export function distinctCells(fills: readonly Spot[]): number {
  return new Set(fills.map(indexOf)).size;
}
