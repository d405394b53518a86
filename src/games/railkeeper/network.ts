/**
 * One-way tracks between depots and stations, on a map of 400 × 490 units. Trains start at the
 * depots at the top.
 */

export type NodeKind = "depot" | "switch" | "merge" | "ordinary" | "station" | "buffer";
export type Destination = "sun" | "leaf" | "diamond";
export type Point = readonly [x: number, y: number];

/** The written form of a level. A switch leads to its two roads in the order listed here. */
export interface AuthoredRailLevel {
  nodes: readonly (readonly [
    id: string,
    kind: NodeKind,
    x: number,
    y: number,
    destination?: Destination,
  ])[];
  roads: readonly (readonly [from: string, to: string, ...bends: Point[]])[];
  queue: readonly (readonly [time: number, depot: string, cargo: Destination])[];
  /** Ids of the roads with a badge. */
  markers: readonly string[];
}

export interface RailNode {
  id: string;
  kind: NodeKind;
  at: Point;
  destination?: Destination;
}

export interface RailEdge {
  id: string;
  from: string;
  to: string;
  points: Point[];
  /** Distance along the road to each of its points. */
  lengths: number[];
  length: number;
}

export interface Departure {
  id: string;
  at: number;
  depot: string;
  destination: Destination;
  speed: number;
  radius: number;
}

export interface RailMarker {
  id: string;
  edge: string;
  distance: number;
}

export interface RailLevel {
  /** 0 is the tutorial. */
  id: number;
  version: 1;
  chapter: 1 | 2 | 3;
  nodes: RailNode[];
  edges: RailEdge[];
  departures: Departure[];
  markers: RailMarker[];
}

export const MAP = { width: 400, height: 490 };
export const RAIL_EPSILON = 1e-8;
const TRAIN_RADIUS = 8;
const BADGE_PLACE = 0.55;
const MAX_CUT = 24;
const CURVE_STEPS = 8;

/** Each speed applies up to this level. */
const SPEEDS: readonly (readonly [lastLevel: number, speed: number])[] = [
  [0, 28],
  [4, 30],
  [8, 33],
  [16, 36],
];
const TOP_SPEED = 39;

export function trainSpeed(level: number): number {
  return SPEEDS.find(([last]) => level <= last)?.[1] ?? TOP_SPEED;
}

export function buildRailLevel(
  { nodes, roads, queue, markers }: AuthoredRailLevel,
  id: number,
): RailLevel {
  const places = nodes.map(
    ([node, kind, x, y, destination]): RailNode => ({
      id: node,
      kind,
      at: [x, y],
      ...(destination && { destination }),
    }),
  );
  const placeOf = (node: string): Point => {
    const found = places.find((place) => place.id === node);
    if (!found) throw new Error("Unknown authored node");
    return found.at;
  };
  const edges = roads.map(([from, to, ...bends], index) => {
    const twins = roads.slice(0, index).filter((road) => road[0] === from && road[1] === to).length;
    const points = roundBends([placeOf(from), ...bends, placeOf(to)]);
    return makeRailEdge(`${from}>${to}${twins ? `:${twins}` : ""}`, from, to, points);
  });
  return {
    id,
    version: 1,
    chapter: id <= 8 ? 1 : id <= 16 ? 2 : 3,
    nodes: places,
    edges,
    departures: queue.map(([at, depot, destination], index) => ({
      id: `train-${index + 1}`,
      at,
      depot,
      destination,
      speed: trainSpeed(id),
      radius: TRAIN_RADIUS,
    })),
    markers: markers.map((road, index) => {
      const edge = edges.find((each) => each.id === road);
      if (!edge) throw new Error("Unknown marker edge");
      return { id: `marker-${index + 1}`, edge: road, distance: BADGE_PLACE * edge.length };
    }),
  };
}

/** Replaces corners by curves. */
function roundBends(points: readonly Point[]): Point[] {
  return points.flatMap((bend, index): Point[] => {
    const before = points[index - 1];
    const after = points[index + 1];
    if (!before || !after) return [bend];
    const [back, ahead] = [distance(before, bend), distance(after, bend)];
    const cut = Math.min(MAX_CUT, back / 4, ahead / 4);
    const from = between(bend, before, cut / back);
    const to = between(bend, after, cut / ahead);
    const curve = Array.from({ length: CURVE_STEPS }, (_, step): Point => {
      const share = (step + 1) / CURVE_STEPS;
      return between(between(from, bend, share), between(bend, to, share), share);
    });
    return [from, ...curve];
  });
}

const distance = ([fromX, fromY]: Point, [toX, toY]: Point) => Math.hypot(toX - fromX, toY - fromY);

const between = ([fromX, fromY]: Point, [toX, toY]: Point, share: number): Point => [
  fromX + (toX - fromX) * share,
  fromY + (toY - fromY) * share,
];

export function makeRailEdge(id: string, from: string, to: string, points: Point[]): RailEdge {
  const lengths = points.map(() => 0);
  for (let at = 1; at < points.length; at++) {
    lengths[at] = lengths[at - 1]! + distance(points[at - 1]!, points[at]!);
  }
  return { id, from, to, points, lengths, length: lengths.at(-1) ?? 0 };
}

export function outgoingRoads({ edges }: RailLevel, node: string): RailEdge[] {
  return edges.filter(({ from }) => from === node);
}

/** Position and velocity on a road. */
export interface RailPosition {
  x: number;
  y: number;
  vx: number;
  vy: number;
  /** Distance along the road to the end of the current straight piece. */
  next: number;
  angle: number;
}

export const newPosition = (): RailPosition => ({ x: 0, y: 0, vx: 0, vy: 0, next: 0, angle: 0 });

/** Writes into `out` to avoid allocations in every frame. */
export function pointAlong(
  { points, lengths }: RailEdge,
  along: number,
  speed = 0,
  out: RailPosition = newPosition(),
): RailPosition {
  const last = Math.max(0, points.length - 2);
  let leg = 0;
  while (leg < last && lengths[leg + 1]! <= along + RAIL_EPSILON) leg += 1;
  const from = points[leg]!;
  const to = points[leg + 1] ?? from;
  const start = lengths[leg]!;
  const end = lengths[leg + 1] ?? start;
  const length = end - start;
  const share = length > 0 ? Math.min(Math.max((along - start) / length, 0), 1) : 0;
  const wayX = to[0] - from[0];
  const wayY = to[1] - from[1];
  const x = length > 0 ? wayX / length : 0;
  const y = length > 0 ? wayY / length : 0;
  out.x = from[0] + wayX * share;
  out.y = from[1] + wayY * share;
  out.vx = x * speed;
  out.vy = y * speed;
  out.next = end;
  out.angle = Math.atan2(y, x);
  return out;
}
