import { clamp } from "@/core/numbers";
import { HILL_PHYSICS, type HillBike, type LandingGrade, wrapAngle } from "./bike";
import { type HillCourse, terrainAt } from "./course";

/*
 * Wheelies, jumps and landings: how stunts charge boost, and how landings turn the charge into
 * boost and points.
 */

export const STUNT_POINTS = {
  backflip: 100,
  frontflip: 150,
  air: 40,
  perfect: 50,
  ok: 20,
  wheelie: 4,
  balloon: 25,
} as const;

export const MAX_STYLE = 9_999_999;

/** Shorter flights don't count as jumps. In seconds. */
const MIN_AIR = 0.12;
const MIN_WHEELIE = 3;
/** A turn counts even if this angle is missing, in radians. */
const NEARLY_ROUND = 1.2;
/* By landing grade: perfect, good, sloppy. */
const CHARGE_KEPT = [1, 0.5, 0] as const;
const GRADE_POINTS = [STUNT_POINTS.perfect, STUNT_POINTS.ok, 0] as const;
const LANDING_LOSS = [0, 0.06, 0.3] as const;
const ground = { height: 0, slope: 0 };

/** Measures wheelies, and scores them when the front wheel lands. */
export function trackWheelie(
  bike: HillBike,
  course: HillCourse,
  wasFrontDown: boolean,
  frontImpact: number,
  dt: number,
): void {
  const [rear, front] = bike.wheels;
  const slope = terrainAt(course, rear.x, ground)?.slope ?? 0;
  if (rear.contact && !front.contact) {
    // With the nose this low, the wheelie is paused: it neither grows nor ends.
    if (bike.angle - Math.atan(slope) <= 0.1) return;
    bike.wheelieTime += dt;
    if (bike.wheelieTime > 0.25) bike.wheelie += Math.abs(bike.vx) * dt;
    return;
  }
  const { wheelie } = bike;
  bike.bestWheelie = Math.max(bike.bestWheelie, wheelie);
  bike.wheelie = bike.wheelieTime = 0;
  if (wheelie < MIN_WHEELIE) return;
  addCharge(bike, wheelie * HILL_PHYSICS.wheelieCharge);
  const isSetDown = front.contact && !wasFrontDown && rear.contact && bike.airborne === 0;
  if (isSetDown) bankStunt(bike, frontImpact < 4.5 ? 0 : 2, 0, 0, wheelie);
}

/** Called while both wheels are off the ground. */
export function trackFlight(bike: HillBike, wasDown: boolean, dt: number): void {
  if (wasDown) {
    bike.takeoffSeq += 1;
    bike.spin = 0;
    if (bike.boost > 0 && bike.controls.throttle) {
      bike.combo = Math.min(HILL_PHYSICS.maxCombo, bike.combo + 1);
    }
  }
  bike.airborne += dt;
  bike.spin += bike.omega * dt;
}

/**
 * Called while a wheel is on the ground. Returns false if the landing was so bad that the rider
 * falls.
 */
export function scoreLanding(bike: HillBike, course: HillCourse, impact: number): boolean {
  const { airborne: air, spin } = bike;
  bike.airborne = 0;
  bike.spin = 0;
  if (air <= MIN_AIR) return true;
  const { heavy, sloppy, perfect, ok, backflip, frontflip, airCharge } = HILL_PHYSICS;
  const slope = terrainAt(course, bike.x, ground)?.slope ?? 0;
  const error = Math.abs(wrapAngle(bike.angle - Math.atan(slope)));
  const turns = Math.floor((Math.abs(spin) + NEARLY_ROUND) / (2 * Math.PI));
  bike.landingSeq += 1;
  if (impact > heavy) bike.heavySeq += 1;
  if (error > sloppy || impact > HILL_PHYSICS.impact) {
    return false;
  }
  const isPerfect = error <= perfect && impact <= heavy;
  const grade = isPerfect ? 0 : error <= ok && impact <= 11 ? 1 : 2;
  if (isPerfect) bike.cleanSeq += 1;
  bike.flips += turns;
  const each = spin > 0 ? backflip : frontflip;
  addCharge(bike, turns * each + Math.max(0, air - 0.5) * airCharge);
  bankStunt(bike, grade, spin < 0 && turns > 0 ? -turns : turns, air, 0);
  bike.omega *= 0.35;
  const lost = ((bike.vx + bike.vy * slope) / (1 + slope * slope)) * LANDING_LOSS[grade];
  bike.vx -= lost;
  bike.vy -= lost * slope;
  return true;
}

function addCharge(bike: HillBike, charge: number): void {
  bike.charge = Math.min(HILL_PHYSICS.maxCharge, bike.charge + charge * bike.combo);
}

/** Converts the charge to boost and points, depending on the landing. */
export function bankStunt(
  bike: HillBike,
  grade: LandingGrade,
  flips: number,
  air: number,
  wheelie: number,
): void {
  const { maxBoost } = HILL_PHYSICS;
  const gain = Math.min(bike.charge * CHARGE_KEPT[grade], maxBoost - bike.boost);
  bike.boost = clamp(bike.boost + gain, 0, maxBoost);
  const points =
    (Math.max(0, flips) * STUNT_POINTS.backflip +
      Math.max(0, -flips) * STUNT_POINTS.frontflip +
      Math.floor(Math.max(0, air - 0.5) / 0.5) * STUNT_POINTS.air +
      Math.round(wheelie) * STUNT_POINTS.wheelie +
      GRADE_POINTS[grade]) *
    bike.combo;
  addStyle(bike, points);
  bike.charge = 0;
  if (grade === 2) bike.combo = 1;
  if (flips === 0 && air < 0.5 && wheelie < MIN_WHEELIE && gain <= 0) return;
  bike.grade = grade;
  bike.lastFlips = flips;
  bike.lastAir = air;
  bike.lastWheelie = wheelie;
  bike.lastGain = gain;
  bike.lastPoints = points;
  bike.stuntSeq += 1;
}

export function addStyle(bike: HillBike, points: number): void {
  bike.style = Math.min(MAX_STYLE, bike.style + points);
}
