/*
 * Simulates a kite that climbs at constant speed while steering, wind and drag move it sideways. A
 * flight begins with `freshFlight` and is then changed in place by repeated calls of
 * `stepKiteFlight`, which share one scratch object. Each step is treated as a straight path, so
 * that thin obstacles and gate lines are not skipped between two frames. The earliest event on
 * that path decides where the step ends, and markers are collected only along the part really
 * flown.
 */
import { type KiteLevel, type KiteObstacle, WORLD_WIDTH, windForce } from "./levels";

export type KiteCrash = "obstacle" | "boundary" | "gate";

export interface KiteFlight {
  /** Centre of the kite. */
  x: number;
  y: number;
  vx: number;
  /** Seconds. */
  elapsed: number;
  /** Number of gates passed. */
  gates: number;
  /** Marker ids, ascending. */
  collected: number[];
  /**
   * Once set, further steps return "crashed" and leave the flight as it is.
   */
  crash: KiteCrash | null;
}

export const CLIMB = 72;
export const STEER_FORCE = 560;
export const KITE_DRAG = 3.8;
/**
 * Full steering alone settles at 560 / 3.8, about 147. With the strongest wind of 90 behind it,
 * that becomes about 171, so the cap just takes effect.
 */
export const TOP_SPEED = 170;
export const HALF_KITE = 13;
export const MARKER_REACH = 29;
/**
 * Limits for the centre of the kite, 13 and 467, at which its side touches the border of the
 * world.
 */
export const EDGES = [HALF_KITE, WORLD_WIDTH - HALF_KITE] as const;

export function freshFlight(): KiteFlight {
  return { x: WORLD_WIDTH / 2, y: 0, vx: 0, elapsed: 0, gates: 0, collected: [], crash: null };
}

interface Point {
  x: number;
  y: number;
}

/** Reused by every step, so that the frame loop allocates nothing. */
export interface StepScratch {
  /**
   * Both points are overwritten by each step that moves the kite, so callers need not reset them.
   */
  before: Point;
  after: Point;
}

export const newScratch = (): StepScratch => ({ before: { x: 0, y: 0 }, after: { x: 0, y: 0 } });

const clamp = (value: number, low: number, high: number) => Math.min(Math.max(value, low), high);

/**
 * Moves the kite by one time step, or up to the first collision, gate or finish line on the way.
 */
export function stepKiteFlight(
  flight: KiteFlight,
  level: KiteLevel,
  steering: number,
  seconds: number,
  { before, after }: StepScratch,
): "flying" | "crashed" | "finished" {
  if (flight.crash) return "crashed";
  const { gates, finish } = level;
  // A kite at or beyond the finish no longer moves. Further calls repeat "finished" if all gates
  // are counted, otherwise the flight ends as a gate crash.
  if (flight.y >= finish) {
    if (flight.gates >= gates.length) return "finished";
    flight.crash = "gate";
    flight.vx = 0;
    return "crashed";
  }

  before.x = flight.x;
  before.y = flight.y;
  const push = clamp(steering, -1, 1) * STEER_FORCE;
  const wind = windForce(level, flight.x, flight.y, flight.elapsed);
  // Drag acts on the speed from before this step. From rest, full steering without wind for 0.1 s
  // gives 56, and a second such step gives 56 + (560 - 212.8) * 0.1 = 90.72.
  const speed = flight.vx + (push + wind - KITE_DRAG * flight.vx) * seconds;
  flight.vx = clamp(speed, -TOP_SPEED, TOP_SPEED);
  after.x = before.x + flight.vx * seconds;
  after.y = before.y + CLIMB * seconds;

  // Fraction of the step up to the first event. At equal fractions, the later check wins.
  let share = 1;
  let crash: KiteCrash | null = null;
  for (const obstacle of level.obstacles) {
    const hit = sweepHitsBox(before, after, obstacle, HALF_KITE);
    if (hit !== null && hit <= share) [share, crash] = [hit, "obstacle"];
  }
  if (after.x <= EDGES[0] || after.x >= EDGES[1]) {
    const edge = after.x <= EDGES[0] ? EDGES[0] : EDGES[1];
    // The kite may rest exactly on the edge with no sideways movement; 0 avoids dividing by zero.
    // Moving from 20 to 10 meets the edge at 13 after 0.7 of the step.
    const hit = after.x === before.x ? 0 : (edge - before.x) / (after.x - before.x);
    if (hit <= share) [share, crash] = [Math.max(0, hit), "boundary"];
  }
  const gate = gates[flight.gates];
  // Strict below and inclusive above, so a step that ends exactly on the gate line counts it and
  // the next step does not count it again.
  if (gate && before.y < gate.y && after.y >= gate.y) {
    const crossing = (gate.y - before.y) / (after.y - before.y);
    if (crossing <= share) {
      const x = before.x + (after.x - before.x) * crossing;
      // The whole kite must fit, not just its centre: a gate 156 wide allows 78 - 13 = 65 to
      // either side. A clean pass raises the count but does not shorten the step.
      if (Math.abs(x - gate.x) + HALF_KITE > gate.width / 2) [share, crash] = [crossing, "gate"];
      else flight.gates += 1;
    }
  }
  const arrival = (finish - before.y) / (after.y - before.y);
  // Uses the gate count after this step's gate was added, so the last gate and the finish may fall
  // into the same step.
  const arrives = arrival >= 0 && arrival <= share && flight.gates >= gates.length;
  // On a tie between crash and finish, the crash wins.
  const isFinished = arrives && (crash === null || arrival < share);
  if (isFinished) [share, crash] = [arrival, null];

  flight.x = clamp(before.x + (after.x - before.x) * share, EDGES[0], EDGES[1]);
  flight.y = before.y + (after.y - before.y) * share;
  flight.elapsed += seconds * share;
  // Moves the end of the path back to where the kite really stopped, so that `collect` cannot pick
  // up markers beyond a crash or the finish.
  after.x = flight.x;
  after.y = flight.y;
  collect(flight, level, before, after);
  flight.crash = crash;
  if (crash || isFinished) flight.vx = 0;
  if (crash) return "crashed";
  return isFinished ? "finished" : "flying";
}

function collect(flight: KiteFlight, { markers }: KiteLevel, from: Point, to: Point): void {
  const { collected } = flight;
  let isMore = false;
  for (const marker of markers) {
    if (collected.includes(marker.id) || !sweepTouchesCircle(from, to, marker, MARKER_REACH)) {
      continue;
    }
    collected.push(marker.id);
    isMore = true;
  }
  // Markers may be touched in another order than their ids, so the ascending order is restored,
  // but only after an addition.
  if (isMore) collected.sort((one, other) => one - other);
}

/**
 * Returns the fraction of the path at which it enters the box, enlarged by `margin`; null if it
 * misses.
 */
export function sweepHitsBox(
  from: Point,
  to: Point,
  { x, y, width, height }: Pick<KiteObstacle, "x" | "y" | "width" | "height">,
  margin: number,
): number | null {
  // The path is inside the box from the latest entry to the earliest exit over both axes. If a
  // climb from y 0 to 10 meets a box whose enlarged lower side is at 7, and x is within it
  // throughout, the result is 0.7. A start inside the box gives 0.
  let enter = 0;
  let leave = 1;
  for (let axis = 0; axis < 2; axis++) {
    const start = axis === 0 ? from.x : from.y;
    const way = (axis === 0 ? to.x : to.y) - start;
    const low = (axis === 0 ? x : y) - margin;
    const high = (axis === 0 ? x + width : y + height) + margin;
    // With almost no movement along this axis the divisions below would blow up. The path then
    // misses if it starts outside the box's range, and otherwise this axis sets no limit.
    if (Math.abs(way) < 1e-10) {
      if (start < low || start > high) return null;
      continue;
    }
    const one = (low - start) / way;
    const other = (high - start) / way;
    enter = Math.max(enter, Math.min(one, other));
    leave = Math.min(leave, Math.max(one, other));
    if (enter > leave) return null;
  }
  return enter;
}

function sweepTouchesCircle(from: Point, to: Point, centre: Point, radius: number): boolean {
  const wayX = to.x - from.x;
  const wayY = to.y - from.y;
  const length = wayX * wayX + wayY * wayY;
  const along = (centre.x - from.x) * wayX + (centre.y - from.y) * wayY;
  // Position of the path's closest point to the centre, kept between its two ends. A path without
  // length is tested as a single point.
  const share = length > 0 ? clamp(along / length, 0, 1) : 0;
  const x = from.x + share * wayX - centre.x;
  const y = from.y + share * wayY - centre.y;
  return x * x + y * y <= radius * radius;
}
