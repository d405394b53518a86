/*
 * Turns a saved value of unknown shape into a HillState that can be played. readHillState first
 * checks the progress, then removes unusable ghosts, and finally checks the ride in three stages:
 * simple fields, bikes and rivals, and how the fields fit together. The later stages rely on the
 * earlier ones, since the limits for bikes and rivals come from the saved course and race time.
 * These limits follow the rules of the simulation, so a change to its timing or value ranges may
 * need a change here too.
 */
import {
  between,
  type Check,
  type Checked,
  fields,
  integer,
  isAnything,
  isFlag,
  listOf,
  nullOr,
  oneOf,
  where,
} from "@/core/checks";
import { isRecord } from "@/core/isRecord";
import { HILL_PHYSICS, type HillBike } from "./bike";
import type { HillCourse } from "./course";
import { courseById, HILL_COURSES, LESSON_ID } from "./courses";
import { ghostSampleCount, isGhostLine } from "./ghost";
import type { HillRider } from "./rider";
import {
  createHillState,
  type HillRecord,
  type HillState,
  isRiding,
  LIGHTS_SECONDS,
  MAX_COUNTED,
  resetKeepingProgress,
} from "./state";
import { MAX_STYLE } from "./stunts";
import { COURSE_VERSION } from "./track";

/*
 * Invalid progress makes the whole save invalid. An invalid ride is only dropped, and the garage
 * opens, so that nobody loses stars because of an unfinished race.
 */

const FIRST_VERSION = 1;
const MAX_SECONDS = 1_000_000;

/**
 * The counters of a ride stop at the same maximum, so a long ride can't outgrow its own save.
 */
const isTally = integer(0, MAX_COUNTED);
const isSeed = integer(0, 2 ** 32 - 1);
/**
 * Three stars, one bit each: 7 means all of them. Bit 1 stands for finishing and bit 2 for
 * winning.
 */
const isStars = integer(0, 7);

/** Returns a copy of the saved state, or null if the progress is invalid. */
export function readHillState(value: unknown): HillState | null {
  if (isRecord(value) && value.version === FIRST_VERSION) return fromFirstVersion(value);
  if (!isProgress(value)) return null;
  // The copy keeps later play from changing the object that the caller passed in.
  const saved = structuredClone(value);
  const state = { ...saved, records: saved.records.map(withSoundGhost) };
  // The order matters. ridersOf needs a valid course and race time to build its checks, and
  // isPossible reads the bikes that ridersOf has checked.
  const canRideOn = isRun(state) && ridersOf(state)(state) && isPossible(state);
  return canRideOn ? { ...state, appearance: 0 } : resetKeepingProgress(state);
}

/**
 * The first version had other courses. Its records are dropped, and `retired` makes the game tell
 * the player.
 */
function fromFirstVersion({ seed, tutorialDone, records }: Record<string, unknown>): HillState {
  // Nothing in an old save has been checked yet, so each value is tested here. A bad seed is
  // replaced instead of making the save invalid.
  const state = createHillState(isSeed(seed) ? seed : undefined);
  state.tutorialDone = state.coached = tutorialDone === true;
  // Records that were never completed don't count, as nothing is lost with them.
  state.retired = Array.isArray(records) && records.some(fields({ completed: integer(1) }));
  return state;
}

const isResult = where(
  fields({
    stars: isStars,
    completed: isTally,
    bestTime: nullOr(between(0.01, MAX_SECONDS)),
    bestPlace: nullOr(integer(1, 3)),
    ghost: isAnything,
  }),
  ({ stars, completed, bestTime, bestPlace }) => {
    // A course that was never finished can't have stars, a time or a place.
    if (completed === 0) return stars === 0 && bestTime === null && bestPlace === null;
    const hasFinished = (stars & 1) !== 0;
    const hasWon = (stars & 2) !== 0;
    // The star for winning and a best place of 1 must come together. Stars 3 with place 2 is
    // refused, as is stars 1 with place 1.
    return hasFinished && bestTime !== null && bestPlace !== null && hasWon === (bestPlace === 1);
  },
);

const isProgress = fields({
  version: oneOf(2),
  seed: isSeed,
  selectedCourseId: integer(1, HILL_COURSES.length),
  tutorialDone: isFlag,
  coached: isFlag,
  retired: isFlag,
  records: listOf(isResult, HILL_COURSES.length),
});

/** Drops an invalid ghost, but keeps its record. */
function withSoundGhost(record: Checked<typeof isResult>, at: number): HillRecord {
  const { completed, ghost } = record;
  // Records start at index 0 and courses at 1, as course 0 is the lesson. An empty line is no use
  // as a ghost either.
  const isValid =
    completed > 0 && isGhostLine(ghost, courseById(at + 1).finish) && ghost.length > 0;
  return { ...record, ghost: isValid ? ghost : null };
}

const isRun = fields({
  courseVersion: oneOf(COURSE_VERSION),
  courseId: integer(0, HILL_COURSES.length),
  phase: oneOf("garage", "map", "lights", "racing", "intro", "finished"),
  activity: oneOf("race", "intro"),
  appearance: integer(0, 2),
  clock: between(0, MAX_SECONDS),
  elapsed: between(0, MAX_SECONDS),
  counted: isFlag,
  personalBest: isFlag,
  beat: integer(0, 3),
  beatMark: isTally,
  starsWon: isStars,
  starsNew: isStars,
  launch: oneOf(0, 1, 2, 3),
  popped: integer(0, 2 ** 31 - 1),
  popSeq: isTally,
  startSeq: isTally,
  passSeq: isTally,
  lastPlace: integer(0, 3),
});

/** Validates bikes and rivals for a ride of this length on this course. */
function ridersOf({ courseId, elapsed }: Checked<typeof isRun>) {
  const course = courseById(courseId);
  // Each sample of the line takes three numbers, and the race time determines the number of
  // samples. A line that is too long or too short would no longer match the clock.
  const isLine = (line: unknown): line is number[] =>
    isGhostLine(line, course.finish) && line.length === 3 * ghostSampleCount(elapsed);
  // The order of the rivals is fixed: the careful one first, then the daring one, matching bikes 1
  // and 2.
  return fields({
    bikes: listOf(bikeOf(course, elapsed), 3),
    ai: where(
      listOf(riderOf(course, elapsed), 2),
      ([first, second]) => first.personality === "careful" && second.personality === "daring",
    ),
    line: nullOr(isLine),
  });
}

/** Checks that the fields are consistent with each other. */
function isPossible(state: HillState): boolean {
  const { courseId, phase, activity, clock, elapsed, line, counted, starsWon, starsNew } = state;
  const isRace = activity === "race";
  // Only the lesson course goes with the "intro" activity, and new stars must be among the stars
  // won: starsNew 4 with starsWon 3 is refused.
  if ((courseId === LESSON_ID) === isRace || (starsNew & ~starsWon) !== 0) return false;
  if (line !== null && !isRace) return false;
  const hasFinished = state.bikes[0].finishedAt !== null;
  // A ride in progress can't have a finished player or be counted already. Otherwise it could end
  // at once or be counted twice.
  if (isRiding(state) && (hasFinished || counted)) return false;
  switch (phase) {
    case "lights":
      // The race time stands still until green, and a start can't be rated before then.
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

const isAngle = between(-Math.PI, Math.PI);
const isControls = fields({ throttle: isFlag, brake: isFlag, lean: oneOf(-1, 0, 1) });

const bodyOf = (end: number) => ({
  x: between(-6, end + 1),
  y: between(-150, 150),
  vx: between(-8, HILL_PHYSICS.maxSpeed),
  vy: between(-40, 30),
  omega: between(-12, 12),
  spin: between(-1000, 1000),
});

/**
 * Builds the check for a bike on this course. The small margins, such as 0.001 for the finish time
 * or 4.1 for the stall, leave room for rounding and for the last step beyond a limit.
 */
function bikeOf({ finish, end, checkpoints }: HillCourse, elapsed: number): Check<HillBike> {
  const { travel, maxBoost, maxCharge, maxCombo } = HILL_PHYSICS;
  const isWheel = fields({
    x: between(-8, end + 4),
    y: between(-152, 154),
    compression: between(0, travel),
    velocity: between(-100, 100),
    contact: isFlag,
    slip: isFlag,
    spin: isAngle,
  });
  const isBike = fields({
    ...bodyOf(end),
    angle: isAngle,
    lean: between(-1, 1),
    wheels: listOf(isWheel, 2),
    controls: isControls,
    inversion: between(0, 1),
    airborne: between(0, 1000),
    crash: oneOf(null, "impact", "head", "inverted", "fall"),
    finishedAt: nullOr(between(0, elapsed + 0.001)),
    checkpoint: integer(0, checkpoints.length),
    landingSeq: isTally,
    takeoffSeq: isTally,
    heavySeq: isTally,
    cleanSeq: isTally,
    stuntSeq: isTally,
    crashes: isTally,
    flips: isTally,
    boost: between(0, maxBoost),
    charge: between(0, maxCharge),
    combo: integer(1, maxCombo),
    style: integer(0, MAX_STYLE),
    wheelieTime: between(0, 100_000),
    wheelie: between(0, MAX_COUNTED),
    bestWheelie: between(0, MAX_COUNTED),
    grade: oneOf(0, 1, 2),
    lastFlips: integer(-20, 20),
    lastAir: between(0, 1000),
    lastWheelie: between(0, MAX_COUNTED),
    lastGain: between(0, maxBoost),
    lastPoints: integer(0, MAX_STYLE),
    wheelspin: between(0, 0.6),
    respawn: between(-0.1, 1),
    stall: between(0, 4.1),
  });
  return where(isBike, ({ x, crash, respawn, finishedAt, checkpoint }) => {
    // The respawn countdown runs only during a crash.
    if (!crash && respawn !== 0) return false;
    // A finished bike has passed all checkpoints and has no crash. Its position may be up to 3
    // before the line, because the front reach decides the crossing, not x.
    return finishedAt === null || (!crash && checkpoint === checkpoints.length && x >= finish - 3);
  });
}

function riderOf({ end }: HillCourse, elapsed: number): Check<HillRider> {
  const isObservation = fields({
    ...bodyOf(end),
    time: between(0, elapsed + 0.001),
    angle: isAngle,
    contact: isFlag,
    rear: isFlag,
  });
  // The times allow for what a rider can schedule: the next decision is at most 0.18 + 0.04 = 0.22
  // ahead, the next observation 0.04. Nine observations are as many as a rider keeps.
  const isRider = fields({
    personality: oneOf("careful", "daring"),
    rng: isSeed,
    nextDecision: between(0, elapsed + 0.3),
    nextObservation: between(0, elapsed + 0.05),
    controls: isControls,
    launch: between(-0.2, 1),
    launched: isFlag,
    plan: oneOf("none", "back", "front", "wheelie"),
    turns: integer(0, 2),
    error: between(-3, 3),
    rolled: between(-1, end),
    observations: listOf(isObservation, 0, 9),
  });
  // Observations must be ordered from oldest to newest, because riders search them from the end
  // for the first one that is old enough. Equal times are allowed.
  return where(isRider, ({ observations }) =>
    observations.every(({ time }, at) => time >= (observations[at - 1]?.time ?? 0)),
  );
}
