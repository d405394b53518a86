/*
 * Judges a course by simulation alone, without drawing or a real clock. Both halves start from a
 * state taken to the green light: one replays the course under many seeds and watches the two
 * computer riders, the other searches for inputs for the player. Bikes sit in a fixed order, the
 * player first, then the careful and the daring rival. The simulation changes states in place, so
 * the search copies what it changes before it tries each input.
 */
import type { HillBike } from "../src/games/hillbike/bike";
import { challengeMet, challengeValue } from "../src/games/hillbike/challenge";
import type { HillCourse } from "../src/games/hillbike/course";
import { courseById } from "../src/games/hillbike/courses";
import { createHillSession } from "../src/games/hillbike/session";
import { createHillState, type HillState, startCourse } from "../src/games/hillbike/state";
import { HELD, hold, toGreen } from "../src/games/hillbike/testRides";

/*
 * Helps to design hill bike courses: `npx tsx bench/hillCourses.ts 14` prints how the rivals do on
 * a course, and the inputs of a ride that wins its third star, for the test of the courses.
 */

const SEEDS = 40;
const MAX_SECONDS = 150;
const MAX_RIDES = 160;

/** Times and crashes of both rivals, and the feature that causes most crashes. */
function measureRivals(course: HillCourse): string {
  const times: number[][] = [[], []];
  const falls = [0, 0];
  const thrownAt = new Map<string, number>();
  for (let seed = 1; seed <= SEEDS; seed++) {
    // The loop below reads `bikes` after each step, so the session gets this same array rather
    // than a copy.
    const { bikes, ...state } = atGreen(course.id, seed * 977);
    const session = createHillSession({ ...state, bikes });
    const seen = [0, 0];
    const isRiding = ({ finishedAt }: HillBike) => finishedAt === null;
    // At most 150 * 120 = 18,000 steps; ends sooner once both rivals have finished.
    for (let time = 0; time < MAX_SECONDS * 120 && bikes.slice(1).some(isRiding); time++) {
      session.advance(1 / 120);
      bikes.slice(1).forEach((bike, at) => {
        // A changed count marks the step of a crash, while the bike is still near the place that
        // caused it.
        if (bike.crashes === seen[at]) return;
        seen[at] = bike.crashes;
        // Relies on features being sorted by `x0`: with starts at 10, 40 and 90, a crash at 55
        // counts for the one at 40.
        const feature = course.features.findLast(({ x0 }) => x0 <= bike.x);
        const place = `${feature?.kind} at ${Math.round(feature?.x0 ?? 0)} m`;
        thrownAt.set(place, (thrownAt.get(place) ?? 0) + 1);
      });
    }
    bikes.slice(1).forEach(({ finishedAt, crashes }, at) => {
      // Rides that don't finish are left out of the mean time, but their falls still count.
      if (finishedAt !== null) times[at]!.push(finishedAt);
      falls[at]! += crashes;
    });
  }
  const worst = [...thrownAt].sort((a, b) => b[1] - a[1])[0] ?? ["nothing", 0];
  const lines = ["careful", "daring"].map((name, at) => {
    const mean = times[at]!.reduce((sum, time) => sum + time, 0) / times[at]!.length;
    const perRide = (falls[at]! / SEEDS).toFixed(2);
    return `${name}: ${times[at]!.length} of ${SEEDS} finish in ${mean.toFixed(1)} s, ${perRide} falls a ride`;
  });
  return [...lines, `${worst[0]} throws ${worst[1]} of ${2 * SEEDS}`].join("; ");
}

interface Ride {
  held: string;
  state: HillState;
  worth: number;
}

/**
 * Beam search: extends the best rides by every possible input, and keeps the best of those that
 * differ.
 */
function findStarRide(course: HillCourse): string | null {
  const { kind, target } = course.challenge;
  // These two kinds give no partial progress, so distance and boost alone rank their rides.
  const isCounted = kind !== "time" && kind !== "clean";
  const start = atGreen(course.id);
  // `rideOn` hands the same two rivals to every branch, so marking them once holds for the whole
  // search.
  for (const rival of start.bikes.slice(1)) rival.finishedAt = 0;
  let rides: Ride[] = [{ held: "", state: { ...start, line: null }, worth: 0 }];
  for (let time = 0; time < MAX_SECONDS * 5 && rides.length > 0; time++) {
    const next = new Map<string, Ride>();
    for (const { held, state } of rides) {
      for (const letter of Object.keys(HELD)) {
        const after = rideOn(state, letter);
        const [bike] = after.bikes;
        if (bike.crash) continue;
        const ride = { held: held + letter, state: after, worth: worthOf(after) };
        if (bike.finishedAt !== null) {
          // All rides in a round have equally many letters, so the first success is also among the
          // shortest. A finish without the star is a dead end.
          if (challengeMet(course, bike, after.popped)) return ride.held;
          continue;
        }
        const kept = next.get(likenessOf(after));
        if (!kept || ride.worth > kept.worth) next.set(likenessOf(after), ride);
      }
    }
    rides = [...next.values()].sort((a, b) => b.worth - a.worth).slice(0, MAX_RIDES);
  }
  return null;

  function shareDone({ bikes: [bike], popped, elapsed }: HillState): number {
    return isCounted ? challengeValue(course, bike, popped, elapsed) / target : 0;
  }

  /** Distance in metres, plus progress towards the star converted to metres. */
  function worthOf(state: HillState): number {
    const [bike] = state.bikes;
    // Halfway to a target of 3 is worth 0.5 * 60 * 3 = 90 m. The caps limit this bonus to 300 m.
    return bike.x + bike.boost + Math.min(1, shareDone(state)) * 60 * Math.min(target, 5);
  }

  function likenessOf(state: HillState): string {
    const [{ angle, vx, y, airborne, spin }] = state.bikes;
    // Rounding puts speeds of 7.2 and 8.4 in the same group, 4. Spin matters only in the air,
    // where the 9 sets it apart from riding on the ground.
    const pose = [angle / 0.5, vx / 2, y / 1.5, airborne > 0.1 ? 9 + spin / 1.5 : 0];
    return [Math.floor(shareDone(state) * 8), ...pose.map(Math.round)].join();
  }
}

function atGreen(id: number, seed?: number): HillState {
  const state = createHillState(seed);
  startCourse(state, id, "race");
  toGreen(createHillSession(state));
  return state;
}

function rideOn(from: HillState, letter: string): HillState {
  const [player, careful, daring] = from.bikes;
  const records = from.records.map((record) => ({ ...record }));
  const state: HillState = { ...from, records, bikes: [copyOf(player), careful, daring] };
  const session = createHillSession(state);
  // A new session clears the held controls, after which the throttle would count as newly pressed.
  Object.assign(state.bikes[0].controls, player.controls);
  hold(session, letter);
  return state;
}

function copyOf(bike: HillBike): HillBike {
  // Wheels and controls are nested objects, which a plain spread would share between branches.
  const [rear, front] = bike.wheels;
  return { ...bike, wheels: [{ ...rear }, { ...front }], controls: { ...bike.controls } };
}

for (const id of process.argv.slice(2).map(Number)) {
  const course = courseById(id);
  console.log(`${id}, ${course.skill}: ${measureRivals(course)}`);
  console.log(`  ${id}: "${findStarRide(course)}",`);
}
