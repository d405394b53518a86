import { type Check, fields, isNumber, where, whole } from "@/core/checks";
import type { PlayerId } from "@/runtime/rules/state";

const RADIUS = 3;
/** A tower of so many floors is complete: nobody changes it any more. */
export const TOP_HEIGHT = 3;

/** Two axes of the hexagon: q grows to the right, r downwards, and both are 0 in the middle. */
export type Cell = { q: number; r: number };

/** Seat 0 joins the edges where q ends, seat 1 those where r ends. */
export type Seat = 0 | 1;

export type PlacementKind = "expand" | "build" | "capture";

export type Tower = Cell & { owner: PlayerId; height: number };

/** The three steps from a cell and the three back, one for each side of its hexagon. */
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

/** Every cell, by q and then by r. Searches name a cell by its place in this list. */
export const CELLS: readonly Cell[] = AXIS.flatMap((q) => AXIS.map((r) => ({ q, r }))).filter(
  inHexagon,
);

/** The place of a cell in `CELLS`, −1 for whatever is no cell; takes whatever a move may carry. */
export function indexOf(q: unknown, r: unknown): number {
  return CELLS.findIndex((cell) => cell.q === q && cell.r === r);
}

/** Whether a stored move or tower lies on the board. */
export const isOnBoard = ({ q, r }: Cell) => indexOf(q, r) >= 0;

/** The check of a tower; its owner passes this one. */
export function towerOf(isPlayer: Check<PlayerId>) {
  const height = whole(1, TOP_HEIGHT);
  return where(fields({ q: isNumber, r: isNumber, owner: isPlayer, height }), isOnBoard);
}

export const NEIGHBOURS: readonly (readonly number[])[] = CELLS.map(({ q, r }) =>
  TOWER_DIRECTIONS.map((step) => indexOf(q + step.q, r + step.r)).filter((cell) => cell >= 0),
);

/** How far a cell lies from the middle towards a seat's second edge; ±3 at its edges. */
function alongAxis(seat: Seat, { q, r }: Cell): number {
  return seat === 0 ? q : r;
}

/** The seats that join an edge on which the cell lies: two in some corners. */
export function seatsAtEdge(cell: Cell): Seat[] {
  return ([0, 1] as const).filter((seat) => Math.abs(alongAxis(seat, cell)) === RADIUS);
}

const edgesOf = (seat: Seat) => {
  const at = (end: number) => [...CELLS.keys()].filter((i) => alongAxis(seat, CELLS[i]!) === end);
  return { start: at(-RADIUS), goal: new Set(at(RADIUS)) };
};
const EDGES = [edgesOf(0), edgesOf(1)] as const;

/** The floors on each cell of `CELLS`: above zero they are seat 0's, below zero seat 1's. */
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

/** The floors on a cell as a seat sees them: its own above zero, the rival's below. */
function seenBy(floors: Floors, seat: Seat, cell: number): number {
  return seat === 0 ? floors[cell]! : -floors[cell]!;
}

/** The tallest of a seat's towers beside a cell. */
function supportHeight(floors: Floors, seat: Seat, cell: number): number {
  let support = 0;
  for (const next of NEIGHBOURS[cell]!) support = Math.max(support, seenBy(floors, seat, next));
  return support;
}

/** What a seat's block would do on a cell; null where it may not be placed. */
export function moveKind(floors: Floors, seat: Seat, cell: number): PlacementKind | null {
  const height = seenBy(floors, seat, cell);
  if (Math.abs(height) === TOP_HEIGHT) return null;
  if (height > 0) return "build";
  const support = supportHeight(floors, seat, cell);
  if (height === 0) return support > 0 ? "expand" : null;
  return support >= -height ? "capture" : null;
}

/** The cells where a seat may place a block. */
export function targetsOf(floors: Floors, seat: Seat): number[] {
  const targets: number[] = [];
  for (let cell = 0; cell < floors.length; cell++) {
    if (moveKind(floors, seat, cell) !== null) targets.push(cell);
  }
  return targets;
}

/** The floors with one more on a cell, which then belongs to the seat. */
export function placeBlock(floors: Floors, seat: Seat, cell: number): Floors {
  const placed = floors.slice();
  const height = Math.min(Math.abs(floors[cell]!) + 1, TOP_HEIGHT);
  placed[cell] = seat === 0 ? height : -height;
  return placed;
}

/** A shortest chain of a seat's towers from its first edge to its second; null without one. */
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

/** How many cells a seat's largest group of neighbouring towers has. */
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

/** What decides when nobody joins their edges: all floors of a seat and its largest network. */
export function influenceOf(floors: Floors, seat: Seat): number {
  let owned = 0;
  for (let cell = 0; cell < floors.length; cell++) {
    owned += Math.max(0, seenBy(floors, seat, cell));
  }
  return owned + largestNetwork(floors, seat);
}

const UNREACHED = 255;

/**
 * About how many blocks a seat still needs to join its edges; null when complete towers cut it off.
 * 0 and 1 are exact: joined already, and joined by the next block.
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

/** About how many blocks a cell costs before a route can run over it. */
function blocksFor(floors: Floors, seat: Seat, cell: number): number {
  const height = seenBy(floors, seat, cell);
  if (height > 0) return 0;
  if (height === -TOP_HEIGHT) return UNREACHED;
  return height >= -1 || supportHeight(floors, seat, cell) >= -height ? 1 : -height;
}
