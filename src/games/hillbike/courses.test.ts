/*
 * Checks that the built courses match their plan and can be ridden. Some tests step a single bike
 * directly through the physics, where the first fall ends the attempt; others run a whole race in
 * a session, with rivals and stars. The last test covers the position queries on known courses. A
 * new course needs an entry in both `EXPECTED` and `STAR_RIDES`, because the tests run over the
 * whole course list.
 */
import { describe, expect, it } from "vitest";
import { type BikeControls, createBike, frontReach, type HillBike, setControls } from "./bike";
import { featureAhead, floorAt, type HillCourse, terrainAt } from "./course";
import { courseById, HILL_COURSES, LESSON_COURSE } from "./courses";
import { stepBike } from "./physics";
import { createHillSession } from "./session";
import { createHillState, STAR_CHALLENGE, startCourse } from "./state";
import { hold, STAR_RIDES, toGreen } from "./testRides";

/** For each course: length in metres, numbers of checkpoints and balloons, and the features. */
const EXPECTED: Record<number, string> = {
  1: "820.6 8 3 boost2 climb1 descent1 kicker6 whoops1",
  2: "699.2 7 2 boost4 climb2 drop1 kicker7 tabletop2",
  3: "729.3 7 1 boost2 climb3 flip1 kicker5",
  4: "731.3 7 1 climb5 flip2 kicker5",
  5: "761.1 8 3 boost1 climb2 descent1 flip2 kicker3 log1 mud1 whoops1",
  6: "703.2 8 1 boost1 climb3 descent3 drop1 flip1 kicker4 water1 whoops1",
  7: "972.9 11 2 boost2 climb4 descent1 flip3 kicker5 log1 mud1 whoops1",
  8: "906.0 10 3 climb3 flip2 kicker6 sand4 whoops2",
  9: "815.0 9 1 climb3 double3 flip2 kicker3 tabletop3",
  10: "773.2 9 1 boost1 climb3 flip2 gap4 kicker4",
  11: "848.3 10 2 boost3 climb3 flip3 kicker6 whoops1",
  12: "788.4 9 3 boost1 climb2 flip2 kicker4 rock2 stepup4 whoops2",
  13: "824.7 9 2 boost1 climb3 flip3 kicker5 water3",
  14: "941.6 11 1 boost1 climb3 double1 flip3 gap1 kicker4 rock1 sand1 stepup1 water1 whoops1",
  15: "895.1 10 1 boost1 climb3 descent1 flip3 ice4 kicker5",
  16: "786.3 8 1 boost2 climb4 drop5 flip2 kicker4",
  17: "1103.2 13 2 boost3 climb5 flip5 kicker4 whoops1",
  18: "833.2 9 1 boost2 climb2 flip2 kicker5 log4 mud4",
  19: "1140.3 14 2 climb5 descent2 drop1 flip5 kicker5",
  20: "1126.4 14 1 boost2 climb4 descent1 double1 drop1 flip4 gap1 ice1 kicker4 log1 sand1 whoops2",
};
/** Courses that can be finished without leaning. */
const FIRST_COURSES = [1, 2, 3];

const COURSES = HILL_COURSES.map(({ id }) => courseById(id));

describe.each(COURSES)("course $id, $skill", (course) => {
  it("equals its plan", () => {
    const counts = new Map<string, number>();
    for (const { kind } of [...course.features, ...course.surfaces]) {
      counts.set(kind, (counts.get(kind) ?? 0) + 1);
    }
    // The length in the plan is the finish line, not the end of the ground behind it.
    const { finish, checkpoints, balloons } = course;
    // Sorted, so the plan fixes how many there are of each kind but not their order along the
    // course.
    const kinds = [...counts].map(([kind, count]) => `${kind}${count}`).sort();
    const laid = [finish.toFixed(1), checkpoints.length, balloons.length, ...kinds];
    expect(laid.join(" ")).toBe(EXPECTED[course.id]);
  });

  it("can be completed without a fall, and from every checkpoint", () => {
    const steer = FIRST_COURSES.includes(course.id) ? throttleAlone : leanWithSlope;
    expect(reaches(course, steer, createBike(course), course.finish)).toBe(true);
    const { checkpoints, finish } = course;
    // Collects the positions of failing checkpoints, so a failed test names them.
    const stuck = checkpoints.filter((from, at) => {
      const next = checkpoints[at + 1] ?? finish;
      // Starts at 9 m/s, the speed `respawnBike` gives. Each attempt only has to reach the next
      // checkpoint, or the finish from the last one.
      return !reaches(course, leanWithSlope, createBike(course, from, 9), next);
    });
    expect(stuck).toEqual([]);
  });

  it("has a third star that can be reached", () => {
    const state = createHillState();
    startCourse(state, course.id, "race");
    const session = createHillSession(state);
    toGreen(session);
    for (const letter of STAR_RIDES[course.id]!) hold(session, letter);
    // The mask ignores the other stars, so a ride passes whether or not it earns them.
    expect([state.phase, state.starsWon & STAR_CHALLENGE]).toEqual(["finished", STAR_CHALLENGE]);
  });
});

it("both rivals finish every course, with less than one fall per ride", () => {
  let falls = 0;
  for (const { id } of HILL_COURSES) {
    const state = createHillState(id);
    startCourse(state, id, "race");
    const session = createHillSession(state);
    toGreen(session);
    const rivals = state.bikes.slice(1);
    // The player doesn't ride, because the race ends when the player finishes.
    for (let time = 0; time < 1500 && rivals.some(({ finishedAt }) => !finishedAt); time++) {
      // At most 1500 steps of 0.1, so 150 per course. The loop also ends at that limit, which is
      // why the finishes are checked afterwards.
      session.advance(0.1);
    }
    expect(rivals.map(({ finishedAt }) => finishedAt !== null)).toEqual([true, true]);
    for (const { crashes } of rivals) falls += crashes;
  }
  // Two rivals ride each course, so 20 courses allow at most 39 falls in total. A single ride may
  // have several.
  expect(falls).toBeLessThan(2 * HILL_COURSES.length);
});

type Steer = (bike: HillBike, slope: number) => BikeControls["lean"];

const throttleAlone: Steer = () => 0;

/** Leans forward uphill and back downhill until the bike is parallel to the slope. */
const leanWithSlope: Steer = ({ angle, wheels }, slope) => {
  // The slope is rise over run and the angle is in radians, hence the arctangent. With slope 0.5
  // and angle 0.6, pitch is about 0.6 − 0.46 = 0.14, so the bike leans forward.
  const pitch = angle - Math.atan(slope);
  // In the air the rider stays neutral, since leaning there would turn the bike.
  if (!wheels.some(({ contact }) => contact)) return 0;
  return slope > 0.3 && pitch > 0 ? -1 : slope < -0.3 && pitch < 0 ? 1 : 0;
};

/** Whether a bike on full throttle reaches `goal` without a fall. */
function reaches(course: HillCourse, steer: Steer, bike: HillBike, goal: number): boolean {
  // The limit is 120 seconds of riding in steps of 1/480 second, so a bike that gets stuck fails
  // instead of looping forever.
  for (let step = 0; step < 120 * 480 && frontReach(bike) < goal; step++) {
    // There is no ground over a gap; the slope then counts as level.
    const lean = steer(bike, terrainAt(course, bike.x)?.slope ?? 0);
    setControls(bike, { throttle: true, brake: false, lean });
    if (stepBike(bike, course, 1 / 480)) return false;
  }
  return frontReach(bike) >= goal;
}

it("finds the ground, gaps and the next feature at a position", () => {
  const course = courseById(10);
  const [gap] = course.gaps;
  const middle = (gap!.x0 + gap!.x1) / 2;
  expect([terrainAt(course, middle), floorAt(course, middle)]).toEqual([null, gap!.floor]);
  const beside = gap!.x1 + 1;
  // Away from gaps, the floor lies 20 m below the ground.
  expect(floorAt(course, beside)).toBeCloseTo(terrainAt(course, beside)!.height - 20);
  expect(terrainAt(course, -50)).toEqual({ height: 0, slope: 0 });
  // The height past the end depends on the course, so only the level slope is checked.
  expect(terrainAt(course, 9999)).toMatchObject({ slope: 0 });

  const [flip, kicker] = LESSON_COURSE.features;
  expect([flip!.kind, kicker!.kind]).toEqual(["flip", "kicker"]);
  expect(featureAhead(LESSON_COURSE, flip!.x1 - 1)).toBe(flip);
  // A feature ends at its `x1`: exactly there, the next one is already returned.
  expect(featureAhead(LESSON_COURSE, flip!.x1)).toBe(kicker);
  // The feature starts 20 m ahead, just outside the range of 19.
  expect(featureAhead(LESSON_COURSE, flip!.x0 - 20, 19)).toBeNull();
  // An unknown id falls back to course 1, while 0 is the lesson.
  expect([courseById(99).id, courseById(0)]).toEqual([1, LESSON_COURSE]);
  const { checkpoints } = courseById(1);
  expect(checkpoints.map(Math.round)).toEqual([108, 208, 306, 406, 506, 595, 695, 758]);
});
