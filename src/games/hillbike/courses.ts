/*
 * Turns short written plans into courses that can be ridden: one lesson with id 0 and twenty races
 * with ids 1 to 20. The lesson is built while the module loads, and its checkpoints are then cut
 * into one stretch for each goal. A race stays a plain plan in `HILL_COURSES` until `courseById`
 * is first asked for it; the finished course then goes into the `built` map, which starts out
 * holding the lesson. Code that needs only the challenge, environment or rival skill of a race can
 * read its plan and cause no building.
 */
import { type HillCourse, START_X } from "./course";
import { buildCourse, type CoursePlan } from "./track";

/*
 * After changing a course, run `npx tsx bench/hillCourses.ts <id>`. It shows how the rivals do on
 * it, and prints a new ride that wins the third star, for `testRides.ts`.
 */

export const LESSON_ID = 0;

/**
 * `steps` is one string of entries separated by commas. An entry is a bare number or a word with
 * optional values: `kicker` stands alone here, but has five values in some of the races. The two
 * `checkpoint` entries divide the ride into three stretches, with the `flip` in the second and the
 * `kicker` in the third. Adding or removing a checkpoint therefore changes the length of
 * `LESSON_STRETCHES`, whose index is the number of the goal, and moving one changes which obstacle
 * belongs to which goal.
 */
const LESSON: CoursePlan = {
  environment: "forest",
  skill: "lesson",
  rivalSkill: 0,
  challenge: { kind: "flips", target: 1 },
  steps: "70, checkpoint, 14, flip 2 28 8 14 26, 26, checkpoint, 14, kicker, 24",
};

/**
 * The position in this list decides the id of a race: the first plan gets 1, the last one 20.
 * Inserting or moving a plan changes the ids of the plans behind it, while appending one leaves
 * the others alone. A `balloons` target has to fit the `balloon` entries of the same plan. The
 * "rolling" plan has three of them for a target of 2, so one may be missed, but "sand" has exactly
 * three for a target of 3, and removing one there would leave too few.
 */
const RACES: readonly CoursePlan[] = [
  {
    environment: "forest",
    skill: "rolling",
    rivalSkill: 0.3,
    challenge: { kind: "balloons", target: 2 },
    steps:
      "roll 40 3, roll 40 -3, 6, surface boost 10, 8, kicker, 22, roll 36 2, roll 36 -2, 20, balloon 4.6 22, kicker, 22, whoops 4 5 0.4, 24, steep 10 20, 22, kicker 1.4 20 6 24 3, 22, roll 40 3, roll 40 -3, 20, balloon 4.6 22, kicker, 22, steep -6 20, 8, surface boost 10, 6, kicker, 24, roll 30 2, roll 30 -2, 20, balloon 3.9 13.3, kicker 1.4 20 6 24 3, 24",
  },
  {
    environment: "forest",
    skill: "air",
    rivalSkill: 0.3,
    challenge: { kind: "perfect", target: 3 },
    steps:
      "16, kicker, 20, kicker, 18, steep 12 21, 16, surface boost 10, 8, balloon 4.6 22, kicker 1.4 20 6 24 3, 4, roll 24 -4, 17, tabletop 1.4 20 10 24 2, 4, roll 20 -3, 16, kicker, 17, surface boost 10, 8, kicker 1.4 20 6 24 3, 18, drop 2.5 28, 18, steep 10 21, 17, surface boost 10, 8, balloon 4.6 22, kicker 1.4 20 6 24 3, 4, roll 24 -4, 16, tabletop 1.4 20 10 24 2, 19, surface boost 10, 8, kicker 1.4 20 6 24 3, 30.3",
  },
  {
    environment: "forest",
    skill: "wheelie",
    rivalSkill: 0.3,
    challenge: { kind: "wheelie", target: 25 },
    steps:
      "50, kicker, 34, steep 9 21, 50, steep 9 21, 50, steep 8 20, 38, balloon 6.2 22, flip, 50, surface boost 10, 8, kicker 1.4 20 6 24 3, 28, kicker, 50, surface boost 10, 8, kicker, 22, kicker 1.4 20 6 24 3, 25.7",
  },
  {
    environment: "forest",
    skill: "climb",
    rivalSkill: 0.4,
    challenge: { kind: "clean", target: 0 },
    steps:
      "35, kicker, 22, steep 8 26, 24, steep 10 27, 40, balloon 6.2 22, flip, 20, kicker, 27, flip, 43, steep 12 28, 20, kicker, 14, steep 14 29, 23, kicker, 13, kicker, 15, steep 16 30, 18.5",
  },
  {
    environment: "forest",
    skill: "flip",
    rivalSkill: 0.4,
    challenge: { kind: "flips", target: 2 },
    steps:
      "25, kicker, 28, balloon 4.6 22, kicker, 36, whoops 5 4 0.4, 33, steep 18 24, 28, balloon 6.2 22, flip, 22, steep 18 24, 28, balloon 6.2 22, flip, 41, obstacle log 0.6, 28, surface mud 12, 28, surface boost 10, 8, kicker, 28, steep -8 28, 30.6",
  },
  {
    environment: "forest",
    skill: "descent",
    rivalSkill: 0.2,
    challenge: { kind: "time", target: 62 },
    steps:
      "19, steep 16 24, 24, kicker, 23, steep 16 26, 17, steep -12 32, 24, kicker, 17, steep -10 34, 22, drop 2.5 28, 15, steep -8 36, 14, surface water 10, 24, kicker, 16, whoops 4 4 0.3, 17, steep 16 27, 20, surface boost 10, 8, balloon 6.2 22, flip, 14, kicker, 17",
  },
  {
    environment: "forest",
    skill: "combine",
    rivalSkill: 0.4,
    challenge: { kind: "style", target: 900 },
    steps:
      "roll 30 3, roll 30 -3, 14, kicker, 19, surface boost 10, 8, kicker 1.4 20 6 24 3, 45, steep 12 24, 16, steep 12 26, 21, balloon 6.2 22, flip, 19, kicker, 19, steep 14 26, 19, steep -8 32, 21, whoops 5 4 0.4, 25, obstacle log 0.6, 19, surface mud 12, 19, kicker, 19, balloon 6.2 22, flip, 19, steep 14 26, 16, surface boost 10, 8, flip, 19, kicker, 16.4",
  },
  {
    environment: "desert",
    skill: "sand",
    rivalSkill: 0.7,
    challenge: { kind: "balloons", target: 3 },
    steps:
      "roll 28 4, roll 22 -4, 13, kicker, 4, roll 28 4, roll 22 -4, surface sand 16, 14, whoops 5 4 0.4, 16, balloon 4.6 22, kicker, 14, steep 12 24, 15, balloon 6.2 22, flip, 13, surface sand 20 3, roll 18 -3, 13, kicker, 15, whoops 3 8 0.8, 14, surface sand 16, 13, kicker 1.4 20 6 24 3, 4, roll 28 4, roll 22 -4, 6, steep 12 24, 16, flip, 13, kicker, 13, surface sand 14, 13, steep 8 24, 14, balloon 4.6 22, kicker 1.4 20 6 24 3, 17.4",
  },
  {
    environment: "desert",
    skill: "double",
    rivalSkill: 0.7,
    challenge: { kind: "perfect", target: 4 },
    steps:
      "18, steep 16 26, 18, tabletop 1.4 20 10 24 2, 21, double 1.6 22 14 26, 21, kicker, 22, tabletop 1.4 20 10 24 2, 21, balloon 6.2 22, flip, 22, steep 18 26, 19, double 1.6 22 14 26, 22, tabletop 1.6 22 12 26 2, 22, kicker, 23, double 1.8 24 16 26, 21, flip, 21, steep 8 26, 20, kicker, 29.9",
  },
  {
    environment: "desert",
    skill: "gap",
    rivalSkill: 0.8,
    challenge: { kind: "clean", target: 0 },
    steps:
      "20, kicker, 24, gap 1.2 20 6 -2 24, 20, steep 12 24, 20, balloon 6.2 22, flip, 20, kicker, 22, gap 1.4 22 8 -3 24, 24, steep 12 22, 22, gap 1.4 22 9 -3 26, 8, surface boost 10, 6, kicker 1.4 20 6 24 3, 22, steep 10 26, 20, flip, 20, kicker, 22, gap 1.6 24 10 -4 26, 26",
  },
  {
    environment: "desert",
    skill: "boost",
    rivalSkill: 0.7,
    challenge: { kind: "style", target: 1400 },
    steps:
      "19, kicker, 19, steep 16 26, 17, steep 16 26, 17, steep 16 26, 19, surface boost 10, 6, balloon 6.2 22, flip, 21, kicker, 21, surface boost 10, 6, flip, 21, kicker, 21, kicker 1.4 20 6 24 3, 21, surface boost 10, 6, balloon 6.2 22, flip, 24, whoops 5 4 0.4, 24, kicker, 21, kicker 1.4 20 6 24 3, 26.8",
  },
  {
    environment: "desert",
    skill: "stepup",
    rivalSkill: 0.6,
    challenge: { kind: "balloons", target: 2 },
    steps:
      "19, gap 2 26 8 1.5, 17, gap 2 26 8 1.5, 17, gap 2 26 8 2, 17, gap 2 26 8 2, 17, obstacle rock 0.5, 19, balloon 6.2 22, flip, 19, kicker, 22, whoops 4 6 0.5, 19, kicker, 19, obstacle rock 0.5, 17, steep 10 26, 15, balloon 4.6 22, kicker, 17, steep 10 26, 19, balloon 6.2 22, flip, 22, whoops 4 6 0.5, 17, surface boost 10, 8, kicker 1.4 20 6 24 3, 17",
  },
  {
    environment: "desert",
    skill: "water",
    rivalSkill: 0.6,
    challenge: { kind: "flips", target: 3 },
    steps:
      "20, kicker, 4, roll 14 -3, surface water 10, roll 14 3, 18, steep 12 26, 21, balloon 6.2 22, flip, 21, kicker, 4, roll 14 -3, surface water 10, roll 14 3, 18, kicker, 18, steep 12 26, 21, flip, 20, surface boost 10, 8, kicker 1.4 20 6 24 3, 21, kicker, 4, roll 14 -3, surface water 10, roll 14 3, 18, steep 12 26, 21, balloon 6.2 22, flip, 29.3",
  },
  {
    environment: "desert",
    skill: "rally",
    rivalSkill: 0.8,
    challenge: { kind: "time", target: 66 },
    steps:
      "18, surface sand 16, 18, whoops 3 8 0.8, 20, kicker, 20, double 1.6 22 14 26, 20, steep 14 26, 20, flip, 20, gap 1.4 22 8 -3 24, 23, surface boost 10, 8, kicker 1.4 20 6 24 3, 25, gap 2 26 8 1.5, 20, obstacle rock 0.5, 20, steep 14 26, 16, steep 14 26, 20, balloon 6.2 22, flip, 20, kicker, 20, flip, 18, surface water 10, 18, kicker, 24.9",
  },
  {
    environment: "evening",
    skill: "ice",
    rivalSkill: 0.8,
    challenge: { kind: "clean", target: 0 },
    steps:
      "21, steep -8 32, 20, surface ice 14, 20, kicker, 23, surface ice 14, 6, steep 14 26, 26, balloon 6.2 22, flip, 25, kicker, 24, surface boost 10, 8, kicker 1.4 20 6 24 3, 26, surface ice 16 2, 8, steep 14 26, 27, flip, 27, kicker, 22, surface ice 14, 6, steep 14 26, 27, kicker, 22, flip, 22",
  },
  {
    environment: "evening",
    skill: "drop",
    rivalSkill: 0.6,
    challenge: { kind: "perfect", target: 4 },
    steps:
      "21, steep 16 26, 21, drop 2.5 28, 18, drop 3 30, 18, drop 3 30, 21, kicker, 21, steep 14 26, 21, kicker, 21, surface boost 10, 8, balloon 6.2 22, flip, 23, steep 12 26, 18, steep 12 26, 21, drop 3.5 30, 21, drop 3.5 30, 21, kicker, 21, surface boost 10, 8, flip, 23, kicker, 24.3",
  },
  {
    environment: "evening",
    skill: "doubleflip",
    rivalSkill: 0.7,
    challenge: { kind: "flips", target: 4 },
    steps:
      "20, kicker, 20, steep 18 26, 17, steep 18 27, 22, surface boost 10, 6, balloon 6.2 22, flip, 22, flip, 22, kicker, 27, whoops 5 4 0.4, 25, steep 18 27, 17, steep 18 28, 22, surface boost 10, 6, flip, 22, flip, 22, kicker, 22, kicker, 22, steep 18 28, 22, surface boost 10, 6, balloon 6.2 22, flip, 34.3",
  },
  {
    environment: "evening",
    skill: "mud",
    rivalSkill: 0.9,
    challenge: { kind: "wheelie", target: 24 },
    steps:
      "14, kicker, 4, roll 14 -2, surface mud 14, roll 14 2, 14, obstacle log 0.6, 18, kicker, 4, roll 14 -2, surface mud 14, roll 14 2, 14, obstacle log 0.6, 18, kicker, 15, surface boost 10, 8, kicker 1.4 20 6 24 3, 39, roll 14 -2, surface mud 14, roll 14 2, 13, obstacle log 0.6, 17, steep 16 26, 13, steep 16 26, 18, balloon 6.2 22, flip, 17, flip, 15, surface mud 14, 13, obstacle log 0.6, 17, surface boost 10, 8, kicker 1.4 20 6 24 3, 25.7",
  },
  {
    environment: "evening",
    skill: "ridge",
    rivalSkill: 0.9,
    challenge: { kind: "style", target: 1800 },
    steps:
      "17, steep 14 26, 17, kicker, 19, steep 18 28, 17, steep 22 30, 19, kicker, 19, steep -10 34, 19, kicker, 19, balloon 6.2 22, flip, 22, flip, 22, drop 3 30, 19, steep 20 28, 22, flip, 22, kicker, 22, steep 22 28, 22, balloon 6.2 22, flip, 19, steep -12 34, 22, kicker, 22, flip, 29.2",
  },
  {
    environment: "evening",
    skill: "championship",
    rivalSkill: 0.9,
    challenge: { kind: "time", target: 75 },
    steps:
      "surface boost 10, 8, kicker 1.6 22 8 26 4, 22, steep 14 28, 18, flip, 22, kicker, 22, gap 1.4 22 8 -3 24, 22, whoops 5 5 0.6, 20, surface sand 16, 16, steep 14 26, 18, balloon 6.2 22, flip, 22, kicker, 22, double 1.6 22 14 26, 8, whoops 3 5 0.6, 8, steep -10 34, 22, obstacle log 0.6, 20, steep 16 28, 16, surface boost 10, 6, flip, 22, kicker, 22, surface ice 14, 18, drop 3 30, 22, steep 12 24, 18, flip, 28",
  },
];

/**
 * Built at once, unlike the races, because `LESSON_STRETCHES` reads its checkpoints and finish
 * while the module loads. It must stay above that constant and above `built`. With two checkpoints
 * the stretches run from `START_X` to the first, from the first to the second, and from the second
 * to the finish; the last one falls back to the finish because `checkpoints[2]` is undefined.
 */
export const LESSON_COURSE = buildCourse(LESSON_ID, LESSON);

/** The stretch where each goal of the lesson is practised. */
export const LESSON_STRETCHES = [START_X, ...LESSON_COURSE.checkpoints].map((from, goal) => ({
  from,
  until: LESSON_COURSE.checkpoints[goal] ?? LESSON_COURSE.finish,
}));

/** Plans of the races, in order. */
export const HILL_COURSES: readonly (CoursePlan & { id: number })[] = RACES.map((race, at) => ({
  ...race,
  id: at + 1,
}));

/**
 * Finished courses by their own id. The lesson has to be in here from the start: `HILL_COURSES`
 * has no plan for id 0, so without this entry `courseById(0)` would fall through to the first
 * race.
 */
const built = new Map([[LESSON_ID, LESSON_COURSE]]);

/**
 * Returns the lesson for 0, and the first course for unknown ids. Courses are built on first use,
 * because building all of them at once would delay the start on slow phones.
 */
export function courseById(id: number): HillCourse {
  // Race ids start at 1 and array indexes at 0, hence the subtraction. Id 20 reads index 19, while
  // 0, 21, a fraction or NaN find nothing and get the plan of race 1. For the lesson this plan is
  // only a stopgap, as the lookup in the next statement finds the lesson under its own id first.
  // The assertion holds as long as `RACES` is not empty.
  const plan = HILL_COURSES[id - 1] ?? HILL_COURSES[0]!;
  // The order of the lookups matters. The requested id comes first, so that 0 yields the lesson
  // and not the fallback plan. The id of the plan comes second, so that an unknown id such as 99
  // reuses race 1 if that was built before. Only when both miss is the track built.
  const course = built.get(id) ?? built.get(plan.id) ?? buildCourse(plan.id, plan);
  // Stored under the id of the course and not under the requested one, so unknown ids add no
  // entries of their own and the map cannot outgrow the lesson and the twenty races. After a hit
  // this just writes the same entry again. Later calls with the same id return the same object, so
  // a change made to it would be seen by all its users.
  built.set(course.id, course);
  return course;
}
