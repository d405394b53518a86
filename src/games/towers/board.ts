import { type Check, fields, integer, isNumber, where } from "@/core/checks";
import type { PlayerId } from "@/runtime/rules/state";

const RADIUS = 3;
/** Towers of this height are complete and can't be changed. */
export const TOP_HEIGHT = 3;

/** Axial hexagon coordinates: q grows to the right, r downwards; the centre is 0, 0. */
export type Cell = { q: number; r: number };

/** Seat 0 connects the edges at both ends of the q axis, seat 1 those of the r axis. */
export type Seat = 0 | 1;

export type PlacementKind = "expand" | "build" | "capture";

export type Tower = Cell & { owner: PlayerId; height: number };

/** The steps to the six adjacent cells. */
export const TOWER_DIRECTIONS: readonly Cell[] = [
  { q: 1, r: 0 },
  { q: 1, r: -1 },
  { q: 0, r: -1 },
  { q: -1, r: 0 },
  { q: -1, r: 1 },
  { q: 0, r: 1 },
];

const AXIS = Array.from({ length: 2 * RADIUS + 1 }, (_, index) => index - RADIUS);

function inHexagon({ q, r }: Cell): boolean {
  return Math.max(Math.abs(q), Math.abs(r), Math.abs(q + r)) <= RADIUS;
}

/** Sorted by q, then r. Many functions refer to cells by their index in this list. */
export const CELLS: readonly Cell[] = AXIS.flatMap((q) => AXIS.map((r) => ({ q, r }))).filter(
  inHexagon,
);

/** Returns the cell's index in `CELLS`, or −1. Accepts unchecked values from a move. */
export function indexOf(q: unknown, r: unknown): number {
  return CELLS.findIndex((cell) => cell.q === q && cell.r === r);
}

export const isOnBoard = ({ q, r }: Cell) => indexOf(q, r) >= 0;

/** The check for a tower, given the check for its owner. */
export function towerOf(isPlayer: Check<PlayerId>) {
  const height = integer(1, TOP_HEIGHT);
  return where(fields({ q: isNumber, r: isNumber, owner: isPlayer, height }), isOnBoard);
}

export const NEIGHBOURS: readonly (readonly number[])[] = CELLS.map(({ q, r }) =>
  TOWER_DIRECTIONS.map((step) => indexOf(q + step.q, r + step.r)).filter((cell) => cell >= 0),
);

/** The cell's position between the seat's two edges, from −3 to 3. */
function alongAxis(seat: Seat, { q, r }: Cell): number {
  return seat === 0 ? q : r;
}

/** Returns the seats that have an edge at this cell. Some corners belong to both. */
export function seatsAtEdge(cell: Cell): Seat[] {
  return ([0, 1] as const).filter((seat) => Math.abs(alongAxis(seat, cell)) === RADIUS);
}

const edgesOf = (seat: Seat) => {
  const at = (end: number) => [...CELLS.keys()].filter((i) => alongAxis(seat, CELLS[i]!) === end);
  return { start: at(-RADIUS), goal: new Set(at(RADIUS)) };
};
const EDGES = [edgesOf(0), edgesOf(1)] as const;

/** Tower heights by cell index: positive for seat 0, negative for seat 1. */
export type Floors = Int8Array;

interface Position {
  players: readonly PlayerId[];
  board: readonly Tower[];
}

export function floorsOf({ players, board }: Position): Floors {
  const floors = new Int8Array(CELLS.length);
  for (const { q, r, owner, height } of board) {
    floors[indexOf(q, r)] = owner === players[0] ? height : -height;
  }
  return floors;
}

export function towersOf(floors: Floors, players: readonly PlayerId[]): Tower[] {
  return CELLS.flatMap((cell, index) => {
    const height = floors[index]!;
    if (height === 0) return [];
    return { ...cell, owner: players[height > 0 ? 0 : 1]!, height: Math.abs(height) };
  });
}

/** The height from a seat's perspective: positive for its own towers. */
function seenBy(floors: Floors, seat: Seat, cell: number): number {
  return seat === 0 ? floors[cell]! : -floors[cell]!;
}

/** The height of the seat's tallest tower next to the cell. */
function supportHeight(floors: Floors, seat: Seat, cell: number): number {
  let support = 0;
  for (const next of NEIGHBOURS[cell]!) support = Math.max(support, seenBy(floors, seat, next));
  return support;
}

/** Returns what placing a block here would do, or null if it isn't legal. */
export function moveKind(floors: Floors, seat: Seat, cell: number): PlacementKind | null {
  const height = seenBy(floors, seat, cell);
  if (Math.abs(height) === TOP_HEIGHT) return null;
  if (height > 0) return "build";
  const support = supportHeight(floors, seat, cell);
  if (height === 0) return support > 0 ? "expand" : null;
  return support >= -height ? "capture" : null;
}

export function targetsOf(floors: Floors, seat: Seat): number[] {
  const targets: number[] = [];
  for (let cell = 0; cell < floors.length; cell++) {
    if (moveKind(floors, seat, cell) !== null) targets.push(cell);
  }
  return targets;
}

/** Adds a floor to the cell, which then belongs to the seat. */
export function placeBlock(floors: Floors, seat: Seat, cell: number): Floors {
  const placed = floors.slice();
  const height = Math.min(Math.abs(floors[cell]!) + 1, TOP_HEIGHT);
  placed[cell] = seat === 0 ? height : -height;
  return placed;
}

/** Returns a shortest chain of the seat's towers between its two edges, or null. */
export function findRoute(floors: Floors, seat: Seat): number[] | null {
  const { start, goal } = EDGES[seat];
  const isOwn = (cell: number) => seenBy(floors, seat, cell) > 0;
  const cameFrom = new Map<number, number | null>();
  for (const cell of start) if (isOwn(cell)) cameFrom.set(cell, null);
  for (const cell of cameFrom.keys()) {
    if (goal.has(cell)) {
      const route: number[] = [];
      for (let at: number | null = cell; at !== null; at = cameFrom.get(at)!) route.unshift(at);
      return route;
    }
    for (const next of NEIGHBOURS[cell]!) {
      if (isOwn(next) && !cameFrom.has(next)) cameFrom.set(next, cell);
    }
  }
  return null;
}

/** The number of towers in the seat's largest connected group. */
export function largestNetwork(floors: Floors, seat: Seat): number {
  const counted = new Uint8Array(floors.length);
  let largest = 0;
  for (let first = 0; first < floors.length; first++) {
    if (counted[first] || seenBy(floors, seat, first) <= 0) continue;
    const group = [first];
    counted[first] = 1;
    for (const cell of group) {
      for (const next of NEIGHBOURS[cell]!) {
        if (counted[next] || seenBy(floors, seat, next) <= 0) continue;
        counted[next] = 1;
        group.push(next);
      }
    }
    largest = Math.max(largest, group.length);
  }
  return largest;
}

/**
 * Total floors plus the size of the largest group. Decides games in which nobody connects their
 * edges.
 */
export function influenceOf(floors: Floors, seat: Seat): number {
  let owned = 0;
  for (let cell = 0; cell < floors.length; cell++) {
    owned += Math.max(0, seenBy(floors, seat, cell));
  }
  return owned + largestNetwork(floors, seat);
}

const UNREACHED = 255;

/**
 * Estimates how many blocks the seat needs to connect its edges; null if complete towers block
 * every route. The values 0 (connected) and 1 (connected by the next block) are exact.
 */
export function connectDistance(floors: Floors, seat: Seat): number | null {
  const { start, goal } = EDGES[seat];
  const least = new Uint8Array(floors.length).fill(UNREACHED);
  const reached: number[][] = [[]];
  const reach = (cell: number, before: number) => {
    const distance = before + blocksFor(floors, seat, cell);
    if (distance >= least[cell]!) return;
    least[cell] = distance;
    while (reached.length <= distance) reached.push([]);
    reached[distance]!.push(cell);
  };
  for (const cell of start) reach(cell, 0);
  for (let distance = 0; distance < reached.length; distance++) {
    for (const cell of reached[distance]!) {
      if (least[cell]! < distance) continue;
      if (goal.has(cell)) return distance;
      for (const next of NEIGHBOURS[cell]!) reach(next, distance);
    }
  }
  return null;
}

/** Estimates how many blocks it takes to own this cell. */
function blocksFor(floors: Floors, seat: Seat, cell: number): number {
  const height = seenBy(floors, seat, cell);
  if (height > 0) return 0;
  if (height === -TOP_HEIGHT) return UNREACHED;
  return height >= -1 || supportHeight(floors, seat, cell) >= -height ? 1 : -height;
}
