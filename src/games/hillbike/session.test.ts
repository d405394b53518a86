/*
 * Tests the game through its session: moves are sent, time is advanced, and the state is compared.
 * Some tests ride whole races with recorded inputs, while others set fields of the live state to
 * reach a situation quickly. The tests of saves restore snapshots, both intact and damaged, and
 * check what is kept. Many expected values depend on the step length and time limits of the
 * simulation, so a change there can break them.
 */
import { describe, expect, it } from "vitest";
import type { GameMove } from "@/runtime/rules/state";
import type { SoloGame } from "@/runtime/solo/soloGame";
import { expectEveryMomentSaved } from "@/runtime/solo/testRuns";
import { createBike } from "./bike";
import { courseById, HILL_COURSES, LESSON_STRETCHES } from "./courses";
import { ghostPose, isGhostLine } from "./ghost";
import { createHillSession, openHillSession, restartHillSession } from "./session";
import {
  createHillState,
  type HillState,
  isCourseOpen,
  nextCourseToRide,
  racePlace,
} from "./state";
import { hold, STAR_RIDES, toGreen } from "./testRides";

/**
 * The returned state is the object that the session works on. Tests can therefore read results
 * from it, and change it between two calls, without taking a snapshot.
 */
function open(changes: Partial<HillState> = {}) {
  const state = Object.assign(createHillState(), changes);
  const session = createHillSession(state);
  const send = (type: string, values: object = {}) =>
    session.dispatch({ type, ...values } as GameMove);
  return { state, session, send };
}

const gas = { throttle: true, brake: false, lean: 0 };

/** Records with this many stars on each of the first courses. */
function won(courses: number, stars: number): HillState["records"] {
  // The place has to fit the stars, or the save would be refused: the bit with value 2 means a
  // win, so stars 1 gives place 2, and stars 3 or 7 give place 1.
  const result = { stars, completed: 1, bestTime: 60, bestPlace: stars & 2 ? 1 : 2, ghost: null };
  return createHillState().records.map((record, at) => (at < courses ? { ...result } : record));
}

it("completes a race from the start to the records, next to the ghost of the best time", () => {
  const { state, session, send } = open();
  send("start");
  session.advance(5);
  // One call simulates at most 0.1 seconds, so the clock is not at 5.
  expect([state.phase, state.clock]).toEqual(["lights", expect.closeTo(0.1)]);
  toGreen(session);
  for (const letter of STAR_RIDES[1]!) hold(session, letter);
  expect(state).toMatchObject({ phase: "finished", starsWon: 7, starsNew: 7, personalBest: true });
  const { bestTime, ghost } = state.records[0]!;
  // The record takes the interpolated finish time itself, so the two must be exactly equal.
  expect(bestTime).toBe(state.bikes[0].finishedAt);
  expect(isGhostLine(ghost, courseById(1).finish)).toBe(true);
  expect(ghostPose(ghost!, bestTime!, bestTime! / 2)!.x).toBeGreaterThan(300);
  // The ghost is gone as soon as its own time is over.
  expect(ghostPose(ghost!, bestTime!, bestTime!)).toBeNull();
  expect([session.score(), session.completed!(), session.canResume!()]).toEqual([3, true, false]);

  const saved = session.snapshot();
  // Opening a snapshot and saving it again must change nothing.
  expect(openHillSession(saved)!.snapshot()).toEqual(saved);

  // Repeating the same ride wins no new stars.
  send("start");
  toGreen(session);
  for (const letter of STAR_RIDES[1]!) hold(session, letter);
  expect(state).toMatchObject({ starsWon: 7, starsNew: 0, personalBest: false });
  // The second ride counts as completed, but an equal time is no personal best.
  expect(state.records[0]).toMatchObject({ completed: 2, bestTime });
});

// The second value is the time of the throttle in seconds from green, and the last one the
// expected boost.
it.each([
  ["before green", -0.2, { launch: 2 }, 0],
  ["at green", 0.3, { launch: 1 }, 0.8],
  ["late", 0.35, { launch: 3 }, 0],
])("rates a start as %s", (_, at, expected, boost) => {
  const { state, session, send } = open();
  send("start");
  // Green comes after 2.4 seconds. For 0.3 this makes 480 * 2.7 = 1296 single steps; subtracting
  // 0.5 keeps a rounding error from adding or losing one.
  for (let time = 0; time < 480 * (2.4 + at) - 0.5; time++) session.advance(1 / 480);
  send("control", gas);
  // The early throttle is only punished at green, so the lights have to run out first.
  if (at < 0) toGreen(session);
  expect(state).toMatchObject(expected);
  // No time passes after the throttle at 0.3, so the boost is still complete.
  expect(state.bikes[0].boost).toBe(boost);
  expect(state.bikes[0].wheelspin > 0).toBe(at < 0);
});

it("teaches a wheelie, a flip and a perfect landing, each on its own part of the course", () => {
  const { state, session, send } = open();
  send("lesson");
  const [player] = state.bikes;
  const [, flip, landing] = LESSON_STRETCHES;
  send("control", gas);
  // A player who does no wheelie has to repeat the stretch.
  while (player.checkpoint === 0) session.advance(1 / 120);
  // Leaves time to pass the end of the stretch, after which the player is back near the start with
  // the goal still open.
  session.advance(1 / 60);
  expect([player.x < 20, state.beat]).toEqual([true, 0]);

  // Sets the result instead of riding it. Each step reaches at most one goal, so every change
  // needs its own call to advance.
  player.bestWheelie = 3;
  session.advance(1 / 480);
  player.flips = 1;
  session.advance(1 / 480);
  expect(state.beat).toBe(2);
  // Puts the bike just before the end of the last stretch. Checkpoint 2 is needed because the
  // finish counts only after all checkpoints.
  Object.assign(player, createBike(courseById(0), landing!.until - 3, 12), { checkpoint: 2 });
  session.advance(0.1);
  session.advance(0.1);
  // Without a perfect landing the lesson goes on, and the player is back near the beginning of the
  // last stretch.
  expect([state.phase, player.x < flip!.until + 5]).toEqual(["intro", true]);

  // This has to come after the repeat, which sets a new mark for the landings that count.
  player.cleanSeq += 1;
  session.advance(1 / 480);
  Object.assign(player, createBike(courseById(0), landing!.until - 3, 12), { checkpoint: 2 });
  for (let time = 0; time < 5; time++) session.advance(0.1);
  expect(state).toMatchObject({ phase: "garage", tutorialDone: true, beat: 3 });
});

describe("courses", () => {
  // Five finished courses with one star each are not enough for course 8, but seven are. Course 21
  // stays closed even with all stars, because there are only 20.
  it.each<[number, number, number, boolean]>([
    [0, 0, 1, true],
    [0, 0, 2, false],
    [1, 1, 2, true],
    [5, 1, 8, false],
    [7, 1, 8, true],
    [14, 1, 15, true],
    [20, 7, 21, false],
  ])("with %d finished at stars %d, course %d is open: %s", (courses, stars, id, isOpen) => {
    expect(isCourseOpen(won(courses, stars), id)).toBe(isOpen);
  });

  it("can't be selected while locked, and lead to the next one", () => {
    const { state, send } = open({ records: won(3, 1) });
    // Course 5 is locked and 21 doesn't exist. Course 4 would be open, but not as a string.
    for (const course of [5, 21, "4", null]) {
      send("start", { course });
      send("choose", { course });
    }
    expect([state.phase, state.selectedCourseId]).toEqual(["garage", 1]);
    expect(nextCourseToRide(state)).toBe(4);
    // With everything won there is no next course, and the last one is offered.
    expect(nextCourseToRide({ ...state, records: won(20, 7) })).toBe(20);
    send("start", { course: 4 });
    expect([state.phase, state.courseId]).toEqual(["lights", 4]);
  });
});

it("in a tie, the player gets the better place", () => {
  const { state, send } = open();
  send("start");
  expect(racePlace(state)).toBe(3);
  const [player, careful, daring] = state.bikes;
  // A lead of 0.05 still counts as a tie. Only the rival who has finished is ahead, which gives
  // place 2.
  careful.x = player.x + 0.05;
  daring.finishedAt = 60;
  expect(racePlace(state)).toBe(2);
  // Finishing 0.004 seconds later is a tie as well, so the player gets place 1.
  player.finishedAt = 60.004;
  expect(racePlace(state)).toBe(1);
});

/** `RIDES=50` rides each course fifty times, which takes some minutes. */
const RIDES = Number(process.env.RIDES ?? 1);
const COURSES = process.env.RIDES ? HILL_COURSES.map(({ id }) => id) : [1, 6, 10, 12, 15, 20];

describe("saves", () => {
  const ride = (random: () => number): GameMove | null => {
    // Often no move is made, so that controls are also held for a while. A lean of 0 is three
    // times as likely as either side.
    if (random() < 0.4) return null;
    const lean = [-1, 0, 0, 0, 1][Math.floor(random() * 5)];
    return { type: "control", throttle: random() < 0.9, brake: random() < 0.1, lean };
  };

  it("can be restored from every moment of races, falls and lessons", () => {
    // One star on each course opens them all, so any of them can be started.
    const fresh = { ...createHillState(), records: won(20, 1) };
    const createSession = (saved: unknown = fresh) => openHillSession(saved);
    const lesson = { type: "lesson" };
    const races = COURSES.map((course) => ({ type: "start", course }));
    for (const begin of [lesson, ...races]) {
      const game = { createSession, begin: [begin] } as unknown as SoloGame;
      expectEveryMomentSaved(game, { runs: RIDES, seconds: 40, act: ride, every: 61 });
    }
  });

  it("keep the progress if the ride can't be restored", () => {
    const { state, session, send } = open({ records: won(3, 7), coached: true });
    send("start", { course: 2 });
    toGreen(session);
    hold(session, "g");
    const saved = session.snapshot();
    // Each change damages only the ride, in a way that a different part of the check has to
    // notice. The three extra numbers form a complete sample, so only the length gives the line
    // away.
    const damaged: [string, Partial<HillState>][] = [
      ["a line of another length", { line: [...saved.line!, 1, 2, 3] }],
      [
        "a bike beyond the course",
        { bikes: [{ ...saved.bikes[0], x: 9999 }, ...saved.bikes.slice(1)] as never },
      ],
      ["courses laid anew since", { courseVersion: 3 as never }],
      ["a time that is no number", { elapsed: Number.NaN }],
    ];
    for (const [name, changes] of damaged) {
      const opened = openHillSession({ ...saved, ...changes })!.state();
      expect(opened, name).toMatchObject({ phase: "garage", coached: true, selectedCourseId: 2 });
      expect(opened.records, name).toEqual(state.records);
    }
    // A bad ghost costs neither the record nor the ride. It becomes null, which is what the
    // records had before.
    const ghostly = structuredClone(saved);
    ghostly.records[0]!.ghost = [1, 2];
    expect(openHillSession(ghostly)!.state()).toMatchObject({
      phase: "racing",
      records: state.records,
    });
  });

  it("are refused if the progress is damaged", () => {
    const { session } = open({ records: won(1, 1) });
    const saved = session.snapshot();
    const [first, ...others] = saved.records;
    // The record has one star and place 2. Stars 8 is out of range, stars 3 claims a win, and the
    // other two contradict the finished ride.
    for (const change of [{ stars: 8 }, { stars: 3 }, { completed: 0 }, { bestTime: null }]) {
      const records = [{ ...first, ...change }, ...others];
      expect(openHillSession({ ...saved, records }), JSON.stringify(change)).toBeNull();
    }
  });

  it("of the first version keep the lesson, and report that their records were dropped", () => {
    // The record was completed twice, which is why its loss has to be reported.
    const old = { version: 1, seed: 5, tutorialDone: true, records: [{ completed: 2 }] };
    const { records, ...state } = openHillSession(old)!.state();
    expect(state).toMatchObject({ seed: 5, tutorialDone: true, coached: true, retired: true });
    expect(records.every(({ stars }) => stars === 0)).toBe(true);
  });

  it("keep all progress in a new run", () => {
    const { session, send } = open({ records: won(3, 7), tutorialDone: true });
    send("start", { course: 3 });
    // The restart happens in the middle of a ride. The ride is given up, but the chosen course
    // stays selected.
    const again = restartHillSession(session.snapshot())!.state();
    expect(again).toMatchObject({ phase: "garage", tutorialDone: true, selectedCourseId: 3 });
    expect(again.records).toEqual(session.state().records);
  });
});
