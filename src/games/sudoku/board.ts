import { fields } from "@/core/checks";
import { cellAt, type Marks, type Spot, spotFields, spotsOf } from "@/runtime/grid/spots";

/** A 9 × 9 grid with nine boxes of 3 × 3. Shared by rules, bot, table and scene. */
export const SIZE = 9;
export const BOX = 3;
export const DIGITS: readonly number[] = Array.from({ length: SIZE }, (_, index) => index + 1);

/** A digit for each cell, or null. */
export type Grid = Marks<number>;

/** A digit to enter into a cell. */
export type Fill = Spot & { digit: number };

export type UnitKind = (typeof UNIT_KINDS)[number];

/** A row, column or box: no digit may occur twice in it. */
export interface Unit {
  kind: UnitKind;
  /** Rows are counted from the top, columns from the left, boxes row by row. */
  index: number;
}

/** All cells, row by row from the top left. */
export const SPOTS: readonly Spot[] = spotsOf(SIZE, SIZE);

export const UNIT_KINDS = ["row", "col", "box"] as const;

/** All rows, then all columns, then all boxes. */
export const UNITS: readonly Unit[] = UNIT_KINDS.flatMap((kind) =>
  Array.from({ length: SIZE }, (_, index) => ({ kind, index })),
);

/** The cell's index, row by row from the top left. */
export function indexOf({ row, col }: Spot): number {
  return row * SIZE + col;
}

/** Splits a flat list of 81 cells into rows. */
export function gridOf<Cell>(cells: readonly Cell[]): Cell[][] {
  return DIGITS.map((_, row) => cells.slice(row * SIZE, (row + 1) * SIZE));
}

export function boxOf(row: number, col: number): number {
  return BOX * Math.floor(row / BOX) + Math.floor(col / BOX);
}

export function unitCells(kind: UnitKind, index: number): readonly Spot[] {
  return CELLS[kind][index]!;
}

/** Returns the cell's row, column and box, in this order. */
export function cellUnits(row: number, col: number): Unit[] {
  return [
    { kind: "row", index: row },
    { kind: "col", index: col },
    { kind: "box", index: boxOf(row, col) },
  ];
}

/** True if the digit already occurs in the cell's row, column or box. */
export function conflicts(board: Grid, row: number, col: number, digit: number): boolean {
  return PEERS[indexOf({ row, col })]!.some((peer) => board[peer.row]![peer.col] === digit);
}

/** Returns the digits without a conflict, or an empty list for a filled cell. */
export function candidatesAt(board: Grid, row: number, col: number): number[] {
  if (cellAt(board, row, col) !== null) return [];
  return DIGITS.filter((digit) => !conflicts(board, row, col, digit));
}

export function candidateGrid(board: Grid): number[][][] {
  return board.map((cells, row) => cells.map((_, col) => candidatesAt(board, row, col)));
}

/** Returns the kinds of units that filling this cell would complete. */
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

/** For each cell, the other cells in its row, column and box. */
const PEERS: readonly (readonly Spot[])[] = SPOTS.map((spot) =>
  SPOTS.filter(
    (other) =>
      other !== spot &&
      (other.row === spot.row ||
        other.col === spot.col ||
        boxOf(other.row, other.col) === boxOf(spot.row, spot.col)),
  ),
);
