import { fields } from "@/core/checks";
import { cellAt, type Marks, type Spot, spotFields, spotsOf } from "@/runtime/grid/spots";

/** The grid that rules, bot, table and scene share: 9 by 9 cells in nine boxes of 3 by 3. */
export const SIZE = 9;
export const BOX = 3;
export const DIGITS: readonly number[] = Array.from({ length: SIZE }, (_, index) => index + 1);

/** The digits that stand on the grid. */
export type Grid = Marks<number>;

/** A digit for a cell. */
export type Fill = Spot & { digit: number };

export type UnitKind = (typeof UNIT_KINDS)[number];

/** Nine cells in which no digit repeats. */
export interface Unit {
  kind: UnitKind;
  /** Counted from the top, from the left, and for boxes in reading order. */
  index: number;
}

/** Every cell in reading order. */
export const SPOTS: readonly Spot[] = spotsOf(SIZE, SIZE);

export const UNIT_KINDS = ["row", "col", "box"] as const;

/** All rows, then all columns, then all boxes. */
export const UNITS: readonly Unit[] = UNIT_KINDS.flatMap((kind) =>
  Array.from({ length: SIZE }, (_, index) => ({ kind, index })),
);

/** The place of a cell in reading order. */
export function indexOf({ row, col }: Spot): number {
  return row * SIZE + col;
}

/** The grid that a list of cells in reading order makes. */
export function gridOf<Cell>(cells: readonly Cell[]): Cell[][] {
  return DIGITS.map((_, row) => cells.slice(row * SIZE, (row + 1) * SIZE));
}

export function boxOf(row: number, col: number): number {
  return BOX * Math.floor(row / BOX) + Math.floor(col / BOX);
}

/** The cells of a unit in reading order. */
export function unitCells(kind: UnitKind, index: number): readonly Spot[] {
  return CELLS[kind][index]!;
}

/** The row, the column and the box of a cell, in this order. */
export function cellUnits(row: number, col: number): Unit[] {
  return [
    { kind: "row", index: row },
    { kind: "col", index: col },
    { kind: "box", index: boxOf(row, col) },
  ];
}

/** The digit stands already in the row, the column or the box of the cell. */
export function conflicts(board: Grid, row: number, col: number, digit: number): boolean {
  return PEERS[indexOf({ row, col })]!.some((peer) => board[peer.row]![peer.col] === digit);
}

/** The digits that conflict with nothing in an empty cell; none for a filled one. */
export function candidatesAt(board: Grid, row: number, col: number): number[] {
  if (cellAt(board, row, col) !== null) return [];
  return DIGITS.filter((digit) => !conflicts(board, row, col, digit));
}

export function candidateGrid(board: Grid): number[][][] {
  return board.map((cells, row) => cells.map((_, col) => candidatesAt(board, row, col)));
}

/** The kinds of the cell's units in which this is the only empty cell. */
export function unitsClosedAt(board: Grid, row: number, col: number): UnitKind[] {
  const isLast = ({ kind, index }: Unit) =>
    unitCells(kind, index).filter((spot) => cellAt(board, spot.row, spot.col) === null).length ===
    1;
  return cellUnits(row, col)
    .filter(isLast)
    .map(({ kind }) => kind);
}

export function emptyCells(board: Grid): Spot[] {
  return SPOTS.filter(({ row, col }) => cellAt(board, row, col) === null);
}

export function isDigit(value: unknown): value is number {
  return DIGITS.includes(value as number);
}

const spot = spotFields(SIZE, SIZE);
export const isInGrid = fields(spot);

export const FILL = { ...spot, digit: isDigit };
export const isFill = fields(FILL);

const CELLS = Object.fromEntries(
  UNIT_KINDS.map((kind) => [
    kind,
    DIGITS.map((_, index) =>
      SPOTS.filter(({ row, col }) => ({ row, col, box: boxOf(row, col) })[kind] === index),
    ),
  ]),
) as Record<UnitKind, Spot[][]>;

/** The other cells that share a unit with a cell. */
const PEERS: readonly (readonly Spot[])[] = SPOTS.map((spot) =>
  SPOTS.filter(
    (other) =>
      other !== spot &&
      (other.row === spot.row ||
        other.col === spot.col ||
        boxOf(other.row, other.col) === boxOf(spot.row, spot.col)),
  ),
);
