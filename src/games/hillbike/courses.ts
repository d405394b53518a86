import { type HillCourse, START_X } from "./course";
import { buildCourse, type CoursePlan } from "./track";

/*
 * Who changes a course finds out with `npx tsx bench/hillCourses.ts <id>` how the rivals fare on it, and
 * gets a new ride that wins its third star, which the test keeps in `testRides.ts`.
 */

export const LESSON_ID = 0;

const LESSON: CoursePlan = {
  environment: "forest",
  skill: "lesson",
  rivalSkill: 0,
  challenge: { kind: "flips", target: 1 },
  steps: `
    flat 70, checkpoint, flat 14, flip 2 28 8 14 26, flat 26, checkpoint, flat 14, kicker, flat 24`,
};

const RACES: readonly CoursePlan[] = [
  {
    environment: "forest",
    skill: "rolling",
    rivalSkill: 0.3,
    challenge: { kind: "balloons", target: 2 },
    steps: `
    roll 40 3, roll 40 -3, flat 6, surface boost 10, flat 8, kicker, flat 22, roll 36 2,
    roll 36 -2, flat 20, balloon 4.6 22, kicker, flat 22, whoops 4 5 0.4, flat 24,
    steep 10 20, flat 22, kicker 1.4 20 6 24 3, flat 22, roll 40 3, roll 40 -3, flat 20,
    balloon 4.6 22, kicker, flat 22, steep -6 20, flat 8, surface boost 10, flat 6, kicker,
    flat 24, roll 30 2, roll 30 -2, flat 20, balloon 3.9 13.3, kicker 1.4 20 6 24 3, flat 24`,
  },
  {
    environment: "forest",
    skill: "air",
    rivalSkill: 0.3,
    challenge: { kind: "perfect", target: 3 },
    steps: `
    flat 16, kicker, flat 20, kicker, flat 18, steep 12 21, flat 16, surface boost 10, flat 8,
    balloon 4.6 22, kicker 1.4 20 6 24 3, flat 4, roll 24 -4, flat 17, tabletop 1.4 20 10 24 2,
    flat 4, roll 20 -3, flat 16, kicker, flat 17, surface boost 10, flat 8, kicker 1.4 20 6 24 3,
    flat 18, drop 2.5 28, flat 18, steep 10 21, flat 17, surface boost 10, flat 8,
    balloon 4.6 22, kicker 1.4 20 6 24 3, flat 4, roll 24 -4, flat 16, tabletop 1.4 20 10 24 2,
    flat 19, surface boost 10, flat 8, kicker 1.4 20 6 24 3, flat 30.3`,
  },
  {
    environment: "forest",
    skill: "wheelie",
    rivalSkill: 0.3,
    challenge: { kind: "wheelie", target: 25 },
    steps: `
    flat 50, kicker, flat 34, steep 9 21, flat 50, steep 9 21, flat 50, steep 8 20, flat 38,
    balloon 6.2 22, flip, flat 50, surface boost 10, flat 8, kicker 1.4 20 6 24 3, flat 28,
    kicker, flat 50, surface boost 10, flat 8, kicker, flat 22, kicker 1.4 20 6 24 3, flat 25.7`,
  },
  {
    environment: "forest",
    skill: "climb",
    rivalSkill: 0.4,
    challenge: { kind: "clean", target: 0 },
    steps: `
    flat 35, kicker, flat 22, steep 8 26, flat 24, steep 10 27, flat 40, balloon 6.2 22, flip,
    flat 20, kicker, flat 27, flip, flat 43, steep 12 28, flat 20, kicker, flat 14, steep 14 29,
    flat 23, kicker, flat 13, kicker, flat 15, steep 16 30, flat 18.5`,
  },
  {
    environment: "forest",
    skill: "flip",
    rivalSkill: 0.4,
    challenge: { kind: "flips", target: 2 },
    steps: `
    flat 25, kicker, flat 28, balloon 4.6 22, kicker, flat 36, whoops 5 4 0.4, flat 33,
    steep 18 24, flat 28, balloon 6.2 22, flip, flat 22, steep 18 24, flat 28, balloon 6.2 22,
    flip, flat 41, obstacle log 0.6, flat 28, surface mud 12, flat 28, surface boost 10, flat 8,
    kicker, flat 28, steep -8 28, flat 30.6`,
  },
  {
    environment: "forest",
    skill: "descent",
    rivalSkill: 0.2,
    challenge: { kind: "time", target: 62 },
    steps: `
    flat 19, steep 16 24, flat 24, kicker, flat 23, steep 16 26, flat 17, steep -12 32, flat 24,
    kicker, flat 17, steep -10 34, flat 22, drop 2.5 28, flat 15, steep -8 36, flat 14,
    surface water 10, flat 24, kicker, flat 16, whoops 4 4 0.3, flat 17, steep 16 27, flat 20,
    surface boost 10, flat 8, balloon 6.2 22, flip, flat 14, kicker, flat 17`,
  },
  {
    environment: "forest",
    skill: "combine",
    rivalSkill: 0.4,
    challenge: { kind: "style", target: 900 },
    steps: `
    roll 30 3, roll 30 -3, flat 14, kicker, flat 19, surface boost 10, flat 8,
    kicker 1.4 20 6 24 3, flat 45, steep 12 24, flat 16, steep 12 26, flat 21, balloon 6.2 22,
    flip, flat 19, kicker, flat 19, steep 14 26, flat 19, steep -8 32, flat 21, whoops 5 4 0.4,
    flat 25, obstacle log 0.6, flat 19, surface mud 12, flat 19, kicker, flat 19, balloon 6.2 22,
    flip, flat 19, steep 14 26, flat 16, surface boost 10, flat 8, flip, flat 19, kicker,
    flat 16.4`,
  },
  {
    environment: "desert",
    skill: "sand",
    rivalSkill: 0.7,
    challenge: { kind: "balloons", target: 3 },
    steps: `
    roll 28 4, roll 22 -4, flat 13, kicker, flat 4, roll 28 4, roll 22 -4, surface sand 16,
    flat 14, whoops 5 4 0.4, flat 16, balloon 4.6 22, kicker, flat 14, steep 12 24, flat 15,
    balloon 6.2 22, flip, flat 13, surface sand 20 3, roll 18 -3, flat 13, kicker, flat 15,
    whoops 3 8 0.8, flat 14, surface sand 16, flat 13, kicker 1.4 20 6 24 3, flat 4, roll 28 4,
    roll 22 -4, flat 6, steep 12 24, flat 16, flip, flat 13, kicker, flat 13, surface sand 14,
    flat 13, steep 8 24, flat 14, balloon 4.6 22, kicker 1.4 20 6 24 3, flat 17.4`,
  },
  {
    environment: "desert",
    skill: "double",
    rivalSkill: 0.7,
    challenge: { kind: "perfect", target: 4 },
    steps: `
    flat 18, steep 16 26, flat 18, tabletop 1.4 20 10 24 2, flat 21, double 1.6 22 14 26,
    flat 21, kicker, flat 22, tabletop 1.4 20 10 24 2, flat 21, balloon 6.2 22, flip, flat 22,
    steep 18 26, flat 19, double 1.6 22 14 26, flat 22, tabletop 1.6 22 12 26 2, flat 22, kicker,
    flat 23, double 1.8 24 16 26, flat 21, flip, flat 21, steep 8 26, flat 20, kicker, flat 29.9`,
  },
  {
    environment: "desert",
    skill: "gap",
    rivalSkill: 0.8,
    challenge: { kind: "clean", target: 0 },
    steps: `
    flat 20, kicker, flat 24, gap 1.2 20 6 -2 24, flat 20, steep 12 24, flat 20,
    balloon 6.2 22, flip, flat 20, kicker, flat 22, gap 1.4 22 8 -3 24, flat 24, steep 12 22,
    flat 22, gap 1.4 22 9 -3 26, flat 8, surface boost 10, flat 6, kicker 1.4 20 6 24 3,
    flat 22, steep 10 26, flat 20, flip, flat 20, kicker, flat 22, gap 1.6 24 10 -4 26,
    flat 26`,
  },
  {
    environment: "desert",
    skill: "boost",
    rivalSkill: 0.7,
    challenge: { kind: "style", target: 1400 },
    steps: `
    flat 19, kicker, flat 19, steep 16 26, flat 17, steep 16 26, flat 17, steep 16 26, flat 19,
    surface boost 10, flat 6, balloon 6.2 22, flip, flat 21, kicker, flat 21, surface boost 10,
    flat 6, flip, flat 21, kicker, flat 21, kicker 1.4 20 6 24 3, flat 21, surface boost 10,
    flat 6, balloon 6.2 22, flip, flat 24, whoops 5 4 0.4, flat 24, kicker, flat 21,
    kicker 1.4 20 6 24 3, flat 26.8`,
  },
  {
    environment: "desert",
    skill: "stepup",
    rivalSkill: 0.6,
    challenge: { kind: "balloons", target: 2 },
    steps: `
    flat 19, gap 2 26 8 1.5, flat 17, gap 2 26 8 1.5, flat 17, gap 2 26 8 2, flat 17,
    gap 2 26 8 2, flat 17, obstacle rock 0.5, flat 19, balloon 6.2 22, flip, flat 19, kicker,
    flat 22, whoops 4 6 0.5, flat 19, kicker, flat 19, obstacle rock 0.5, flat 17, steep 10 26,
    flat 15, balloon 4.6 22, kicker, flat 17, steep 10 26, flat 19, balloon 6.2 22, flip,
    flat 22, whoops 4 6 0.5, flat 17, surface boost 10, flat 8, kicker 1.4 20 6 24 3, flat 17`,
  },
  {
    environment: "desert",
    skill: "water",
    rivalSkill: 0.6,
    challenge: { kind: "flips", target: 3 },
    steps: `
    flat 20, kicker, flat 4, roll 14 -3, surface water 10, roll 14 3, flat 18, steep 12 26,
    flat 21, balloon 6.2 22, flip, flat 21, kicker, flat 4, roll 14 -3, surface water 10,
    roll 14 3, flat 18, kicker, flat 18, steep 12 26, flat 21, flip, flat 20, surface boost 10,
    flat 8, kicker 1.4 20 6 24 3, flat 21, kicker, flat 4, roll 14 -3, surface water 10,
    roll 14 3, flat 18, steep 12 26, flat 21, balloon 6.2 22, flip, flat 29.3`,
  },
  {
    environment: "desert",
    skill: "rally",
    rivalSkill: 0.8,
    challenge: { kind: "time", target: 66 },
    steps: `
    flat 18, surface sand 16, flat 18, whoops 3 8 0.8, flat 20, kicker, flat 20,
    double 1.6 22 14 26, flat 20, steep 14 26, flat 20, flip, flat 20, gap 1.4 22 8 -3 24,
    flat 23, surface boost 10, flat 8, kicker 1.4 20 6 24 3, flat 25, gap 2 26 8 1.5, flat 20,
    obstacle rock 0.5, flat 20, steep 14 26, flat 16, steep 14 26, flat 20, balloon 6.2 22, flip,
    flat 20, kicker, flat 20, flip, flat 18, surface water 10, flat 18, kicker, flat 24.9`,
  },
  {
    environment: "evening",
    skill: "ice",
    rivalSkill: 0.8,
    challenge: { kind: "clean", target: 0 },
    steps: `
    flat 21, steep -8 32, flat 20, surface ice 14, flat 20, kicker, flat 23, surface ice 14,
    flat 6, steep 14 26, flat 26, balloon 6.2 22, flip, flat 25, kicker, flat 24,
    surface boost 10, flat 8, kicker 1.4 20 6 24 3, flat 26, surface ice 16 2, flat 8,
    steep 14 26, flat 27, flip, flat 27, kicker, flat 22, surface ice 14, flat 6, steep 14 26,
    flat 27, kicker, flat 22, flip, flat 22`,
  },
  {
    environment: "evening",
    skill: "drop",
    rivalSkill: 0.6,
    challenge: { kind: "perfect", target: 4 },
    steps: `
    flat 21, steep 16 26, flat 21, drop 2.5 28, flat 18, drop 3 30, flat 18, drop 3 30, flat 21,
    kicker, flat 21, steep 14 26, flat 21, kicker, flat 21, surface boost 10, flat 8,
    balloon 6.2 22, flip, flat 23, steep 12 26, flat 18, steep 12 26, flat 21, drop 3.5 30,
    flat 21, drop 3.5 30, flat 21, kicker, flat 21, surface boost 10, flat 8, flip, flat 23,
    kicker, flat 24.3`,
  },
  {
    environment: "evening",
    skill: "doubleflip",
    rivalSkill: 0.7,
    challenge: { kind: "flips", target: 4 },
    steps: `
    flat 20, kicker, flat 20, steep 18 26, flat 17, steep 18 27, flat 22, surface boost 10,
    flat 6, balloon 6.2 22, flip, flat 22, flip, flat 22, kicker, flat 27, whoops 5 4 0.4,
    flat 25, steep 18 27, flat 17, steep 18 28, flat 22, surface boost 10, flat 6, flip, flat 22,
    flip, flat 22, kicker, flat 22, kicker, flat 22, steep 18 28, flat 22, surface boost 10,
    flat 6, balloon 6.2 22, flip, flat 34.3`,
  },
  {
    environment: "evening",
    skill: "mud",
    rivalSkill: 0.9,
    challenge: { kind: "wheelie", target: 24 },
    steps: `
    flat 14, kicker, flat 4, roll 14 -2, surface mud 14, roll 14 2, flat 14, obstacle log 0.6,
    flat 18, kicker, flat 4, roll 14 -2, surface mud 14, roll 14 2, flat 14, obstacle log 0.6,
    flat 18, kicker, flat 15, surface boost 10, flat 8, kicker 1.4 20 6 24 3, flat 39,
    roll 14 -2, surface mud 14, roll 14 2, flat 13, obstacle log 0.6, flat 17, steep 16 26,
    flat 13, steep 16 26, flat 18, balloon 6.2 22, flip, flat 17, flip, flat 15, surface mud 14,
    flat 13, obstacle log 0.6, flat 17, surface boost 10, flat 8, kicker 1.4 20 6 24 3,
    flat 25.7`,
  },
  {
    environment: "evening",
    skill: "ridge",
    rivalSkill: 0.9,
    challenge: { kind: "style", target: 1800 },
    steps: `
    flat 17, steep 14 26, flat 17, kicker, flat 19, steep 18 28, flat 17, steep 22 30, flat 19,
    kicker, flat 19, steep -10 34, flat 19, kicker, flat 19, balloon 6.2 22, flip, flat 22, flip,
    flat 22, drop 3 30, flat 19, steep 20 28, flat 22, flip, flat 22, kicker, flat 22,
    steep 22 28, flat 22, balloon 6.2 22, flip, flat 19, steep -12 34, flat 22, kicker, flat 22,
    flip, flat 29.2`,
  },
  {
    environment: "evening",
    skill: "championship",
    rivalSkill: 0.9,
    challenge: { kind: "time", target: 75 },
    steps: `
    surface boost 10, flat 8, kicker 1.6 22 8 26 4, flat 22, steep 14 28, flat 18, flip,
    flat 22, kicker, flat 22, gap 1.4 22 8 -3 24, flat 22, whoops 5 5 0.6, flat 20,
    surface sand 16, flat 16, steep 14 26, flat 18, balloon 6.2 22, flip, flat 22, kicker,
    flat 22, double 1.6 22 14 26, flat 8, whoops 3 5 0.6, flat 8, steep -10 34, flat 22,
    obstacle log 0.6, flat 20, steep 16 28, flat 16, surface boost 10, flat 6, flip, flat 22,
    kicker, flat 22, surface ice 14, flat 18, drop 3 30, flat 22, steep 12 24, flat 18, flip,
    flat 28`,
  },
];

export const LESSON_COURSE = buildCourse(LESSON_ID, LESSON);

/** Where each goal of the lesson is practised. */
export const LESSON_STRETCHES = [START_X, ...LESSON_COURSE.checkpoints].map((from, goal) => ({
  from,
  until: LESSON_COURSE.checkpoints[goal] ?? LESSON_COURSE.finish,
}));

/** The races in order, as they are written down. */
export const HILL_COURSES: readonly (CoursePlan & { id: number })[] = RACES.map((race, at) => ({
  ...race,
  id: at + 1,
}));

const laid = new Map([[LESSON_ID, LESSON_COURSE]]);

/**
 * The lesson for 0, and the first course for an id that there is not. Each is laid when it is first asked
 * for: twenty at once would hold up a phone that opens the game.
 */
export function courseById(id: number): HillCourse {
  const plan = HILL_COURSES[id - 1] ?? HILL_COURSES[0]!;
  const course = laid.get(id) ?? laid.get(plan.id) ?? buildCourse(plan.id, plan);
  laid.set(course.id, course);
  return course;
}
