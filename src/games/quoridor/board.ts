import { oneOf } from "@/core/checks";
import { spotFields } from "@/runtime/grid/spots";
/** A 9 × 9 board. Cells are numbered row by row. */
export const SIZE = 9;
export const CELLS = SIZE * SIZE;
/** Walls are centred on the 64 points where four cells meet. */
export const ANCHORS = SIZE - 1;

export type Seat = 0 | 1;
export type Orientation = "h" | "v";

/**
 * `row` and `col` are the wall's centre point: a horizontal wall (`h`) runs below the cell at
 * `row`, `col` and the next one; a vertical wall (`v`) runs to the right of that cell and the one
 * below it.
 */
export type WallSlot = { row: number; col: number; orientation: Orientation };

/** The checks of a wall's fields, to be spread into `fields()`. */
export const wallFields = { ...spotFields(ANCHORS, ANCHORS), orientation: oneOf("h", "v") };

/** The cells reachable from each cell in one step, in the order up, right, down, left. */
export type Graph = readonly (readonly number[])[];

export const rowOf = (cell: number) => Math.floor(cell / SIZE);
export const colOf = (cell: number) => cell % SIZE;
export const cellOf = (row: number, col: number) => row * SIZE + col;

/** Seat 0 moves up, seat 1 moves down. */
export function goalRow(seat: number): number {
  return seat === 0 ? 0 : SIZE - 1;
}

export function wallKey({ row, col, orientation }: WallSlot): string {
  return `${row}:${col}:${orientation}`;
}

const OPEN_GRAPH: Graph = Array.from({ length: CELLS }, (_, cell) => {
  const [row, col] = [rowOf(cell), colOf(cell)];
  return [
    ...(row > 0 ? [cell - SIZE] : []),
    ...(col < SIZE - 1 ? [cell + 1] : []),
    ...(row < SIZE - 1 ? [cell + SIZE] : []),
    ...(col > 0 ? [cell - 1] : []),
  ];
});

/** Returns the two pairs of cells that the wall separates. */
function wallEdges({ row, col, orientation }: WallSlot): [number, number][] {
  const cell = cellOf(row, col);
  return orientation === "h"
    ? [
        [cell, cell + SIZE],
        [cell + 1, cell + 1 + SIZE],
      ]
    : [
        [cell, cell + 1],
        [cell + SIZE, cell + SIZE + 1],
      ];
}

export function withWall(graph: Graph, wall: WallSlot): Graph {
  const walled = [...graph];
  for (const [a, b] of wallEdges(wall)) {
    walled[a] = walled[a]!.filter((cell) => cell !== b);
    walled[b] = walled[b]!.filter((cell) => cell !== a);
  }
  return walled;
}

export function buildGraph(walls: readonly WallSlot[]): Graph {
  return walls.reduce(withWall, OPEN_GRAPH);
}

const cameFrom = new Int16Array(CELLS);
const queue = new Int16Array(CELLS);

/**
 * Returns a shortest path including both ends, or null if walls block all of them. Ignores pawns.
 */
export function shortestPath(graph: Graph, start: number, targetRow: number): number[] | null {
  cameFrom.fill(-1);
  cameFrom[start] = start;
  queue[0] = start;
  for (let head = 0, tail = 1; head < tail; head++) {
    const cell = queue[head]!;
    if (rowOf(cell) === targetRow) return pathBack(cell, start);
    const neighbours = graph[cell]!;
    for (let n = 0; n < neighbours.length; n++) {
      const next = neighbours[n]!;
      if (cameFrom[next] !== -1) continue;
      cameFrom[next] = cell;
      queue[tail++] = next;
    }
  }
  return null;
}

function pathBack(end: number, start: number): number[] {
  const path = [end];
  for (let cell = end; cell !== start; cell = cameFrom[cell]!) path.push(cameFrom[cell]!);
  return path.reverse();
}

/** Legal pawn moves: to an adjacent cell, or over the rival's pawn. */
export function pawnTargets(graph: Graph, pawns: readonly number[], seat: number): number[] {
  const [own, rival] = [pawns[seat]!, pawns[1 - seat]!];
  const targets = graph[own]!.flatMap((cell) => {
    if (cell !== rival) return [cell];
    const ahead = rival + (rival - own);
    if (graph[rival]!.includes(ahead)) return [ahead];
    // A wall or the edge blocks the jump: the pawn may move to either side of the rival.
    return graph[rival]!.filter(
      (side) => side !== own && Math.abs(side - rival) !== Math.abs(rival - own),
    );
  });
  return [...new Set(targets)];
}

/** Number of moves to the goal row. Only the first move can jump over the rival. */
export function stepsToGoal(graph: Graph, pawns: readonly number[], seat: number): number {
  const goal = goalRow(seat);
  if (rowOf(pawns[seat]!) === goal) return 0;
  let least = CELLS;
  for (const target of pawnTargets(graph, pawns, seat)) {
    const path = shortestPath(graph, target, goal);
    if (path && path.length < least) least = path.length;
  }
  return least;
}

/** Walls may touch each other, but not overlap or cross. */
export function wallConflicts(walls: readonly WallSlot[], wall: WallSlot): boolean {
  return walls.some(({ row, col, orientation }) => {
    if (row === wall.row && col === wall.col) return true;
    if (orientation !== wall.orientation) return false;
    return orientation === "h"
      ? row === wall.row && Math.abs(col - wall.col) === 1
      : col === wall.col && Math.abs(row - wall.row) === 1;
  });
}

export function keepsRoutes(graph: Graph, pawns: readonly number[]): boolean {
  return pawns.every((cell, seat) => shortestPath(graph, cell, goalRow(seat)) !== null);
}

const SLOTS: readonly WallSlot[] = Array.from({ length: ANCHORS * ANCHORS }, (_, anchor) =>
  (["h", "v"] as const).map((orientation) => ({
    row: Math.floor(anchor / ANCHORS),
    col: anchor % ANCHORS,
    orientation,
  })),
).flat();

const edgeKey = (a: number, b: number) => Math.min(a, b) * CELLS + Math.max(a, b);

/**
 * Returns all legal walls. Only a wall that cuts one of the shortest paths needs a new path search.
 */
export function listLegalWalls(
  graph: Graph,
  walls: readonly WallSlot[],
  pawns: readonly number[],
): WallSlot[] {
  const routes = pawns.map((cell, seat) => {
    const path = shortestPath(graph, cell, goalRow(seat)) ?? [];
    return new Set(path.slice(1).map((next, index) => edgeKey(path[index]!, next)));
  });
  return SLOTS.filter((wall) => {
    if (wallConflicts(walls, wall)) return false;
    const edges = wallEdges(wall).map(([a, b]) => edgeKey(a, b));
    const cuts = routes.some((route) => edges.some((edge) => route.has(edge)));
    return !cuts || keepsRoutes(withWall(graph, wall), pawns);
  });
}
