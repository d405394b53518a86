import { LINE_DIRECTIONS, type Spot } from "@/runtime/grid/spots";
import { type Board, inBounds, LINE_LENGTH, SIZE, SPOTS } from "./board";

/** A set of cells as a bit mask, row by row. Comparing whole lines at once keeps the bot fast. */
export type Cells = number;

export const ALL_CELLS: Cells = 2 ** (SIZE * SIZE) - 1;

export function cellBit({ row, col }: Spot): Cells {
  return 1 << (row * SIZE + col);
}

export function cellsOf(board: Board, player: number): Cells {
  let cells = 0;
  for (const [row, marks] of board.entries()) {
    for (const [col, mark] of marks.entries()) if (mark === player) cells |= cellBit({ row, col });
  }
  return cells;
}

export function countCells(cells: Cells): number {
  let pairs = cells - ((cells >>> 1) & 0x55555555);
  pairs = (pairs & 0x33333333) + ((pairs >>> 2) & 0x33333333);
  return Math.imul((pairs + (pairs >>> 4)) & 0x0f0f0f0f, 0x01010101) >>> 24;
}

/** All 28 lines of four cells. */
export const LINES: readonly Cells[] = LINE_DIRECTIONS.flatMap(([down, right]) =>
  SPOTS.map(({ row, col }) =>
    Array.from({ length: LINE_LENGTH }, (_, n) => ({ row: row + n * down, col: col + n * right })),
  )
    .filter((line) => line.every((spot) => inBounds(spot.row, spot.col)))
    .map((line) => line.reduce((cells, spot) => cells | cellBit(spot), 0)),
);

export function hasFullLine(own: Cells): boolean {
  return LINES.some((line) => (own & line) === line);
}

/** Returns the empty cells that complete a line for the owner of `own`. */
export function threatCells(own: Cells, rival: Cells): Cells {
  let threats = 0;
  for (const line of LINES) {
    const missing = line & ~own;
    const oneMissing = (missing & (missing - 1)) === 0;
    if (oneMissing && (missing & rival) === 0) threats |= missing;
  }
  return threats;
}

const CENTRE = (SIZE - 1) / 2;
const fromCentre = ({ row, col }: Spot) => Math.max(Math.abs(row - CENTRE), Math.abs(col - CENTRE));

/** The most central cells first: trying good moves first helps pruning. */
export const CENTRE_ORDER: readonly Spot[] = [...SPOTS].sort(
  (a, b) => fromCentre(a) - fromCentre(b),
);
