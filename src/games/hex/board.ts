import type { GridDirection, Marks, Spot } from "@/runtime/grid/spots";
import { isOnBoard, spotsOf } from "@/runtime/grid/spots";

export const SIZE = 11;

/** Seat 0 connects top and bottom, seat 1 left and right. */
export type Seat = 0 | 1;

export type Board = Marks<Seat>;

/** Row by row. */
export const SPOTS: readonly Spot[] = spotsOf(SIZE, SIZE);

/** The six neighbours of a hexagonal cell in row and column coordinates. */
export const HEX_DIRECTIONS: readonly GridDirection[] = [
  [-1, 0],
  [1, 0],
  [0, -1],
  [0, 1],
  [-1, 1],
  [1, -1],
];

/** A flat copy of the board for searches, indexed by `indexOf`. */
export type Cells = Int8Array;
export const EMPTY = -1;

export const indexOf = ({ row, col }: Spot): number => row * SIZE + col;

export function cellsOf(board: Board): Cells {
  return Int8Array.from(SPOTS, ({ row, col }) => board[row]![col] ?? EMPTY);
}

export const NEIGHBOURS: readonly (readonly number[])[] = SPOTS.map(({ row, col }) =>
  HEX_DIRECTIONS.map(([down, right]) => ({ row: row + down, col: col + right }))
    .filter((spot) => isOnBoard(SIZE, SIZE, spot.row, spot.col))
    .map(indexOf),
);

const border = (line: number, across: boolean) =>
  Array.from({ length: SIZE }, (_, at) => (across ? line * SIZE + at : at * SIZE + line));

/** The cells at each seat's two edges. */
export const EDGES: readonly { near: readonly number[]; far: readonly number[] }[] = [
  { near: border(0, true), far: border(SIZE - 1, true) },
  { near: border(0, false), far: border(SIZE - 1, false) },
];

/** Distance of cells that can't be reached. */
export const UNREACHED = 255;

/**
 * For each cell, the number of empty cells that a seat must fill to connect it with an edge,
 * including the cell itself.
 */
export function edgeDistances(cells: Cells, seat: Seat, edge: "near" | "far"): Uint8Array {
  const distances = new Uint8Array(cells.length).fill(UNREACHED);
  const costOf = (cell: number) => (cells[cell] === seat ? 0 : 1);
  const rival = 1 - seat;
  let open: number[] = [];
  let later: number[] = [];
  for (const cell of EDGES[seat]![edge]) {
    if (cells[cell] === rival) continue;
    distances[cell] = costOf(cell);
    (distances[cell] === 0 ? open : later).push(cell);
  }
  for (let cost = 0; open.length > 0 || later.length > 0; cost++) {
    while (open.length > 0) {
      const cell = open.pop()!;
      if (distances[cell]! < cost) continue;
      const neighbours = NEIGHBOURS[cell]!;
      for (let n = 0; n < neighbours.length; n++) {
        const next = neighbours[n]!;
        if (cells[next] === rival) continue;
        const distance = cost + costOf(next);
        if (distance >= distances[next]!) continue;
        distances[next] = distance;
        (distance === cost ? open : later).push(next);
      }
    }
    [open, later] = [later, open];
  }
  return distances;
}

/** Number of stones that a seat still needs to connect its edges; null when it no longer can. */
export function connectionNeed(cells: Cells, seat: Seat): number | null {
  const distances = edgeDistances(cells, seat, "near");
  let least = UNREACHED;
  for (const cell of EDGES[seat]!.far) least = Math.min(least, distances[cell]!);
  return least === UNREACHED ? null : least;
}

/**
 * The group of this stone, sorted by index, if it connects both edges of its seat; otherwise null.
 */
export function winningGroup(cells: Cells, from: number): number[] | null {
  const seat = cells[from] as Seat | typeof EMPTY;
  if (seat === EMPTY) return null;
  const group = new Set([from]);
  for (const cell of group) {
    for (const next of NEIGHBOURS[cell]!) if (cells[next] === seat) group.add(next);
  }
  const { near, far } = EDGES[seat]!;
  const joins = [near, far].every((edge) => edge.some((cell) => group.has(cell)));
  return joins ? [...group].sort((a, b) => a - b) : null;
}
