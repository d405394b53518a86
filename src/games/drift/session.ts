import type { GameMove } from "@/runtime/rules/state";
import type { SoloSession } from "@/runtime/solo/soloGame";
import {
  crossFinish,
  type DriftCar,
  type Driving,
  isRunning,
  LANE,
  newCar,
  resolveContacts,
  type SeenCar,
  slipOf,
  stepCar,
} from "./car";
import { driveRival, trailSamplesDue } from "./rivals";
import { ROUTE_SEEDS, sampleRoad } from "./road";
import { carsOf, type DriftState, driverPlace, newDriftState } from "./state";

const MAX_STEP = 1 / 60 + 1e-8;
/** A rival counts as ahead or overtaken beyond this distance. */
const CLEAR = 24;
export const PASS_POINTS = 60;
export const PASS_SECONDS = 1.2;
const LINK = { length: 30, points: 20 };

/** Each start replaces the state object, so always read it through `state()`. */
export function DriftSession(saved: DriftState): SoloSession {
  let state = saved;
  let cars = carsOf(state);
  const input: Required<Driving> = { held: false, steering: 0, lane: 0, pace: 1 };
  /** The cars before the current step, reused to avoid allocations. */
  const before: SeenCar[] = [newCar(), newCar(), newCar()];
  const road = { center: 0, curvature: 0 };

  function cancelInput(): void {
    input.held = false;
    input.steering = 0;
    state.driftHeld = false;
  }

  function start(wanted: unknown): void {
    const isRoute = wanted === 0 || wanted === 1 || wanted === 2;
    const route = isRoute ? wanted : null;
    const next = (state.seed + Math.imul(state.runs + 1, 2654435761)) >>> 0 || 1;
    const fresh = newDriftState(isRoute ? ROUTE_SEEDS[wanted] : next, route);
    state = { ...fresh, ...recordsOf(state), runs: state.runs + 1, phase: "driving" };
    cars = carsOf(state);
    cancelInput();
  }

  function dispatch({ type, ...intent }: GameMove): void {
    if (type === "control" && state.phase === "driving") {
      if (typeof intent.held === "boolean") input.held = intent.held;
      const { steering } = intent;
      if (typeof steering === "number" && Math.abs(steering) <= 1) input.steering = steering;
    } else if (type === "tutorial" && typeof intent.done === "boolean") {
      state.tutorialDone = intent.done;
    } else if (type === "start" && state.phase !== "driving") {
      start(intent.route);
    } else if (type === "garage" && state.phase !== "driving") {
      state = { ...newDriftState(state.seed), ...recordsOf(state) };
      cars = carsOf(state);
    }
  }

  function advance(seconds: number): void {
    if (state.phase !== "driving" || !(seconds > 0 && seconds <= MAX_STEP)) return;
    for (let index = 0; index < cars.length; index++) copyCar(cars[index]!, before[index]!);
    const time = state.elapsed;
    stepCar(state, state.seed, input, seconds, before);
    for (let index = 0; index < state.rivals.length; index++) {
      const rival = state.rivals[index]!;
      if (!isRunning(rival)) continue;
      driveRival(state.seed, cars, rival, index, seconds);
      stepCar(rival, state.seed, rival, seconds, before);
    }
    state.impactSeq += resolveContacts(cars);
    state.elapsed += seconds;
    for (let index = 0; index < cars.length; index++) {
      crossFinish(cars[index]!, before[index]!.distance, time, seconds);
    }
    score(Math.max(0, state.distance - before[0]!.distance), seconds);
    if (state.retired) state.phase = "crashed";
    else if (state.finishedAt !== null) finish(state.finishedAt);
    if (state.phase !== "driving") cancelInput();
  }

  function score(gain: number, seconds: number): void {
    state.totalDistance += gain;
    const { center } = sampleRoad(state.seed, state.distance, road);
    const isOnRoad = Math.abs(state.x - center) < LANE;
    recordTrail();
    state.passFlash = Math.max(0, state.passFlash - seconds);
    for (let index = 0; index < state.rivals.length; index++) {
      const rival = state.rivals[index]!;
      if (!isRunning(rival)) continue;
      if (rival.distance - state.distance > CLEAR) state.chased[index] = true;
      const isPast = state.distance - rival.distance > CLEAR;
      const isClean = isOnRoad && state.contactCooldown === 0;
      if (!state.chased[index] || state.overtaken[index] || !isPast || !isClean) continue;
      state.overtaken[index] = true;
      state.passSeq += 1;
      state.passFlash = PASS_SECONDS;
      state.points += PASS_POINTS;
    }
    const drifts = input.held && isOnRoad && slipOf(state) > 0.045;
    state.points += gain * (drifts ? 1.5 : 0.3);
    if (!drifts) {
      state.driftChain = 0;
      return;
    }
    state.driftDistance = Math.min(6000, state.driftDistance + gain);
    state.driftChain += gain;
    if (state.driftChain < LINK.length) return;
    state.driftChain -= LINK.length;
    state.driftSeq += 1;
    state.points += LINK.points;
  }

  function recordTrail(): void {
    const { trail } = state;
    if (!trail) return;
    const due = 2 * trailSamplesDue(state.elapsed);
    while (trail.length < due) trail.push(Math.round(state.x), Math.round(state.distance));
  }

  function finish(time: number): void {
    state.phase = "finished";
    if (driverPlace(state) === 1) state.wins += 1;
    state.bestTime = Math.min(state.bestTime ?? time, time);
    const { route, trail, routeBests, routeClean, routeGhosts } = state;
    if (route === null) return;
    routeBests[route] = Math.min(routeBests[route] ?? time, time);
    if (state.impactSeq === 0) routeClean[route] = true;
    const isFastest = time < (routeGhosts[route]?.time ?? Infinity);
    if (trail?.length && isFastest) routeGhosts[route] = { time, trail: [...trail] };
  }

  cancelInput();
  return {
    state: () => state,
    snapshot: () => structuredClone(state),
    score: () => Math.floor(state.points),
    completed: () => state.phase === "crashed" || state.phase === "finished",
    canResume: () => state.phase === "driving",
    cancelInput,
    dispatch,
    advance,
  };
}

function copyCar(
  { x, distance, velocityHeading, finishedAt, retired }: DriftCar,
  seen: SeenCar,
): void {
  seen.x = x;
  seen.distance = distance;
  seen.velocityHeading = velocityHeading;
  seen.finishedAt = finishedAt;
  seen.retired = retired;
}

/** The values that outlast a race. */
export function recordsOf(state: DriftState) {
  const { totalDistance, runs, wins, bestTime, tutorialDone } = state;
  const { routeBests, routeClean, routeGhosts } = state;
  return {
    totalDistance,
    runs,
    wins,
    bestTime,
    tutorialDone,
    routeBests: [...routeBests],
    routeClean: [...routeClean],
    routeGhosts: [...routeGhosts],
  };
}
