import { type HillCourse, respawnX, START_X, terrainAt } from "./course";

/*
 * A rigid body on two wheels with springs. Units are metres, seconds and radians. The bike faces
 * along x. A positive angle means nose up, and a positive `omega` raises the nose.
 */

export interface BikeControls {
  throttle: boolean;
  brake: boolean;
  /** 1 leans back and raises the nose, −1 leans forward. */
  lean: -1 | 0 | 1;
}

export interface BikeWheel {
  x: number;
  y: number;
  /** In metres, from 0 to `travel`. */
  compression: number;
  /** Speed of the spring's mount away from the ground. */
  velocity: number;
  contact: boolean;
  /** Rotation in radians, only for drawing. */
  spin: number;
  /** Whether the tyre spins or skids. */
  slip: boolean;
}

export type CrashReason = "impact" | "head" | "inverted" | "fall";

/** 0 perfect, 1 good, 2 sloppy. */
export type LandingGrade = 0 | 1 | 2;

export interface HillBike {
  x: number;
  y: number;
  vx: number;
  vy: number;
  angle: number;
  omega: number;
  /** Follows `controls.lean` smoothly, from −1 to 1. */
  lean: number;
  /** The rear wheel, then the front wheel. */
  wheels: [BikeWheel, BikeWheel];
  controls: BikeControls;
  /** Seconds spent upside down on the ground; counts back down when upright. */
  inversion: number;
  /** Seconds since both wheels left the ground. */
  airborne: number;
  crash: CrashReason | null;
  /** Race time at which the front wheel crossed the finish line. */
  finishedAt: number | null;
  /** Number of checkpoints passed. */
  checkpoint: number;

  /* Event counters. Observers detect an event by comparing them with the previous value. */
  landingSeq: number;
  takeoffSeq: number;
  heavySeq: number;
  /** Perfect landings. */
  cleanSeq: number;
  /** Stunts. The fields that start with `last` describe the latest one. */
  stuntSeq: number;

  /** Seconds of boosted driving left. */
  boost: number;
  /** Seconds of boost that a perfect landing would add. */
  charge: number;
  combo: number;
  style: number;
  /** Rotation since take-off, in radians. */
  spin: number;
  wheelieTime: number;
  /** Length of the current wheelie in metres. */
  wheelie: number;
  bestWheelie: number;
  /** Full turns landed in this run. */
  flips: number;
  grade: LandingGrade;
  /** Full turns of the last stunt; positive for backflips. */
  lastFlips: number;
  lastAir: number;
  lastWheelie: number;
  lastGain: number;
  lastPoints: number;
  /** Seconds left without drive, after a false start. */
  wheelspin: number;
  /** Seconds until a fallen rider continues. */
  respawn: number;
  /** Falls in this run. */
  crashes: number;
  /** Seconds spent almost still on the ground. */
  stall: number;
}

export const HILL_PHYSICS = Object.freeze({
  gravity: 10,
  wheelRadius: 0.28,
  halfBase: 0.68,
  rest: 0.43,
  travel: 0.32,
  spring: 90,
  damping: 6,
  inertia: 0.62,
  pivot: 0.5,
  drive: 8,
  fullPull: 12.6,
  topSpeed: 14,
  boostDrive: 12,
  boostPull: 18.2,
  boostTop: 19.6,
  perfect: 0.18,
  ok: 0.42,
  sloppy: 1,
  wheelieCharge: 0.04,
  maxBoost: 6.5,
  drag: 0.004,
  maxSpeed: 28,
  maxAngularSpeed: 11,
  drivePitch: 0.35,
  brakePitch: 0.22,
  leanBack: 6.8,
  leanForward: 4.5,
  groundDamping: 1.4,
  airSpin: 9.5,
  spinUp: 0.12,
  spinStop: 0.06,
  trim: 5,
  trimMax: 4,
  impact: 15,
  heavy: 9,
  backflip: 2.2,
  frontflip: 3,
  airCharge: 0.35,
  maxCharge: 6,
  maxCombo: 5,
});

/** Distance from the body's centre down to the mounts of the springs. */
export const MOUNT_DROP = 0.25;

const RESPAWN_SPEED = 9;

export const neutralControls = (): BikeControls => ({ throttle: false, brake: false, lean: 0 });

export function setControls(bike: HillBike, { throttle, brake, lean }: BikeControls): void {
  hold(bike.controls, throttle, brake, lean);
}

/** Changes `controls` in place, because this runs too often to allocate objects. */
export function hold(
  controls: BikeControls,
  throttle: boolean,
  brake: boolean,
  lean: BikeControls["lean"],
): void {
  controls.throttle = throttle;
  controls.brake = brake;
  controls.lean = lean;
}

export function createBike(course: HillCourse, x = START_X, speed = 0): HillBike {
  const { gravity, spring, rest, wheelRadius, halfBase } = HILL_PHYSICS;
  const heightAt = (at: number) => terrainAt(course, at)?.height ?? 0;
  const angle = Math.atan(terrainAt(course, x)?.slope ?? 0);
  const wheelAt = (at: number): BikeWheel => ({
    x: at,
    y: heightAt(at) + wheelRadius,
    compression: 0.1,
    velocity: 0,
    contact: true,
    spin: 0,
    slip: false,
  });
  return {
    x,
    // The height at which the springs carry the bike's weight.
    y: heightAt(x) + MOUNT_DROP + rest + wheelRadius - gravity / (2 * spring),
    vx: speed * Math.cos(angle),
    vy: speed * Math.sin(angle),
    angle,
    omega: 0,
    lean: 0,
    wheels: [wheelAt(x - halfBase), wheelAt(x + halfBase)],
    controls: neutralControls(),
    inversion: 0,
    airborne: 0,
    crash: null,
    finishedAt: null,
    checkpoint: 0,
    landingSeq: 0,
    takeoffSeq: 0,
    heavySeq: 0,
    cleanSeq: 0,
    stuntSeq: 0,
    boost: 0,
    charge: 0,
    combo: 1,
    style: 0,
    spin: 0,
    wheelieTime: 0,
    wheelie: 0,
    bestWheelie: 0,
    flips: 0,
    grade: 0,
    lastFlips: 0,
    lastAir: 0,
    lastWheelie: 0,
    lastGain: 0,
    lastPoints: 0,
    wheelspin: 0,
    respawn: 0,
    crashes: 0,
    stall: 0,
  };
}

/** Puts the rider back on the track, already moving. Keeps the counters of the run. */
export function respawnBike(
  bike: HillBike,
  course: HillCourse,
  x = respawnX(course, bike.checkpoint),
): void {
  const { checkpoint, landingSeq, takeoffSeq, heavySeq, cleanSeq, stuntSeq } = bike;
  const { style, flips, bestWheelie, crashes, controls } = bike;
  const { grade, lastFlips, lastAir, lastWheelie, lastGain, lastPoints } = bike;
  Object.assign(bike, createBike(course, x, RESPAWN_SPEED), {
    checkpoint,
    landingSeq,
    takeoffSeq,
    heavySeq,
    cleanSeq,
    stuntSeq,
    style,
    flips,
    bestWheelie,
    crashes,
    controls,
    grade,
    lastFlips,
    lastAir,
    lastWheelie,
    lastGain,
    lastPoints,
  });
}

export function isBoosting({ boost, controls, wheels, vx }: HillBike): boolean {
  return (
    boost > 0 &&
    controls.throttle &&
    !controls.brake &&
    wheels[0].contact &&
    vx < HILL_PHYSICS.boostTop
  );
}

/** The x of the front wheel, which decides when the bike finishes. */
export function frontReach({ x, angle }: HillBike): number {
  const { halfBase, rest } = HILL_PHYSICS;
  return x + halfBase * Math.cos(angle) + (rest + MOUNT_DROP) * Math.sin(angle);
}

export function wrapAngle(angle: number): number {
  return Math.atan2(Math.sin(angle), Math.cos(angle));
}
