/*
 * Rides real bikes over small courses built from step strings, and checks the state left behind by
 * `stepBike`. `rideFor` repeats the fixed time step until a crash or the end of the time, while
 * `flying` prepares a bike in mid-air for the landing tests. Only the conversion of stunts into
 * points is tested without riding.
 */
import { expect, it } from "vitest";
import { createBike, type HillBike, neutralControls, setControls } from "./bike";
import type { SurfaceKind } from "./course";
import { stepBike } from "./physics";
import { bankStunt } from "./stunts";
import { buildCourse } from "./track";

const STEP = 1 / 480;
const courseOf = (steps: string) =>
  buildCourse(1, {
    environment: "forest",
    skill: "test",
    rivalSkill: 0,
    challenge: { kind: "clean", target: 0 },
    steps,
  });
const flat = courseOf("flat 400");
const gas = { throttle: true, brake: false, lean: 0 } as const;

/**
 * Has to stop at the first crash, because `stepBike` returns null for a bike that has already
 * crashed and the reason would be lost.
 */
function rideFor(bike: HillBike, seconds: number, course = flat): string | null {
  for (let time = 0; time < seconds; time += STEP) {
    const crash = stepBike(bike, course, STEP);
    if (crash) return crash.reason;
  }
  return null;
}

function flying(changes: Partial<HillBike>): HillBike {
  const bike = createBike(flat, 50, 10);
  // With both contacts cleared, the first step counts as continued flight and not as a take-off.
  for (const wheel of bike.wheels) wheel.contact = false;
  return Object.assign(bike, { airborne: 1, ...changes });
}

it("the bike rests on its springs", () => {
  const bike = createBike(flat);
  const { x, y } = bike;
  rideFor(bike, 3);
  expect([bike.x, bike.y, bike.angle]).toEqual([x, y, 0].map((value) => expect.closeTo(value, 3)));
});

it("accelerates depending on the ground, and not with the brake or a spinning wheel", () => {
  const speedAfter = (surface: SurfaceKind | null, changes: Partial<HillBike> = {}) => {
    const course = surface ? courseOf(`surface ${surface} 200`) : flat;
    const bike = Object.assign(createBike(course, 40), changes);
    setControls(bike, { ...gas, ...changes.controls });
    rideFor(bike, 3, course);
    return bike.vx;
  };
  const speeds = (["boost", null, "mud", "ice"] as const).map((surface) => speedAfter(surface));
  expect(speeds).toEqual(speeds.toSorted((a, b) => b - a));
  // Sorting alone would also accept equal speeds, so the four rounded results must differ as well.
  expect(new Set(speeds.map(Math.round)).size).toBe(4);
  // The wheelspin of 5 s outlasts the ride of 3 s, so the engine gives no drive at all.
  expect(speedAfter(null, { wheelspin: 5 })).toBeCloseTo(0, 1);
  expect(speedAfter(null, { controls: { ...neutralControls(), brake: true } })).toBeCloseTo(0, 1);
});

// The columns are name, held angle, held vertical speed, changes to the bike and expected state.
// The two cases with a turn enclose the tolerance for a flip: 1.1 rad short of a full turn still
// counts, 1.3 rad short does not.
it.each<[string, number, number, Partial<HillBike>, object]>([
  ["along the ground", 0.1, 0, {}, { grade: 0, cleanSeq: 1, crash: null }],
  ["a little off it", 0.3, 0, {}, { grade: 1, cleanSeq: 0, crash: null }],
  ["far off it", 0.8, 0, { combo: 3 }, { grade: 2, combo: 1, charge: 0, crash: null }],
  ["hard", 0, -10, {}, { grade: 1, heavySeq: 1, crash: null }],
  ["harder than a bike can bear", 0, -17, {}, { crash: "impact" }],
  ["on its nose", -1.3, 0, {}, { crash: "impact" }],
  ["after a turn", 0, 0, { spin: 2 * Math.PI - 1.1 }, { flips: 1, lastFlips: 1, grade: 0 }],
  ["after a turn forward", 0, 0, { spin: 1.2 - 2 * Math.PI }, { flips: 1, lastFlips: -1 }],
  ["before the turn is done", 0, 0, { spin: 2 * Math.PI - 1.3 }, { flips: 0, lastFlips: 0 }],
])("rates a landing %s", (_, angle, vy, changes, expected) => {
  // A vertical speed of 0 in the table means that the bike starts falling at 3 and gravity does
  // the rest; other values are held until the landing.
  const bike = flying({ angle, omega: 0, vy: vy || -3, ...changes });
  // Keeps angle and speed constant until the bike lands.
  while (bike.landingSeq === 0 && !bike.crash) {
    bike.angle = angle;
    bike.omega = 0;
    if (vy) bike.vy = vy;
    stepBike(bike, flat, STEP);
  }
  expect(bike).toMatchObject(expected);
});

it("converts stunts into boost and points, depending on the landing", () => {
  // Each bike starts with a charge of 2. Grade 0 turns all of it into boost, grade 1 half and
  // grade 2 none, and the charge is used up in each case.
  const banked = (grade: 0 | 1 | 2, combo: number, stunt: [number, number, number]) => {
    const bike = Object.assign(createBike(flat), { charge: 2, combo });
    bankStunt(bike, grade, ...stunt);
    return [bike.boost, bike.style, bike.charge];
  };
  expect(banked(0, 1, [1, 0.9, 0])).toEqual([2, 150, 0]);
  expect(banked(0, 1, [1, 1, 0])).toEqual([2, 190, 0]);
  expect(banked(1, 2, [-1, 0, 0])).toEqual([1, 340, 0]);
  expect(banked(2, 2, [0, 0, 3.4])).toEqual([0, 24, 0]);
});

it("scores a wheelie when the front wheel lands, and a rider who leans back too long falls", () => {
  const bike = createBike(flat, 20, 7);
  setControls(bike, { ...gas, lean: 1 });
  // Leaning back this briefly lifts the front wheel but lets it come down again. Leaning for up to
  // 5 s, as below, tips the bike over.
  rideFor(bike, 0.35);
  setControls(bike, gas);
  expect(rideFor(bike, 2)).toBeNull();
  expect(bike.bestWheelie).toBeGreaterThan(5);
  expect(bike).toMatchObject({ wheelie: 0, stuntSeq: 1, grade: 0, lastWheelie: bike.bestWheelie });

  setControls(bike, { ...gas, lean: 1 });
  expect(rideFor(bike, 5)).toBe("head");
  expect(bike).toMatchObject({ boost: 0, charge: 0, combo: 1, wheelie: 0 });
});

it("the bike can fall into gaps and off both ends", () => {
  const gap = courseOf("gap 1.2 20 30 0, flat 30");
  expect(rideFor(createBike(gap, 30, 9), 10, gap)).toBe("fall");
  expect(rideFor(createBike(flat, flat.end - 3, 12), 3)).toBe("fall");
  // Rolls backwards from 0 and has to pass the limit at -5 within the 3 s.
  expect(rideFor(Object.assign(createBike(flat, 0), { vx: -8 }), 3)).toBe("fall");
});
