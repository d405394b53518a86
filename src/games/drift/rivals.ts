import { clamp } from "@/core/numbers";
import { type DriftCar, isRunning, newCar } from "./car";
import { FINISH_DISTANCE, hashUnit, sampleRoad } from "./road";

/** A car driven by the device, under the same rules as the player's. */
export interface DriftRival extends DriftCar {
  vehicle: number;
  /** Seconds until the next decision. */
  reaction: number;
  decisions: number;
  lane: number;
  held: boolean;
  pace: number;
}

/**
 * The first drives carefully, the second drifts more. A rival looks at the road `look` ahead, and
 * may drift where its curvature is above `bend`; with more `caution` it does so less often.
 */
export const RIVALS = [
  { vehicle: 0, reaction: 0.36, side: -1, spread: 5, look: 80, bend: 0.0011, caution: 0.18 },
  { vehicle: 2, reaction: 0.28, side: 1, spread: 9, look: 55, bend: 0.00065, caution: 0.1 },
] as const;
export const REACTION_SPREAD = 0.18;
export const WIDEST_LANE = 48;
const DUE = 1e-9;

export function newRival(index: number): DriftRival {
  const { vehicle, reaction, side } = RIVALS[index]!;
  const choices = { reaction, decisions: 0, lane: 36 * side, held: false, pace: 1 };
  return { ...newCar(42 * side), vehicle, ...choices };
}

/**
 * Counts down the reaction time and then decides anew. `cars` are all three cars, the player's
 * first.
 */
export function driveRival(
  seed: number,
  cars: readonly DriftCar[],
  rival: DriftRival,
  index: number,
  seconds: number,
): void {
  rival.reaction = Math.max(0, rival.reaction - seconds);
  if (rival.reaction > DUE) return;
  decideRival(seed, cars, rival, index);
  const chance = hashUnit(seed, rival.decisions + 191 * index + 900);
  rival.reaction = RIVALS[index]!.reaction + chance * REACTION_SPREAD;
}

export function decideRival(
  seed: number,
  cars: readonly DriftCar[],
  rival: DriftRival,
  index: number,
): void {
  const { side, spread, look, bend, caution } = RIVALS[index]!;
  rival.decisions += 1;
  const chance = hashUnit(seed, rival.decisions + 991 * index);
  const others = cars.filter((car) => car !== rival && isRunning(car));
  const isBlocked = others.some(({ distance, x }) => {
    const gap = distance - rival.distance;
    return gap > 0 && gap < 125 && Math.abs(x - rival.x) < 36;
  });
  const own = 32 * side + (2 * chance - 1) * spread;
  const lane = isBlocked ? freeLane(seed, others, rival) : own;
  rival.lane = clamp(lane, -WIDEST_LANE, WIDEST_LANE);
  const curve = Math.abs(sampleRoad(seed, rival.distance + look).curvature);
  const isOnRoad = Math.abs(rival.x - sampleRoad(seed, rival.distance).center) < 66;
  rival.held = curve > bend && chance > caution && isOnRoad;
  // Sometimes it slows down in a bend.
  rival.pace = curve > 0.0007 && chance < 0.24 ? 0.9 : 1;
}

function freeLane(seed: number, others: readonly DriftCar[], rival: DriftRival): number {
  const { center } = sampleRoad(seed, rival.distance + 90);
  let [best, most] = [0, -Infinity];
  for (const lane of [-44, 0, 44]) {
    const rooms = others.map(
      ({ x, distance }) =>
        Math.abs(center + lane - x) + Math.min(90, Math.abs(distance - rival.distance)),
    );
    const room = Math.min(...rooms);
    if (room > most) [best, most] = [lane, room];
  }
  return best;
}

/** Recorded positions: `x` and `distance` alternate, one pair per quarter of a second. */
export type Trail = number[];

/** The fastest run on a route, shown as a car without collisions. */
export interface DriftGhost {
  time: number;
  trail: Trail;
}

const TRAIL_STEP = 0.25;
export const TRAIL_MAX = 480;

export function trailSamplesDue(elapsed: number): number {
  return Math.min(TRAIL_MAX, Math.floor(elapsed / TRAIL_STEP + 1e-9));
}

/** Null after the end of a recording that was cut off at its maximum length. */
export function sampleGhost(
  { time, trail }: DriftGhost,
  at: number,
): { x: number; distance: number; finished: boolean } | null {
  const count = trail.length / 2;
  const placeAt = (sample: number) => ({
    x: sample < 0 ? 0 : (trail[2 * sample] ?? 0),
    distance: sample < 0 ? 0 : (trail[2 * sample + 1] ?? 0),
  });
  const last = placeAt(count - 1);
  if (at >= time) return { x: last.x, distance: FINISH_DISTANCE, finished: true };
  const sample = Math.floor(at / TRAIL_STEP);
  if (sample < count) {
    const [from, to] = [placeAt(sample - 1), placeAt(sample)];
    const share = at / TRAIL_STEP - sample;
    const x = from.x + (to.x - from.x) * share;
    return { x, distance: from.distance + (to.distance - from.distance) * share, finished: false };
  }
  if (count >= TRAIL_MAX && time > TRAIL_MAX * TRAIL_STEP) return null;
  const since = at - count * TRAIL_STEP;
  const share = Math.min(1, since / Math.max(1e-6, time - count * TRAIL_STEP));
  const distance = last.distance + (FINISH_DISTANCE - last.distance) * share;
  return { x: last.x, distance, finished: false };
}
