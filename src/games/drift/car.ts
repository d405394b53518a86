/*
 * Simulates how cars drive, drift, boost, leave the road, touch and finish, changing each
 * `DriftCar` in place. `stepCar` runs the timers down, checks the car's place on the road, updates
 * the charges, and only then sets speed, heading and position. Drifting and slipstreaming fill
 * separate charges, but both end in `startBoost` and share one cooldown. The shoulder, a contact
 * and a stop clear the charges through `dropCharges`. `resolveContacts` and `crossFinish` work on
 * positions that are already reached.
 */
import { clamp } from "@/core/numbers";
import { FINISH_DISTANCE, sampleRoad } from "./road";

export type BoostKind = "none" | "drift" | "draft";

export interface DriftCar {
  /**
   * In the same coordinates as the road's `center`, so the distance from the middle is `x -
   * center`.
   */
  x: number;
  distance: number;
  /** Where the car points. It moves along `velocityHeading`; the difference is the slip. */
  heading: number;
  velocityHeading: number;
  speed: number;
  offRoadSeconds: number;
  /** Seconds left after a contact. */
  contactCooldown: number;
  finishedAt: number | null;
  retired: boolean;
  driftCharge: number;
  /**
   * Whether the drift was held in the previous step, so that letting go can be noticed.
   */
  driftHeld: boolean;
  /** Charge of the slipstream boost, from 0 to 1. */
  draftCharge: number;
  boostSeconds: number;
  boostCooldown: number;
  /**
   * Goes up by one with each boost that starts.
   */
  boostSeq: number;
  boostKind: BoostKind;
}

/**
 * Measured from the middle to one side: beyond 72 is the shoulder, and beyond 114 the time to
 * retirement runs.
 */
export const LANE = 72;
const OFF_ROAD = 114;
const RETIRE_SECONDS = 0.75;
const START_SPEED = 70;
const SHOULDER_SPEED = 65;
export const TOP_SPEED = 210;
const BOOST_SPEED = 36;
export const DRIFT_BOOST_SECONDS = 1.35;
const DRAFT_BOOST_SECONDS = 1.05;
export const BOOST_COOLDOWN = 3;
export const DRIFT_READY = 0.65;
export const CONTACT_COOLDOWN = 0.55;
const CONTACT_SPEED = 0.82;
/**
 * Less than a quarter turn (about 1.57), so the cosine stays positive and driving never takes a
 * car backwards.
 */
export const STEEPEST = 1.1;

export function newCar(x = 0): DriftCar {
  return {
    x,
    distance: 0,
    heading: 0,
    velocityHeading: 0,
    speed: START_SPEED,
    offRoadSeconds: 0,
    contactCooldown: 0,
    finishedAt: null,
    retired: false,
    driftCharge: 0,
    driftHeld: false,
    draftCharge: 0,
    boostSeconds: 0,
    boostCooldown: 0,
    boostSeq: 0,
    boostKind: "none",
  };
}

/** Input of one driver. The player steers, rivals only choose a lane. */
export interface Driving {
  held: boolean;
  steering?: number;
  lane: number;
  /** Fraction of the speed that the road allows. */
  pace: number;
}

export type SeenCar = Pick<
  DriftCar,
  "x" | "distance" | "velocityHeading" | "finishedAt" | "retired"
>;

/**
 * Reused for every car, so the values hold only until the next `sampleRoad` call that writes here.
 */
const here = { center: 0, curvature: 0 };
const ahead = { center: 0, curvature: 0 };

export const isRunning = ({ retired, finishedAt }: SeenCar) => !retired && finishedAt === null;

/** Moves the car by one time step. `others` are all cars as they were before this step. */
export function stepCar(
  car: DriftCar,
  seed: number,
  { held, steering = 0, lane, pace }: Driving,
  seconds: number,
  others: readonly SeenCar[],
): void {
  // The timers run down first, so a cooldown that ends in this step no longer blocks a boost.
  car.contactCooldown = Math.max(0, car.contactCooldown - seconds);
  car.boostCooldown = Math.max(0, car.boostCooldown - seconds);
  car.boostSeconds = Math.max(0, car.boostSeconds - seconds);
  if (car.boostSeconds === 0) car.boostKind = "none";
  if (!isRunning(car)) {
    stop(car);
    return;
  }

  sampleRoad(seed, car.distance, here);
  const aside = Math.abs(car.x - here.center);
  const isOnShoulder = aside > LANE;
  // Only unbroken time counts: one step back within the limit sets it to 0.
  car.offRoadSeconds = aside > OFF_ROAD ? Math.min(1, car.offRoadSeconds + seconds) : 0;
  if (car.offRoadSeconds >= RETIRE_SECONDS) {
    car.retired = true;
    stop(car);
    return;
  }
  // Comes before the release below, so that a drift let go on the shoulder finds no charge and
  // gives no boost.
  if (isOnShoulder) dropCharges(car);
  if (!held && car.driftHeld) releaseDrift(car);
  car.driftHeld = held;
  chargeDraft(car, isOnShoulder, seconds, others);

  // Rises from 148 towards 172 along the route; at distance 2600 it is about 163.
  const base = 148 + 24 * (1 - Math.exp(-car.distance / 2600));
  const bend = Math.abs(here.curvature);
  // Without a drift a bend costs speed, up to 24%: a curvature of 0.001 leaves 0.895. A drift
  // costs 2% in any bend.
  const grip = held ? 0.98 : 1 - Math.min(0.24, 105 * bend);
  const boost = car.boostSeconds > 0 ? BOOST_SPEED : 0;
  const target = isOnShoulder ? SHOULDER_SPEED : Math.min(TOP_SPEED, base * grip * pace + boost);
  // The exponential makes the approach independent of the step length. In one second the car
  // closes about 83% of the difference on the road and 99% on the shoulder.
  car.speed += (target - car.speed) * (1 - Math.exp(-seconds * (isOnShoulder ? 5 : 1.8)));

  sampleRoad(seed, car.distance + 95, ahead);
  // Aims at a point 95 ahead, moved sideways by the lane and by up to 62 for full steering.
  const aim = Math.atan2(ahead.center + lane + 62 * steering - car.x, 95);
  const turn = clamp(4 * (aim - car.heading), -1, 1);
  const heading = car.heading + turn * (held ? 1.55 : 0.72) * seconds;
  car.heading = clamp(heading, -STEEPEST, STEEPEST);
  // In a drift the movement follows the heading more slowly, and this lag is the slip that charges
  // the boost.
  const follows = 1 - Math.exp(-seconds * (held ? 2.9 : 9));
  car.velocityHeading += (car.heading - car.velocityHeading) * follows;
  car.x += Math.sin(car.velocityHeading) * car.speed * seconds;
  car.distance += Math.cos(car.velocityHeading) * car.speed * seconds;

  const isReady = car.contactCooldown === 0 && car.boostCooldown === 0;
  const drifts = held && !isOnShoulder && isReady && car.speed > 85 && bend > 0.00025;
  // From empty, the charge is ready after about 0.43 seconds of slip; without slip it drains more
  // slowly than it fills.
  const change = drifts && slipOf(car) > 0.035 ? 1.5 : -0.45;
  car.driftCharge = clamp(car.driftCharge + change * seconds, 0, 1);
}

export const slipOf = ({ heading, velocityHeading }: DriftCar) =>
  Math.abs(heading - velocityHeading);

/** Driving in another car's slipstream charges a boost, and pulling out starts it. */
function chargeDraft(
  car: DriftCar,
  isOnShoulder: boolean,
  seconds: number,
  others: readonly SeenCar[],
): void {
  const isFree = !isOnShoulder && car.contactCooldown === 0 && car.boostCooldown === 0;
  let isBehind = false;
  let pullsOut = false;
  for (const other of others) {
    isBehind ||= inSlipstream(car, other);
    const gap = other.distance - car.distance;
    const aside = Math.abs(other.x - car.x);
    // The same gap as in the slipstream, but further to the side: the car has just left it.
    pullsOut ||= isRunning(other) && gap >= 58 && gap <= 180 && aside > 25 && aside <= 65;
  }
  if (isFree && car.speed > 80 && isBehind) {
    // Fills in 1.1 seconds. The cap makes it exactly 1, which the comparison below relies on; a
    // single step of draining already loses the boost.
    car.draftCharge = Math.min(1, car.draftCharge + seconds / 1.1);
  } else if (car.draftCharge === 1 && pullsOut && !isOnShoulder) {
    startBoost(car, "draft");
  } else {
    car.draftCharge = Math.max(0, car.draftCharge - 0.8 * seconds);
  }
}

export function inSlipstream(car: DriftCar, other: SeenCar): boolean {
  const gap = other.distance - car.distance;
  return (
    isRunning(car) &&
    isRunning(other) &&
    gap >= 58 &&
    gap <= 180 &&
    Math.abs(other.x - car.x) <= 25 &&
    Math.abs(other.velocityHeading - car.velocityHeading) < 0.22
  );
}

export function startBoost(car: DriftCar, kind: "drift" | "draft"): void {
  if (car.boostCooldown > 0 || car.contactCooldown > 0 || !isRunning(car)) return;
  car.boostSeconds = kind === "drift" ? DRIFT_BOOST_SECONDS : DRAFT_BOOST_SECONDS;
  // Counts from the start of the boost, so after a drift boost of 1.35 seconds 1.65 remain.
  car.boostCooldown = BOOST_COOLDOWN;
  car.boostKind = kind;
  car.boostSeq += 1;
  car.driftCharge = 0;
  car.draftCharge = 0;
}

/** Starts the boost if the drift was long enough; otherwise the charge is lost. */
export function releaseDrift(car: DriftCar): void {
  const isCharged = car.driftHeld && car.driftCharge >= DRIFT_READY && car.offRoadSeconds === 0;
  if (isCharged) startBoost(car, "drift");
  car.driftHeld = false;
  // Also reached when `startBoost` refused, so a release during a cooldown wastes the charge.
  car.driftCharge = 0;
}

/**
 * Leaves `boostCooldown` alone: a boost that is cut short doesn't let the next one start sooner.
 */
export function dropCharges(car: DriftCar): void {
  car.driftCharge = 0;
  car.draftCharge = 0;
  car.boostSeconds = 0;
  car.boostKind = "none";
}

/**
 * Doesn't take the car out of the race; the caller sets `retired` or `finishedAt`.
 */
export function stop(car: DriftCar): void {
  car.speed = 0;
  dropCharges(car);
}

const HALF = { width: 14, length: 26 };

/** Result of `carOverlap`, reused to avoid allocations. */
const push = { x: 0, z: 0 };

/**
 * Writes into `push` how far the second car must move to be clear of the first. Null if they don't
 * overlap.
 */
function carOverlap(one: DriftCar, other: DriftCar): typeof push | null {
  const apartX = other.x - one.x;
  const apartZ = other.distance - one.distance;
  // Cheap test first. A corner is about 29.5 from the middle, so cars more than 60 apart can't
  // touch.
  if (Math.abs(apartX) > 60 || Math.abs(apartZ) > 60) return null;
  let least = Infinity;
  // Separating axes: the sides and the fronts of both cars.
  for (let axis = 0; axis < 4; axis++) {
    const { heading } = axis < 2 ? one : other;
    const isAcross = axis % 2 === 0;
    const x = isAcross ? Math.cos(heading) : Math.sin(heading);
    const z = isAcross ? -Math.sin(heading) : Math.cos(heading);
    const along = apartX * x + apartZ * z;
    const overlap = reachAlong(one, x, z) + reachAlong(other, x, z) - Math.abs(along);
    // One axis with a gap between the cars is enough to prove that they don't touch.
    if (overlap <= 0) return null;
    if (overlap >= least) continue;
    least = overlap;
    // Points from the first car to the second. The extra 0.01 leaves a small gap, so that rounding
    // doesn't keep them in contact.
    const way = (along < 0 ? -1 : 1) * (overlap + 0.01);
    push.x = x * way;
    push.z = z * way;
  }
  return push;
}

function reachAlong({ heading }: DriftCar, x: number, z: number): number {
  const sine = Math.sin(heading);
  const cosine = Math.cos(heading);
  const side = Math.abs(x * cosine - z * sine);
  const forward = Math.abs(x * sine + z * cosine);
  return HALF.width * side + HALF.length * forward;
}

const PAIRS = [
  [0, 1],
  [0, 2],
  [1, 2],
] as const;

/** Pushes touching cars apart. Returns the number of new contacts of the first car. */
export function resolveContacts(cars: readonly DriftCar[]): number {
  let hits = 0;
  // Parting one pair can push a car into the third, so the pairs are checked again, at most six
  // times.
  for (let pass = 0; pass < 6; pass++) {
    let isClear = true;
    for (const [first, second] of PAIRS) {
      const one = cars[first]!;
      const other = cars[second]!;
      // `carOverlap` comes last, because the lines below read the `push` it has just written.
      if (!isRunning(one) || !isRunning(other) || !carOverlap(one, other)) continue;
      isClear = false;
      one.x -= push.x / 2;
      other.x += push.x / 2;
      one.distance = Math.max(0, one.distance - push.z / 2);
      other.distance = Math.max(0, other.distance + push.z / 2);
      // The cars are parted in any case, but a contact that lasts slows them down and counts only
      // once.
      if (one.contactCooldown > 0 || other.contactCooldown > 0) continue;
      bump(one);
      bump(other);
      if (first === 0) hits += 1;
    }
    if (isClear) break;
  }
  return hits;
}

function bump(car: DriftCar): void {
  car.speed *= CONTACT_SPEED;
  car.contactCooldown = CONTACT_COOLDOWN;
  dropCharges(car);
}

/** Interpolates the finish time within the step. */
export function crossFinish(car: DriftCar, before: number, time: number, seconds: number): void {
  if (!isRunning(car) || car.distance < FINISH_DISTANCE) return;
  // With 10 left before the step and 40 driven in it, the share is 0.25. The minimum avoids a
  // division by zero.
  const share = (FINISH_DISTANCE - before) / Math.max(0.001, car.distance - before);
  car.finishedAt = time + seconds * clamp(share, 0, 1);
  car.distance = FINISH_DISTANCE;
  stop(car);
}
