import {
  armsOf,
  type Board,
  GARDENS,
  type Garden,
  type Placement,
  SIDES,
  SIZE,
  SPOTS,
  sideBit,
  VARIANTS,
} from "./board";

/** The canals of each cell as a flat array, for a fast search. */
export type Canals = Uint8Array;
export const EMPTY = 0;

export const cellOf = ({ row, col }: { row: number; col: number }): number => row * SIZE + col;

export function canalsOf(board: Board): Canals {
  return Uint8Array.from(SPOTS, ({ row, col }) => {
    const tile = board[row]![col];
    return tile ? armsOf(tile) : EMPTY;
  });
}

/** The adjacent cells in the order of `SIDES`; -1 at the edge of the board. */
const NEIGHBOURS: readonly (readonly number[])[] = SPOTS.map(({ row, col }, cell) => [
  row > 0 ? cell - SIZE : -1,
  col < SIZE - 1 ? cell + 1 : -1,
  row < SIZE - 1 ? cell + SIZE : -1,
  col > 0 ? cell - 1 : -1,
]);

export const GATE_CELLS = GARDENS.map(cellOf);

/** For each cell, the side with a gate to a garden as a bit mask, or 0. */
export type Gates = Uint8Array;

export function gatesOf(gardens: readonly Pick<Garden, "row" | "col" | "side">[]): Gates {
  const gates = new Uint8Array(SPOTS.length);
  for (const garden of gardens) gates[cellOf(garden)] = sideBit(garden.side);
  return gates;
}

const ALL_GATES = gatesOf(GARDENS);

/** For each cell, the closed sides at the edge of the board as a bit mask. */
const RIMS = NEIGHBOURS.map((cells, cell) => {
  const rim = cells.reduce((bits, next, side) => (next < 0 ? bits | (1 << side) : bits), 0);
  return rim & ~ALL_GATES[cell]!;
});

export const VARIANT_ARMS: readonly number[] = VARIANTS.map(armsOf);

const variantsWhere = (fits: (arms: number) => boolean) =>
  VARIANT_ARMS.reduce((bits, arms, bit) => (fits(arms) ? bits | (1 << bit) : bits), 0);

/** Variants with all `open` sides and no `closed` side, by `open * 16 + closed`. */
const MATCHING = Uint16Array.from({ length: 256 }, (_, index) => {
  const [open, closed] = [index >> 4, index & 15];
  return variantsWhere((arms) => open !== 0 && (arms & open) === open && (arms & closed) === 0);
});

/** The variants that are open on at least one of these sides. */
const OPENING = Uint16Array.from({ length: 16 }, (_, sides) =>
  variantsWhere((arms) => (arms & sides) !== 0),
);

/**
 * Returns the variants that can be placed on the cell, as a bit mask. The tile must connect to at
 * least one canal, and at each side either both adjacent tiles have a canal or neither. Canals lead
 * off the board only through gates. The result is the same for both players.
 */
export function fittingAt(canals: Canals, cell: number): number {
  if (canals[cell] !== EMPTY) return 0;
  let open = 0;
  let closed = RIMS[cell]!;
  const neighbours = NEIGHBOURS[cell]!;
  for (let side = 0; side < SIDES.length; side++) {
    const next = neighbours[side]!;
    if (next < 0 || canals[next] === EMPTY) continue;
    if (canals[next]! & (1 << (side ^ 2))) open |= 1 << side;
    else closed |= 1 << side;
  }
  return MATCHING[open * 16 + closed]!;
}

/** Returns those legal variants that also water the garden at this cell. */
export function wateringAt(canals: Canals, gates: Gates, cell: number): number {
  const gate = gates[cell]!;
  return gate === 0 ? 0 : fittingAt(canals, cell) & OPENING[gate]!;
}

export function countBits(bits: number): number {
  let count = 0;
  for (let left = bits; left > 0; left &= left - 1) count += 1;
  return count;
}

export function anyFits(canals: Canals): boolean {
  return SPOTS.some((_, cell) => fittingAt(canals, cell) !== 0);
}

export function legalPlacements(canals: Canals): Placement[] {
  return SPOTS.flatMap((spot, cell) => {
    const fitting = fittingAt(canals, cell);
    return VARIANTS.flatMap((variant, bit) =>
      fitting & (1 << bit) ? [{ ...spot, ...variant }] : [],
    );
  });
}

/** Counts the tile's canals that lead to empty cells. */
export function openEnds(canals: Canals, cell: number): number {
  const leadsOn = (next: number, side: number) =>
    next >= 0 && canals[next] === EMPTY && canals[cell]! & (1 << side);
  return NEIGHBOURS[cell]!.filter(leadsOn).length;
}

/** True if a tile on this cell could still water its garden. */
export function isGateOpen(canals: Canals, cell: number): boolean {
  if (canals[cell] !== EMPTY) return false;
  const hasRoom = NEIGHBOURS[cell]!.some((next) => next >= 0 && canals[next] === EMPTY);
  return hasRoom || wateringAt(canals, ALL_GATES, cell) !== 0;
}

/** Returns the ids of gardens that can't be watered any more. */
export function deadGardensOf(canals: Canals, gardens: readonly Garden[]): string[] {
  return gardens
    .filter((garden) => garden.owner === null && !isGateOpen(canals, cellOf(garden)))
    .map(({ id }) => id);
}
