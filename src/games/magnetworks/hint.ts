import { DIRECTIONS } from "@/runtime/grid/directions";
import { applyWorkshopMove, isRoomSolved, type WorkshopMove, type WorkshopPuzzle } from "./puzzle";
import { isOpenCell, neighbourCell, type WorkshopRoom } from "./room";
import type { WorkshopState } from "./session";

/**
 * `route`: the first crate to move, the dock where it ends, and the next move. `stuck`: the room
 * can't be solved from here. `unknown`: the search reached its limit.
 */
export type WorkshopHint =
  | { kind: "route"; crate: number; dock: number; action: WorkshopMove; moves: number }
  | { kind: "stuck" | "unknown" };

/** A hint is valid as long as this key stays the same. */
export function hintPositionKey({ phase, level, puzzle, armed }: WorkshopState): string {
  return [phase, level, puzzle.robot, puzzle.crates, armed ? "armed" : "free"].join(":");
}

export function workshopHint(
  room: WorkshopRoom,
  puzzle: WorkshopPuzzle,
  limit = MAX_POSITIONS,
): WorkshopHint {
  const route = planWorkshopRoute(room, puzzle, limit);
  if (typeof route === "string") return { kind: route };
  let at = puzzle;
  let crate: number | null = null;
  let dock: number | null = null;
  for (const action of route) {
    const next = applyWorkshopMove(room, at, action);
    const left = at.crates.find((cell) => !next.crates.includes(cell));
    const entered = next.crates.find((cell) => !at.crates.includes(cell));
    if (left !== undefined && entered !== undefined && (crate === null || left === dock)) {
      crate ??= left;
      dock = entered;
    }
    at = next;
  }
  const [action] = route;
  if (crate === null || dock === null || !action) return { kind: "unknown" };
  return { kind: "route", crate, dock, action, moves: route.length };
}

const MAX_POSITIONS = 60_000;
/**
 * Weight of the estimated distance to the docks. A high weight finds a route quickly, but not
 * always the shortest.
 */
const GREED = 4;
/** Crates are stored as bits of a 32-bit integer. */
const MAX_CELLS = 31;

const ACTIONS: readonly WorkshopMove[] = DIRECTIONS.flatMap((direction) => [
  { direction, pull: false },
  { direction, pull: true },
]);

/**
 * Finds moves that bring all crates to docks; parts are ignored. The player waits for the result,
 * so positions are stored as plain numbers and queued by priority.
 */
export function planWorkshopRoute(
  room: WorkshopRoom,
  puzzle: WorkshopPuzzle,
  limit = MAX_POSITIONS,
): WorkshopMove[] | "stuck" | "unknown" {
  if (isRoomSolved(room, puzzle)) return [];
  const { cells, next, distances } = mapOf(room);
  const bitsOf = (list: readonly number[]) =>
    list.reduce((bits, cell) => bits | (1 << cells.indexOf(cell)), 0);
  const docks = bitsOf(room.docks);

  const robots = [cells.indexOf(puzzle.robot)];
  const crates = [bitsOf(puzzle.crates)];
  const parents = [-1];
  const actions = [-1];
  const depths = [0];
  const sums = [puzzle.crates.reduce((sum, cell) => sum + distances[cells.indexOf(cell)]!, 0)];
  const keyOf = (robot: number, bits: number) => robot * 2 ** MAX_CELLS + bits;
  const known = new Set([keyOf(robots[0]!, crates[0]!)]);
  const waiting: number[][] = [];
  const taken: number[] = [];
  let best = GREED * sums[0]!;
  waiting[best] = [0];

  while (best < waiting.length) {
    const list = waiting[best];
    const at = list?.[taken[best] ?? 0];
    if (at === undefined) {
      best += 1;
      continue;
    }
    taken[best] = (taken[best] ?? 0) + 1;
    const robot = robots[at]!;
    const before = crates[at]!;
    for (let action = 0; action < ACTIONS.length; action++) {
      const way = action >> 1;
      const to = next[way]![robot]!;
      if (to < 0) continue;
      let [from, into] = [-1, -1];
      if (action % 2 === 1) {
        from = next[(way + 2) % 4]![robot]!;
        into = robot;
        if (from < 0 || !(before & (1 << from)) || before & (1 << to)) continue;
      } else if (before & (1 << to)) {
        from = to;
        into = next[way]![to]!;
        if (into < 0 || before & (1 << into)) continue;
      }
      const after = from < 0 ? before : (before ^ (1 << from)) | (1 << into);
      const key = keyOf(to, after);
      if (known.has(key)) continue;
      known.add(key);
      const child = robots.length;
      robots.push(to);
      crates.push(after);
      parents.push(at);
      actions.push(action);
      depths.push(depths[at]! + 1);
      sums.push(sums[at]! + (from < 0 ? 0 : distances[into]! - distances[from]!));
      if ((after & docks) === docks) return wayTo(child, parents, actions);
      if (known.size >= limit) return "unknown";
      const priority = depths[child]! + GREED * sums[child]!;
      const list = waiting[priority] ?? [];
      list.push(child);
      waiting[priority] = list;
      if (priority < best) best = priority;
    }
  }
  return "stuck";
}

function wayTo(
  last: number,
  parents: readonly number[],
  actions: readonly number[],
): WorkshopMove[] {
  const way: WorkshopMove[] = [];
  for (let at = last; parents[at]! >= 0; at = parents[at]!) way.push(ACTIONS[actions[at]!]!);
  return way.reverse();
}

/** Numbers the open cells of a room, and lists the neighbours of each by direction. */
function mapOf(room: WorkshopRoom) {
  const all = Array.from({ length: room.width * room.height }, (_, cell) => cell);
  const cells = all.filter((cell) => isOpenCell(room, cell));
  if (cells.length > MAX_CELLS) throw new Error("The workshop has too many cells for a hint");
  const next = DIRECTIONS.map((direction) =>
    cells.map((cell) => {
      const beside = neighbourCell(room, cell, direction);
      return beside === null ? -1 : cells.indexOf(beside);
    }),
  );
  // Steps from each cell to the nearest dock, ignoring crates.
  const distances = cells.map(() => 0);
  let ring = room.docks.map((dock) => cells.indexOf(dock));
  const seen = new Set(ring);
  for (let steps = 1; ring.length > 0; steps++) {
    const further = ring.flatMap((cell) => next.map((to) => to[cell]!));
    ring = [...new Set(further)].filter((cell) => cell >= 0 && !seen.has(cell));
    for (const cell of ring) {
      seen.add(cell);
      distances[cell] = steps;
    }
  }
  return { cells, next, distances };
}
