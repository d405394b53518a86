import { outgoingRoads, RAIL_EPSILON, type RailLevel } from "./network";
import type { RailTrain } from "./state";

/**
 * Checks whether saved trains can be where they are: how far they can have come by now, and past
 * which badges.
 */

/** Shortest distance to each reachable node, optionally without the road `avoided`. */
export function shortestDistances(
  { nodes, edges }: RailLevel,
  from: string,
  avoided?: string,
): Map<string, number> {
  const found = new Map([[from, 0]]);
  for (let round = 0; round < nodes.length; round++) {
    for (const edge of edges) {
      const start = found.get(edge.from);
      if (start === undefined || edge.id === avoided) continue;
      found.set(edge.to, Math.min(found.get(edge.to) ?? Infinity, start + edge.length));
    }
  }
  return found;
}

export interface ScheduleBound {
  /** Latest times of departure and arrival. Infinite if the train can run in circles. */
  release: number;
  finish: number;
}

/** Trains only wait for earlier ones. */
export function scheduleBounds(level: RailLevel): ScheduleBound[] {
  const onWay = new Set<string>();
  const longest = (node: string): number => {
    if (onWay.has(node)) return Infinity;
    onWay.add(node);
    const ways = outgoingRoads(level, node).map(({ to, length }) => length + longest(to));
    onWay.delete(node);
    return Math.max(0, ...ways);
  };
  let latest = 0;
  return level.departures.map(({ at, depot, speed }) => {
    const release = Math.max(at, latest);
    const finish = release + longest(depot) / speed;
    latest = Math.max(latest, finish);
    return { release, finish };
  });
}

interface Passed {
  /** Badges collected so far. */
  markers: readonly string[];
  /**
   * A crash stops the simulation, so a train can be exactly at a badge or line that was not handled
   * any more.
   */
  hasCrashed: boolean;
}

const ROUNDING = 1e-6;

/** Whether a train that never waited can be at this place after exactly this distance. */
export function exactTravelPossible(
  level: RailLevel,
  depot: string,
  { edge, distance }: RailTrain,
  travelled: number,
  passed: Passed,
): boolean {
  const slack = ROUNDING + 2 ** -52 * Math.max(1, travelled) * 64;
  const road = level.edges.find(({ id }) => id === edge)!;
  const open = level.markers.filter(({ id }) => !passed.markers.includes(id));
  const isMissed = open.some((marker) => {
    const reach = passed.hasCrashed ? distance - ROUNDING : distance + RAIL_EPSILON;
    return marker.edge === edge && marker.distance <= reach;
  });
  if (isMissed) return false;
  const isClosed = new Set(open.map((marker) => marker.edge));
  const wanted = travelled - distance;

  /** `loop` is the length of a circle that the train completed once and may repeat. */
  const walk = (node: string, gone: number, seen: Map<string, number[]>, loop: number): boolean => {
    const left = wanted - gone;
    if (node === road.from) {
      if (Math.abs(left) <= slack) return true;
      const rounds = loop > 0 ? Math.round(left / loop) : 0;
      if (rounds > 0 && Math.abs(left - rounds * loop) <= slack) return true;
    }
    if (left < -slack) return false;
    const before = seen.get(node) ?? [];
    if (before.length >= 2) return false;
    let round = loop;
    if (before.length === 1) {
      const length = gone - before[0]!;
      if (length <= RAIL_EPSILON || (loop > 0 && Math.abs(loop - length) > slack)) return false;
      round = length;
    }
    const visited = new Map(seen).set(node, [...before, gone]);
    return outgoingRoads(level, node).some(
      ({ id, to, length }) => !isClosed.has(id) && walk(to, gone + length, visited, round),
    );
  };
  return walk(depot, 0, new Map(), 0);
}

/** Whether the trains together can have collected exactly these badges. */
export function markerSetPossible(
  level: RailLevel,
  trains: readonly RailTrain[],
  time: number,
  passed: Passed,
): boolean {
  const bits = (ids: readonly string[]) =>
    level.markers.reduce((sum, { id }, bit) => sum | (ids.includes(id) ? 1 << bit : 0), 0);
  const wanted = bits(passed.markers);
  const bitsOn = (edge: string, up: number) =>
    bits(
      level.markers
        .filter((each) => each.edge === edge && each.distance <= up)
        .map((each) => each.id),
    );
  let unions = new Set([0]);
  for (const train of trains) {
    const { at, depot, speed, destination } = level.departures.find(({ id }) => id === train.id)!;
    if (train.status === "queued") continue;
    const travelled = (time - at) * speed + ROUNDING;
    const ways = badgeWays(level, depot, travelled, wanted, bitsOn);
    const sets = new Set<number>();
    for (const [key, gone] of ways) {
      const [node, set] = key.split("/") as [string, string];
      if (train.status === "delivered") {
        const station = level.nodes.find(({ id }) => id === node)!;
        if (station.destination === destination) sets.add(Number(set));
        continue;
      }
      const road = level.edges.find(({ id }) => id === train.edge)!;
      if (road.from !== node || gone + train.distance > travelled) continue;
      sets.add(Number(set) | bitsOn(road.id, train.distance + RAIL_EPSILON));
      if (passed.hasCrashed) sets.add(Number(set) | bitsOn(road.id, train.distance - ROUNDING));
    }
    const next = [...unions].flatMap((union) => [...sets].map((set) => union | set));
    unions = new Set(next.filter((union) => (union & ~wanted) === 0));
  }
  return unions.has(wanted);
}

/** Shortest distance to each node, for each set of badges collected on the way. */
function badgeWays(
  level: RailLevel,
  depot: string,
  most: number,
  wanted: number,
  bitsOn: (edge: string, up: number) => number,
): Map<string, number> {
  const ways = new Map([[`${depot}/0`, 0]]);
  const waiting: [node: string, set: number][] = [[depot, 0]];
  for (let next = waiting.pop(); next; next = waiting.pop()) {
    const [node, set] = next;
    const gone = ways.get(`${node}/${set}`)!;
    for (const { id, to, length } of outgoingRoads(level, node)) {
      const more = set | bitsOn(id, Infinity);
      const key = `${to}/${more}`;
      const isNearer = gone + length < (ways.get(key) ?? Infinity) - RAIL_EPSILON;
      if ((more & ~wanted) !== 0 || gone + length > most || !isNearer) continue;
      ways.set(key, gone + length);
      waiting.push([to, more]);
    }
  }
  return ways;
}
