import { isRecord } from "@/core/isRecord";
import { HILL_PHYSICS, type HillBike } from "./bike";
import type { HillCourse } from "./course";
import { courseById, HILL_COURSES, LESSON_ID } from "./courses";
import { ghostSampleCount, isGhostLine } from "./ghost";
import type { HillRider } from "./rider";
import {
  beginAnew,
  createHillState,
  type HillRecord,
  type HillState,
  isRiding,
  LIGHTS_SECONDS,
  MOST_COUNTED,
} from "./state";
import { MOST_STYLE } from "./stunts";
import { COURSE_VERSION } from "./track";

/*
 * Reads a saved game back. What has been won must be right, or the save is refused. A ride that cannot
 * have been ridden is left out, and the garage opens: nobody loses stars for half a race.
 */

type Check = (value: unknown) => boolean;
type Checks<Fields extends string> = Readonly<Record<Fields, Check>>;

const MOST_SECONDS = 1_000_000;
const MOST_SEED = 2 ** 32 - 1;
const FIRST_VERSION = 1;

const from =
  (least: number, most: number): Check =>
  (value) =>
    typeof value === "number" && value >= least && value <= most;
const whole =
  (least: number, most: number): Check =>
  (value) =>
    Number.isInteger(value) && from(least, most)(value);
const oneOf =
  (...values: unknown[]): Check =>
  (value) =>
    values.includes(value);
const orNull =
  (check: Check): Check =>
  (value) =>
    value === null || check(value);
const listOf =
  (length: number, check: (value: unknown, at: number) => boolean): Check =>
  (value) =>
    Array.isArray(value) && value.length === length && value.every(check);
const fields =
  (checks: Readonly<Record<string, Check>>): Check =>
  (value) =>
    isRecord(value) && Object.entries(checks).every(([name, check]) => check(value[name]));

const flag = oneOf(true, false);
const count = whole(0, MOST_COUNTED);
const seed = whole(0, MOST_SEED);
const angle = from(-Math.PI, Math.PI);
const controls = fields({ throttle: flag, brake: flag, lean: oneOf(-1, 0, 1) });

/** A copy of a saved game, or null for what no play could have led to. */
export function readHillState(value: unknown): HillState | null {
  if (!isRecord(value)) return null;
  if (value.version === FIRST_VERSION) return fromFirstVersion(value);
  if (!isProgress(value)) return null;
  const saved = structuredClone(value) as unknown as HillState;
  saved.records.forEach((record, at) => {
    if (record.completed === 0 || !isGhost(record.ghost, at + 1)) record.ghost = null;
  });
  return isRide(saved) ? { ...saved, appearance: 0 } : beginAnew(saved);
}

/** Its courses were others: what was won on them is over, and the player is told so. */
function fromFirstVersion(value: Record<string, unknown>): HillState {
  const state = createHillState(seed(value.seed) ? (value.seed as number) : undefined);
  state.tutorialDone = state.coached = value.tutorialDone === true;
  const { records } = value;
  state.retired =
    Array.isArray(records) &&
    records.some((record) => isRecord(record) && (record.completed as number) > 0);
  return state;
}

const isProgress = fields({
  version: oneOf(2),
  seed,
  selectedCourseId: whole(1, HILL_COURSES.length),
  tutorialDone: flag,
  coached: flag,
  retired: flag,
  records: listOf(HILL_COURSES.length, isResult),
});

const result: Checks<Exclude<keyof HillRecord, "ghost">> = {
  stars: whole(0, 7),
  completed: count,
  bestTime: orNull(from(0.01, MOST_SECONDS)),
  bestPlace: orNull(whole(1, 3)),
};

function isResult(value: unknown): boolean {
  if (!fields(result)(value)) return false;
  const { stars, completed, bestTime, bestPlace } = value as HillRecord;
  if (completed === 0) return stars === 0 && bestTime === null && bestPlace === null;
  const hasFinished = (stars & 1) !== 0;
  const hasWon = (stars & 2) !== 0;
  return hasFinished && bestTime !== null && bestPlace !== null && hasWon === (bestPlace === 1);
}

function isGhost(line: unknown, id: number): boolean {
  return line === null || (isGhostLine(line, courseById(id).finish) && line.length > 0);
}

const ride = fields({
  courseVersion: oneOf(COURSE_VERSION),
  courseId: whole(0, HILL_COURSES.length),
  phase: oneOf("garage", "map", "lights", "racing", "intro", "finished"),
  activity: oneOf("race", "intro"),
  appearance: whole(0, 2),
  clock: from(0, MOST_SECONDS),
  elapsed: from(0, MOST_SECONDS),
  counted: flag,
  personalBest: flag,
  beat: whole(0, 3),
  beatMark: count,
  starsWon: whole(0, 7),
  starsNew: whole(0, 7),
  launch: oneOf(0, 1, 2, 3),
  popped: whole(0, 2 ** 31 - 1),
  popSeq: count,
  startSeq: count,
  passSeq: count,
  lastPlace: whole(0, 3),
});

function isRide(state: HillState): boolean {
  if (!ride(state)) return false;
  const { courseId, phase, activity, clock, elapsed, line, counted, starsWon, starsNew } = state;
  const course = courseById(courseId);
  const isRace = activity === "race";
  if ((courseId === LESSON_ID) === isRace || (starsNew & ~starsWon) !== 0) return false;
  if (!listOf(3, bikeOf(course, elapsed))(state.bikes)) return false;
  if (!listOf(2, riderOf(course, elapsed))(state.ai)) return false;
  if (line !== null) {
    const isWhole =
      isGhostLine(line, course.finish) && line.length === 3 * ghostSampleCount(elapsed);
    if (!isRace || !isWhole) return false;
  }
  const hasFinished = state.bikes[0].finishedAt !== null;
  if (isRiding(state) && (hasFinished || counted)) return false;
  switch (phase) {
    case "lights":
      return isRace && elapsed === 0 && clock < LIGHTS_SECONDS && state.launch === 0;
    case "racing":
      return isRace;
    case "intro":
      return !isRace;
    case "finished":
      return isRace && counted && hasFinished;
    default:
      return true;
  }
}

function bikeOf({ finish, end, checkpoints }: HillCourse, elapsed: number): Check {
  const { travel, maxBoost, maxCharge, maxCombo } = HILL_PHYSICS;
  const wheel = fields({
    x: from(-8, end + 4),
    y: from(-152, 154),
    compression: from(0, travel),
    velocity: from(-100, 100),
    contact: flag,
    slip: flag,
    spin: angle,
  });
  const bike: Checks<keyof HillBike> = {
    ...bodyOf(end),
    angle,
    lean: from(-1, 1),
    wheels: listOf(2, wheel),
    controls,
    inversion: from(0, 1),
    airborne: from(0, 1000),
    crash: oneOf(null, "impact", "head", "inverted", "fall"),
    finishedAt: orNull(from(0, elapsed + 0.001)),
    checkpoint: whole(0, checkpoints.length),
    landingSeq: count,
    takeoffSeq: count,
    heavySeq: count,
    cleanSeq: count,
    stuntSeq: count,
    crashes: count,
    flips: count,
    boost: from(0, maxBoost),
    charge: from(0, maxCharge),
    combo: whole(1, maxCombo),
    style: whole(0, MOST_STYLE),
    wheelieTime: from(0, 100_000),
    wheelie: from(0, MOST_COUNTED),
    bestWheelie: from(0, MOST_COUNTED),
    grade: oneOf(0, 1, 2),
    lastFlips: whole(-20, 20),
    lastAir: from(0, 1000),
    lastWheelie: from(0, MOST_COUNTED),
    lastGain: from(0, maxBoost),
    lastPoints: whole(0, MOST_STYLE),
    wheelspin: from(0, 0.6),
    respawn: from(-0.1, 1),
    stall: from(0, 4.1),
  };
  return (value) => {
    if (!fields(bike)(value)) return false;
    const { x, crash, respawn, finishedAt, checkpoint } = value as HillBike;
    if (!crash && respawn !== 0) return false;
    return finishedAt === null || (!crash && checkpoint === checkpoints.length && x >= finish - 3);
  };
}

function riderOf({ end }: HillCourse, elapsed: number) {
  const observation = fields({
    ...bodyOf(end),
    time: from(0, elapsed + 0.001),
    angle,
    contact: flag,
    rear: flag,
  });
  const rider: Checks<Exclude<keyof HillRider, "personality">> = {
    rng: seed,
    nextDecision: from(0, elapsed + 0.3),
    nextObservation: from(0, elapsed + 0.05),
    controls,
    launch: from(-0.2, 1),
    launched: flag,
    plan: oneOf("none", "back", "front", "wheelie"),
    turns: whole(0, 2),
    error: from(-3, 3),
    rolled: from(-1, end),
    observations: (value) => Array.isArray(value) && value.length <= 9 && value.every(observation),
  };
  return (value: unknown, at: number) => {
    if (!fields(rider)(value)) return false;
    const { personality, observations } = value as HillRider;
    const isInOrder = observations.every(({ time }, i) => time >= (observations[i - 1]?.time ?? 0));
    return personality === (["careful", "daring"] as const)[at] && isInOrder;
  };
}

const bodyOf = (end: number) => ({
  x: from(-6, end + 1),
  y: from(-150, 150),
  vx: from(-8, HILL_PHYSICS.maxSpeed),
  vy: from(-40, 30),
  omega: from(-12, 12),
  spin: from(-1000, 1000),
});
