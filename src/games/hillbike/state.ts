import { createBike, type HillBike } from "./bike";
import { bitCount, challengeMet } from "./challenge";
import { type Environment, type HillCourse, START_X } from "./course";
import { courseById, HILL_COURSES, LESSON_ID } from "./courses";
import { createRider, type HillRider } from "./rider";

export type HillPhase = "garage" | "map" | "lights" | "racing" | "intro" | "finished";

/** Records of one course. `stars` is a bit mask: 1 finished, 2 won, 4 challenge met. */
export interface HillRecord {
  stars: number;
  /** Number of finished races. */
  completed: number;
  bestTime: number | null;
  bestPlace: number | null;
  /** Recorded ride of the best time. */
  ghost: number[] | null;
}

/** The saved state. All times are in seconds. */
export interface HillState {
  version: 2;
  /** Version of the courses when the run started. */
  courseVersion: 2;
  /** The current or last course; 0 is the lesson. */
  courseId: number;
  /** The course selected in the garage or on the map. */
  selectedCourseId: number;
  phase: HillPhase;
  activity: "race" | "intro";
  /** Index of the look of the player's bike. */
  appearance: number;
  /** Seconds since the start lights began. */
  clock: number;
  /** Seconds since green. */
  elapsed: number;
  /** The player's bike, the careful rival's and the daring rival's. */
  bikes: [HillBike, HillBike, HillBike];
  ai: [HillRider, HillRider];
  seed: number;
  /** By course, in order. */
  records: HillRecord[];
  tutorialDone: boolean;
  /** Number of lesson goals reached, 0 to 3. */
  beat: number;
  /** The player's `cleanSeq` when the third lesson goal started. */
  beatMark: number;
  coached: boolean;
  /** Records of the first version were dropped, and the player hasn't been told yet. */
  retired: boolean;
  /** The finished race was added to the records. */
  counted: boolean;
  personalBest: boolean;
  starsWon: number;
  starsNew: number;
  /** The player's start: 0 not yet, 1 good, 2 before green, 3 late. */
  launch: 0 | 1 | 2 | 3;
  /** Bit mask of popped balloons. */
  popped: number;
  popSeq: number;
  startSeq: number;
  /** Number of times the player overtook a rival. */
  passSeq: number;
  lastPlace: number;
  /** The player's recorded ride. */
  line: number[] | null;
}

export const RIDING_PHASES: readonly HillPhase[] = ["lights", "racing", "intro"];
export const MENU_PHASES: readonly HillPhase[] = ["garage", "map", "finished"];

export const STAR_FINISHED = 1;
export const STAR_WON = 2;
export const STAR_CHALLENGE = 4;

/** Total stars needed for the courses of each environment. */
export const ENVIRONMENT_STARS: Readonly<Record<Environment, number>> = {
  forest: 0,
  desert: 6,
  evening: 12,
};

/** Times in seconds at which the red lights come on, and then at which green does. */
export const LIGHT_TIMES = [0.6, 1.2, 1.8] as const;
export const LIGHTS_SECONDS = 2.4;

export const isRiding = ({ phase }: HillState) => RIDING_PHASES.includes(phase);

const START_OFFSETS = [0, 3.5, 7] as const;
const FIRST_SEED = 731;
/** Counters stop here. */
export const MAX_COUNTED = 1_000_000;
/** Riders closer than this are level, which counts as the better place for the player. */
const LEVEL_METRES = 0.1;
const LEVEL_SECONDS = 0.005;

const FRESH_RUN = {
  courseVersion: 2,
  clock: 0,
  elapsed: 0,
  beat: 0,
  beatMark: 0,
  counted: false,
  personalBest: false,
  starsWon: 0,
  starsNew: 0,
  launch: 0,
  popped: 0,
} as const satisfies Partial<HillState>;

export function createHillState(seed = FIRST_SEED): HillState {
  const course = courseById(1);
  return {
    ...FRESH_RUN,
    version: 2,
    courseId: 1,
    selectedCourseId: 1,
    phase: "garage",
    activity: "race",
    appearance: 0,
    bikes: [createBike(course), createBike(course), createBike(course)],
    ai: createRivals(seed, course),
    seed,
    records: HILL_COURSES.map(() => ({
      stars: 0,
      completed: 0,
      bestTime: null,
      bestPlace: null,
      ghost: null,
    })),
    tutorialDone: false,
    coached: false,
    retired: false,
    popSeq: 0,
    startSeq: 0,
    passSeq: 0,
    lastPlace: 1,
    line: null,
  };
}

/** The part of the state that outlasts a ride. */
export type HillProgress = Pick<
  HillState,
  "seed" | "records" | "tutorialDone" | "coached" | "retired" | "selectedCourseId"
>;

/** Resets everything except the progress. */
export function resetKeepingProgress(state: HillProgress): HillState {
  const { seed, records, tutorialDone, coached, retired, selectedCourseId } = state;
  const kept = { records, tutorialDone, coached, retired, selectedCourseId };
  return { ...createHillState(seed), ...kept };
}

/** Puts all riders on the start line, or only the player for the lesson. */
export function startCourse(state: HillState, id: number, activity: HillState["activity"]): void {
  const isRace = activity === "race";
  const course = courseById(isRace ? id : LESSON_ID);
  const seed = nextSeed(state.seed);
  const [player, careful, daring] = START_OFFSETS;
  Object.assign(state, {
    ...FRESH_RUN,
    courseId: course.id,
    activity,
    phase: isRace ? "lights" : "intro",
    lastPlace: isRace ? 3 : 0,
    line: isRace ? [] : null,
    bikes: [
      createBike(course, START_X + player),
      createBike(course, START_X + careful),
      createBike(course, START_X + daring),
    ],
    seed,
    ai: createRivals(seed, course),
  } satisfies Partial<HillState>);
}

/** 1 to 3; 0 in the lesson. */
export function racePlace({ activity, bikes }: HillState): number {
  if (activity === "intro") return 0;
  const [player, careful, daring] = bikes;
  return 1 + Number(isAhead(careful, player)) + Number(isAhead(daring, player));
}

function isAhead(rival: HillBike, player: HillBike): boolean {
  if (player.finishedAt === null) {
    return rival.finishedAt !== null || rival.x > player.x + LEVEL_METRES;
  }
  return rival.finishedAt !== null && rival.finishedAt < player.finishedAt - LEVEL_SECONDS;
}

/** Adds the finished race to the records. Calling it again has no effect. */
export function countRace(state: HillState, course: HillCourse): void {
  const [player] = state.bikes;
  const record = state.records[course.id - 1];
  if (state.counted || !record || player.finishedAt === null) return;
  const time = player.finishedAt;
  const place = racePlace(state);
  state.starsWon =
    STAR_FINISHED |
    (place === 1 ? STAR_WON : 0) |
    (challengeMet(course, player, state.popped) ? STAR_CHALLENGE : 0);
  state.starsNew = state.starsWon & ~record.stars;
  record.stars |= state.starsWon;
  state.personalBest = record.bestTime === null || time < record.bestTime;
  if (state.personalBest) {
    record.bestTime = time;
    record.ghost = state.line?.length ? [...state.line] : null;
  }
  record.bestPlace = Math.min(record.bestPlace ?? 3, place);
  record.completed = Math.min(MAX_COUNTED, record.completed + 1);
  state.counted = true;
}

/** Needs a finish on the previous course, and enough stars for the environment. */
export function isCourseOpen(records: readonly HillRecord[], id: number): boolean {
  const course = HILL_COURSES.find((one) => one.id === id);
  if (!course) return false;
  if (id === 1) return true;
  const isReached = ((records[id - 2]?.stars ?? 0) & STAR_FINISHED) !== 0;
  return isReached && totalStars(records) >= ENVIRONMENT_STARS[course.environment];
}

/** The first unlocked course without a star, or else the last unlocked one. */
export function nextCourseToRide({ records }: HillState): number {
  let last = 1;
  for (const { id } of HILL_COURSES) {
    if (!isCourseOpen(records, id)) break;
    last = id;
    if (records[id - 1]!.stars === 0) break;
  }
  return last;
}

export function totalStars(records: readonly HillRecord[]): number {
  return records.reduce((sum, { stars }) => sum + bitCount(stars & 7), 0);
}

function createRivals(seed: number, course: HillCourse): [HillRider, HillRider] {
  return [createRider("careful", seed + 1, course), createRider("daring", seed + 2, course)];
}

function nextSeed(seed: number): number {
  return (Math.imul(seed, 1664525) + 1013904223) >>> 0;
}
