import { isRecord } from "@/core/isRecord";
import {
  BOOST_COOLDOWN,
  CAR_FIELDS,
  CONTACT_COOLDOWN,
  DRIFT_BOOST_SECONDS,
  type DriftCar,
  STEEPEST,
  TOP_SPEED,
} from "./car";
import {
  type DriftGhost,
  type DriftRival,
  REACTION_SPREAD,
  RIVALS,
  TRAIL_MAX,
  type Trail,
  trailSamplesDue,
  WIDEST_LANE,
} from "./rivals";
import { FINISH_DISTANCE, ROUTE_SEEDS } from "./road";
import { type DriftState, newDriftState } from "./state";

type Saved = Record<string, unknown>;

const MILLION = 1_000_000;
const BILLION = 1_000_000_000;
const PHASES: readonly unknown[] = ["garage", "driving", "crashed", "finished"];
const BOOSTS: readonly unknown[] = ["none", "drift", "draft"];

/** A fresh copy of a saved state, or null for what no race could have led to. */
export function readDriftState(saved: unknown): DriftState | null {
  if (!isRecord(saved) || !isBetween(saved.elapsed, 0, MILLION)) return null;
  const { elapsed, phase, seed, runs, chased, overtaken, rivals } = saved;
  const car = readCar(saved, elapsed);
  const routes = readRouteRecords(saved, elapsed);
  const isSound =
    car !== null &&
    routes !== null &&
    PHASES.includes(phase) &&
    typeof saved.tutorialDone === "boolean" &&
    saved.vehicle === 1 &&
    isWhole(saved.environment, 0, 2) &&
    isWhole(seed, 1, 2 ** 32 - 1) &&
    isWhole(runs, 0, MILLION) &&
    isWhole(saved.wins, 0, runs) &&
    isWhole(saved.driftSeq, 0, MILLION) &&
    isWhole(saved.impactSeq, 0, MILLION) &&
    isBetween(saved.passFlash, 0, 1.2) &&
    isBetween(saved.points, 0, BILLION) &&
    isBetween(saved.driftDistance, 0, FINISH_DISTANCE) &&
    isBetween(saved.driftChain, 0, 30) &&
    isBetween(saved.totalDistance, car.distance, BILLION) &&
    isTime(saved.bestTime) &&
    areFlags(chased, 2) &&
    areFlags(overtaken, 2) &&
    saved.passSeq === overtaken.filter(Boolean).length &&
    overtaken.every((isPast, index) => !isPast || chased[index]) &&
    (phase === "finished") === (car.finishedAt !== null) &&
    (phase === "crashed") === car.retired &&
    (phase !== "garage" || (car.distance === 0 && elapsed === 0));
  if (!isSound || !Array.isArray(rivals) || rivals.length !== RIVALS.length) return null;
  const others = rivals.map((rival, index) => readRival(rival, elapsed, index));
  if (others.includes(null)) return null;

  const known = Object.keys(newDriftState()).map((field) => [field, saved[field]]);
  return {
    ...(Object.fromEntries(known) as unknown as DriftState),
    ...car,
    ...routes,
    chased: [...chased],
    overtaken: [...overtaken],
    rivals: others as DriftRival[],
  };
}

function readCar(car: Saved, elapsed: number): DriftCar | null {
  const { distance, finishedAt, retired, boostSeconds, boostCooldown, boostKind } = car;
  const isSound =
    isBetween(car.x, -1000, 1000) &&
    isBetween(distance, 0, FINISH_DISTANCE) &&
    isBetween(car.heading, -STEEPEST, STEEPEST) &&
    isBetween(car.velocityHeading, -STEEPEST, STEEPEST) &&
    isBetween(car.speed, 0, TOP_SPEED) &&
    isBetween(car.offRoadSeconds, 0, 1) &&
    isBetween(car.driftCharge, 0, 1) &&
    isBetween(car.draftCharge, 0, 1) &&
    typeof car.driftHeld === "boolean" &&
    typeof retired === "boolean" &&
    isBetween(car.contactCooldown, 0, CONTACT_COOLDOWN) &&
    isWhole(car.boostSeq, 0, MILLION) &&
    isBetween(boostSeconds, 0, DRIFT_BOOST_SECONDS) &&
    isBetween(boostCooldown, boostSeconds, BOOST_COOLDOWN) &&
    BOOSTS.includes(boostKind) &&
    (boostKind === "none") === (boostSeconds === 0) &&
    (finishedAt === null || isBetween(finishedAt, 0, elapsed)) &&
    (finishedAt !== null) === (distance === FINISH_DISTANCE) &&
    !(retired && finishedAt !== null);
  if (!isSound) return null;
  return Object.fromEntries(CAR_FIELDS.map((field) => [field, car[field]])) as unknown as DriftCar;
}

function readRival(value: unknown, elapsed: number, index: number): DriftRival | null {
  const { vehicle, reaction } = RIVALS[index]!;
  if (!isRecord(value)) return null;
  const car = readCar(value, elapsed);
  const isSound =
    car !== null &&
    value.vehicle === vehicle &&
    isBetween(value.reaction, 0, reaction + REACTION_SPREAD) &&
    isWhole(value.decisions, 0, 10 * MILLION) &&
    isBetween(value.lane, -WIDEST_LANE, WIDEST_LANE) &&
    isBetween(value.pace, 0.9, 1) &&
    typeof value.held === "boolean";
  if (!isSound) return null;
  const { decisions, lane, pace, held } = value as unknown as DriftRival;
  return { ...car, vehicle, reaction: value.reaction as number, decisions, lane, held, pace };
}

type RouteRecords = Pick<
  DriftState,
  "route" | "routeBests" | "routeClean" | "trail" | "routeGhosts"
>;

/** Saves from before there were fixed routes have none of it. */
function readRouteRecords(saved: Saved, elapsed: number): RouteRecords | null {
  const empty = newDriftState();
  const route = saved.route ?? null;
  const routeBests = saved.routeBests ?? empty.routeBests;
  const routeClean = saved.routeClean ?? empty.routeClean;
  const ghosts = saved.routeGhosts ?? empty.routeGhosts;
  const trail = saved.trail ?? null;
  if (route !== null && !(isWhole(route, 0, 2) && saved.seed === ROUTE_SEEDS[route])) return null;
  if (!Array.isArray(routeBests) || routeBests.length !== 3 || !routeBests.every(isTime)) {
    return null;
  }
  if (!areFlags(routeClean, 3)) return null;
  if (routeClean.some((isClean, index) => isClean && routeBests[index] === null)) return null;
  const isDue = isTrail(trail) && trail.length === 2 * trailSamplesDue(elapsed);
  if (trail !== null && (route === null || !isDue)) return null;
  if (!Array.isArray(ghosts) || ghosts.length !== 3) return null;
  const isGhost = (ghost: unknown, index: number): ghost is DriftGhost | null => {
    if (ghost === null) return true;
    const best = routeBests[index];
    return (
      isRecord(ghost) &&
      Object.keys(ghost).length === 2 &&
      typeof best === "number" &&
      isBetween(ghost.time, best, MILLION) &&
      isTrail(ghost.trail) &&
      ghost.trail.length > 0
    );
  };
  if (!ghosts.every(isGhost)) return null;
  return {
    route,
    routeBests: [...routeBests],
    routeClean: [...routeClean],
    trail: isTrail(trail) ? [...trail] : null,
    routeGhosts: ghosts.map((ghost) => ghost && { time: ghost.time, trail: [...ghost.trail] }),
  };
}

function isTrail(value: unknown): value is Trail {
  return (
    Array.isArray(value) &&
    value.length % 2 === 0 &&
    value.length <= 2 * TRAIL_MAX &&
    value.every((each, index) =>
      index % 2 === 0 ? isWhole(each, -1000, 1000) : isWhole(each, 0, FINISH_DISTANCE),
    )
  );
}

const isTime = (value: unknown) => value === null || isBetween(value, 1, MILLION);

function areFlags(value: unknown, count: number): value is boolean[] {
  return (
    Array.isArray(value) &&
    value.length === count &&
    value.every((flag) => typeof flag === "boolean")
  );
}

function isBetween(value: unknown, low: number, high: number): value is number {
  return typeof value === "number" && value >= low && value <= high;
}

function isWhole(value: unknown, low: number, high: number): value is number {
  return Number.isInteger(value) && isBetween(value, low, high);
}
