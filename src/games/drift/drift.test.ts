// @vitest-environment happy-dom
import { expect, it } from "vitest";
import { expectEveryMomentSaved } from "@/runtime/solo/testRuns";
import { DRIFT_READY, newCar, releaseDrift, resolveContacts, stepCar } from "./car";
import { sampleGhost } from "./rivals";
import { environmentAt, hashUnit, knotOffset, sampleRoad } from "./road";
import { readDriftState } from "./savedState";
import { DriftSession } from "./session";
import solo from "./solo";
import { type DriftState, driverPlace, newDriftState } from "./state";

const STEP = 1 / 120;

/** Drifts through bends and releases as soon as the boost is ready. */
function driftWell({ seed, distance, driftCharge }: DriftState): boolean {
  // Looks a little ahead, so that the drift begins before the bend does.
  const { curvature } = sampleRoad(seed, distance + 30);
  return Math.abs(curvature) > 0.0004 && driftCharge < DRIFT_READY;
}

/**
 * Opens a session on a new state with `changes` laid over it, and returns helpers to play it.
 */
function open(changes: Partial<DriftState> = {}) {
  const session = DriftSession({ ...newDriftState(), ...changes });
  const state = () => session.state() as DriftState;
  const send = (type: string, more: object = {}) => session.dispatch({ type, ...more });
  const drive = (seconds = 200, holds = driftWell) => {
    // Limits the race time, so a run that never finishes still ends the loop.
    const until = state().elapsed + seconds;
    while (state().phase === "driving" && state().elapsed < until) {
      // Decides anew before each step, so letting go takes effect one step after the charge is
      // ready.
      send("control", { held: holds(state()), steering: 0 });
      session.advance!(STEP);
    }
    return state();
  };
  return { session, state, send, drive };
}

it("builds the same road on every device", () => {
  // Exact values, because saved seeds, best times and ghosts only make sense on an unchanged road.
  expect([0, 2].map((index) => hashUnit(731927, index).toFixed(6))).toEqual([
    "0.869636",
    "0.004724",
  ]);
  const knots = [0, 1, 2, 3, 4, 5, 6].map((knot) => Number(knotOffset(147, knot).toFixed(3)));
  expect(knots).toEqual([0, 0, 21.522, 28.051, 6.021, -47.79, -14.177]);
  // Knots are 460 apart, and the road passes exactly through them.
  expect(sampleRoad(147, 4 * 460).center).toBe(knotOffset(147, 4));
  expect(sampleRoad(147, 4.5 * 460).curvature).toBeCloseTo(0);
  // The change to the next surroundings starts at 1610, is half done at 1725 and complete at 1840.
  expect([1610, 1725, 1840].map((distance) => environmentAt(distance, 2))).toEqual([
    { from: 2, to: 0, blend: 0 },
    { from: 2, to: 0, blend: 0.5 },
    { from: 0, to: 1, blend: 0 },
  ]);
});

it("gives a boost only for a charged drift, and not before the previous one has cooled down", () => {
  const release = (changes: object) => {
    // This car just meets every condition; each case below then breaks one of them.
    const car = { ...newCar(), driftHeld: true, driftCharge: 0.65, ...changes };
    releaseDrift(car);
    return [car.boostSeq, car.boostSeconds, car.boostCooldown, car.driftCharge];
  };
  expect(release({})).toEqual([1, 1.35, 3, 0]);
  expect(release({ driftCharge: 0.64 })).toEqual([0, 0, 0, 0]);
  // A refused boost leaves the old cooldown running but still uses up the charge.
  expect(release({ boostCooldown: 0.1 })).toEqual([0, 0, 0.1, 0]);
  expect(release({ contactCooldown: 0.1 })).toEqual([0, 0, 0, 0]);
});

it("uses a full slipstream when the car pulls out, and loses a partial one slowly", () => {
  const driving = { held: false, steering: 0, lane: 0, pace: 1 };
  const behind = { ...newCar(), speed: 150, distance: 100 };
  const pull = (x: number, draftCharge: number) => {
    const car = { ...behind, draftCharge };
    // The other car is 100 ahead, within the slipstream's 58 to 180. At 40 to the side the car has
    // pulled out, at 10 it is still behind.
    stepCar(car, 147, driving, STEP, [{ ...newCar(x), distance: 200 }]);
    return [car.boostKind, Number(car.draftCharge.toFixed(3))];
  };
  expect(pull(40, 1)).toEqual(["draft", 0]);
  // One step drains 0.8 / 120, about 0.007.
  expect(pull(40, 0.9)).toEqual(["none", 0.893]);
  // One step in the slipstream adds 1 / (1.1 × 120), about 0.008.
  expect(pull(10, 0.9)).toEqual(["none", 0.908]);
});

it("pushes cars apart, and slows them down once per contact", () => {
  // The first two are 24 apart but 28 wide. The overlap of 4, plus 0.01, is shared, so each moves
  // 2.005.
  const cars = [newCar(0), newCar(24), newCar(500)].map((car) => ({ ...car, speed: 100 }));
  expect(resolveContacts(cars)).toBe(1);
  expect(cars.map(({ x, speed }) => [x, Math.round(speed)])).toEqual([
    [-2.005, 82],
    [26.005, 82],
    [500, 100],
  ]);
  // They overlap again, but the cooldown still runs: they are parted without a new hit or loss of
  // speed.
  cars[1]!.x = 22;
  expect(resolveContacts(cars)).toBe(0);
  expect(Math.round(cars[0]!.speed)).toBe(82);
});

it("a car that stays off the road crashes", () => {
  const { drive, state } = open({ phase: "driving" });
  // Too far out to steer back within the 0.75 seconds that a car may stay off the road.
  state().x = 400;
  expect(drive(5).phase).toBe("crashed");
  expect(state().elapsed).toBeCloseTo(0.75, 1);
});

it("races against the ghost of the best run on a fixed route, and keeps the records", () => {
  const { send, drive, state } = open();
  send("start", { route: 0 });
  const first = drive();
  expect([first.phase, first.seed, first.route]).toEqual(["finished", 147, 0]);
  const time = first.finishedAt!;
  expect(time).toBeGreaterThan(30);
  expect([first.bestTime, first.routeBests[0], first.routeGhosts[0]!.time]).toEqual([
    time,
    time,
    time,
  ]);
  expect(first.routeClean[0]).toBe(first.impactSeq === 0);
  expect(first.wins).toBe(driverPlace(first) === 1 ? 1 : 0);
  send("start", { route: 0 });
  // Never drifting is slower, so the run is counted but the best time and ghost stay.
  const slow = drive(200, () => false);
  expect(slow.finishedAt).toBeGreaterThan(time);
  expect([slow.routeBests[0], slow.routeGhosts[0]!.time, slow.runs]).toEqual([time, time, 2]);
  // There are only routes 0 to 2, so this is a free race: no route, no trail, and the records stay
  // untouched.
  send("start", { route: 3 });
  expect([state().route, state().trail, state().routeBests[0]]).toEqual([null, null, time]);
  // Has no effect during a race; the same action works after it.
  send("garage");
  expect(state().phase).toBe("driving");
  drive();
  send("garage");
  expect([state().phase, state().routeBests[0], state().runs]).toEqual(["garage", time, 3]);
  expect(readDriftState(state())).toEqual(state());
});

it("can be won by drifting well, and is lost by doing nothing", () => {
  const placeOn = (route: number, holds?: typeof driftWell) => {
    const { send, drive } = open();
    send("start", { route });
    return driverPlace(drive(200, holds));
  };
  // Also guards the balance: changed numbers for cars or rivals can shift these places.
  expect([0, 1, 2].map((route) => placeOn(route))).toEqual([1, 1, 1]);
  expect([0, 1, 2].map((route) => placeOn(route, () => false))).toEqual([3, 3, 3]);
});

it("follows a ghost's recorded line to its end", () => {
  // Sample n has x = n and distance 100 × (n + 1), and belongs to the time 0.25 × (n + 1).
  const trail = Array.from({ length: 10 }, (_, sample) => [sample, 100 * (sample + 1)]).flat();
  const ghost = { time: 3.2, trail };
  const at = (time: number) => sampleGhost(ghost, time);
  // Before the first sample the ghost comes from 0, so half a sample step gives half of 100.
  expect(at(0.125)).toEqual({ x: 0, distance: 50, finished: false });
  expect(at(1)).toEqual({ x: 3, distance: 400, finished: false });
  // The samples end at 2.5 seconds. From there the ghost moves evenly to the finish, and 2.85 is
  // halfway to 3.2.
  expect(at(2.85)!.distance).toBeCloseTo(3500);
  expect(at(3.2)!.finished).toBe(true);
  // 960 numbers are 480 pairs, the maximum, which covers 120 seconds; at 125 the place is unknown.
  const long = { time: 130, trail: Array(960).fill(1) };
  expect(sampleGhost(long, 125)).toBeNull();
});

it("the first race has a road of its own", () => {
  const { send, state } = open();
  send("start");
  expect([state().seed, state().phase]).toEqual([2655167688, "driving"]);
  // A start during a race is ignored, so the route stays null.
  send("start", { route: 1 });
  expect(state().route).toBeNull();
});

it("refuses impossible saves, and accepts those from before there were routes", () => {
  const { session, send, drive } = open();
  send("start", { route: 1 });
  drive(5);
  // Goes through JSON, as a stored save would.
  const saved = JSON.parse(JSON.stringify(session.snapshot()));
  expect(readDriftState(saved)).toEqual(session.state());
  const [rival, other] = saved.rivals;
  const rivals = [{ ...rival, more: 1 }, other];
  // Unknown fields are dropped, in the state and in a rival.
  expect(readDriftState({ ...saved, rivals, more: 1 })).toEqual(session.state());
  // Each change contradicts the rest of the save, such as a trail one sample too short for the
  // elapsed time.
  for (const change of [
    { passSeq: 1, overtaken: [false, false] },
    { phase: "garage" },
    { seed: 32 },
    { trail: saved.trail.slice(2) },
    { routeGhosts: [null, { time: 40, trail: [0, 0] }, null] },
    { rivals: [{ ...rival, vehicle: 1 }, other] },
  ]) {
    // The second argument names the change in the message if a bad save is accepted.
    expect(readDriftState({ ...saved, ...change }), JSON.stringify(change)).toBeNull();
  }
  // Takes out the route fields, as in a save from before there were routes.
  const { route, routeBests, routeClean, trail, routeGhosts, ...old } = saved;
  expect(readDriftState(old)).toMatchObject({ route: null, routeBests: [null, null, null] });
});

it("can be restored at every moment of a race", () => {
  expectEveryMomentSaved(solo, {
    runs: 6,
    seconds: 60,
    every: 29,
    // Random input, with steering spread over -1 to 1, reaches states that careful driving would
    // miss.
    act: (random) => ({ type: "control", held: random() < 0.5, steering: 2 * random() - 1 }),
  });
});
