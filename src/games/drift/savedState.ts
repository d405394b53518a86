import {
  between,
  exactly,
  fields,
  integer,
  isFlag,
  listOf,
  nullOr,
  oneOf,
  where,
} from "@/core/checks";
import { isRecord } from "@/core/isRecord";
import { pick } from "@/runtime/rules/views";
import {
  BOOST_COOLDOWN,
  CONTACT_COOLDOWN,
  DRIFT_BOOST_SECONDS,
  type DriftCar,
  STEEPEST,
  TOP_SPEED,
} from "./car";
import { REACTION_SPREAD, RIVALS, TRAIL_MAX, trailSamplesDue, WIDEST_LANE } from "./rivals";
import { FINISH_DISTANCE, ROUTE_SEEDS } from "./road";
import { carsOf, type DriftState, newDriftState } from "./state";

const MILLION = 1_000_000;
const BILLION = 1_000_000_000;

/** Returns a copy of the saved state, or null if the rules can't produce it. */
export function readDriftState(value: unknown): DriftState | null {
  if (!isRecord(value)) return null;
  // Defaults for saves from before there were fixed routes.
  const { route, routeBests, routeClean, trail, routeGhosts } = newDriftState();
  const noRoutes = { route, routeBests, routeClean, trail, routeGhosts };
  const saved: unknown = { ...noRoutes, ...structuredClone(value) };
  if (!isState(saved) || !isPossibleRace(saved) || !hasPossibleRoutes(saved)) return null;
  const [first, second] = saved.rivals;
  return { ...pick(saved, STATE), rivals: [pick(first, RIVAL), pick(second, RIVAL)] };
}

const isTally = integer(0, MILLION);
const isAngle = between(-STEEPEST, STEEPEST);
const isCharge = between(0, 1);
const isTime = between(1, MILLION);

const CAR = {
  x: between(-1000, 1000),
  distance: between(0, FINISH_DISTANCE),
  heading: isAngle,
  velocityHeading: isAngle,
  speed: between(0, TOP_SPEED),
  offRoadSeconds: between(0, 1),
  contactCooldown: between(0, CONTACT_COOLDOWN),
  finishedAt: nullOr(between(0, MILLION)),
  retired: isFlag,
  driftCharge: isCharge,
  driftHeld: isFlag,
  draftCharge: isCharge,
  boostSeconds: between(0, DRIFT_BOOST_SECONDS),
  boostCooldown: between(0, BOOST_COOLDOWN),
  boostSeq: isTally,
  boostKind: oneOf("none", "drift", "draft"),
};

const RIVAL = {
  ...CAR,
  vehicle: integer(0, 2),
  reaction: between(0, 1),
  decisions: integer(0, 10 * MILLION),
  lane: between(-WIDEST_LANE, WIDEST_LANE),
  held: isFlag,
  pace: between(0.9, 1),
};

/** The values for x and distance alternate. */
const isTrail = where(
  listOf(integer(-1000, FINISH_DISTANCE), 0, 2 * TRAIL_MAX),
  (trail) =>
    trail.length % 2 === 0 &&
    trail.every((place, index) => (index % 2 === 0 ? place <= 1000 : place >= 0)),
);

const isGhost = exactly({ time: isTime, trail: where(isTrail, ({ length }) => length > 0) });

const STATE = {
  ...CAR,
  phase: oneOf("garage", "driving", "crashed", "finished"),
  seed: integer(1, 2 ** 32 - 1),
  points: between(0, BILLION),
  driftDistance: between(0, FINISH_DISTANCE),
  driftChain: between(0, 30),
  driftSeq: isTally,
  impactSeq: isTally,
  passSeq: isTally,
  passFlash: between(0, 1.2),
  chased: listOf(isFlag, 2),
  overtaken: listOf(isFlag, 2),
  elapsed: between(0, MILLION),
  totalDistance: between(0, BILLION),
  runs: isTally,
  wins: isTally,
  bestTime: nullOr(isTime),
  vehicle: oneOf(1),
  environment: integer(0, 2),
  tutorialDone: isFlag,
  route: nullOr(integer(0, 2)),
  routeBests: listOf(nullOr(isTime), 3),
  routeClean: listOf(isFlag, 3),
  trail: nullOr(isTrail),
  routeGhosts: listOf(nullOr(isGhost), 3),
  rivals: listOf(fields(RIVAL), 2),
};
const isState = fields(STATE);

function isPossibleRace(state: DriftState): boolean {
  const { phase, elapsed, distance, chased, overtaken, rivals } = state;
  return (
    carsOf(state).every((car) => isPossibleCar(car, elapsed)) &&
    rivals.every((rival, index) => {
      const { vehicle, reaction } = RIVALS[index]!;
      return rival.vehicle === vehicle && rival.reaction <= reaction + REACTION_SPREAD;
    }) &&
    state.wins <= state.runs &&
    state.totalDistance >= distance &&
    state.passSeq === overtaken.filter(Boolean).length &&
    overtaken.every((isPast, index) => !isPast || chased[index]) &&
    (phase === "finished") === (state.finishedAt !== null) &&
    (phase === "crashed") === state.retired &&
    (phase !== "garage" || (distance === 0 && elapsed === 0))
  );
}

function isPossibleCar(car: DriftCar, elapsed: number): boolean {
  const { distance, finishedAt, retired, boostSeconds, boostCooldown, boostKind } = car;
  const hasFinished = finishedAt !== null;
  return (
    boostCooldown >= boostSeconds &&
    (boostKind === "none") === (boostSeconds === 0) &&
    hasFinished === (distance === FINISH_DISTANCE) &&
    !(hasFinished && (retired || finishedAt > elapsed))
  );
}

function hasPossibleRoutes(state: DriftState): boolean {
  const { route, seed, elapsed, trail, routeBests, routeClean, routeGhosts } = state;
  const isDue = !trail || (route !== null && trail.length === 2 * trailSamplesDue(elapsed));
  return (
    isDue &&
    (route === null || seed === ROUTE_SEEDS[route]) &&
    routeBests.every((best, index) => {
      const ghost = routeGhosts[index];
      return best === null ? !routeClean[index] && !ghost : !ghost || ghost.time >= best;
    })
  );
}
