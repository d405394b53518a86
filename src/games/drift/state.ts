import { type DriftCar, newCar } from "./car";
import { type DriftGhost, type DriftRival, newRival, type Trail } from "./rivals";
import { hashUnit, LANDSCAPES } from "./road";

export type DriftPhase = "garage" | "driving" | "crashed" | "finished";

/** The player's car with the race around it, and what stays between races. */
export interface DriftState extends DriftCar {
  phase: DriftPhase;
  seed: number;
  points: number;
  /** Driven in drifts that count. */
  driftDistance: number;
  /** The part of it that has not been paid yet. */
  driftChain: number;
  driftSeq: number;
  impactSeq: number;
  passSeq: number;
  passFlash: number;
  /** For each rival: it was ahead; it was overtaken cleanly. */
  chased: boolean[];
  overtaken: boolean[];
  elapsed: number;
  totalDistance: number;
  runs: number;
  wins: number;
  bestTime: number | null;
  vehicle: 1;
  environment: number;
  tutorialDone: boolean;
  /** One of the fixed routes; null on a road of its own. */
  route: number | null;
  routeBests: (number | null)[];
  /** Finished there without a contact. */
  routeClean: boolean[];
  trail: Trail | null;
  routeGhosts: (DriftGhost | null)[];
  rivals: DriftRival[];
}

export const DEFAULT_SEED = 731927;

export function newDriftState(seed = DEFAULT_SEED, route: number | null = null): DriftState {
  return {
    ...newCar(),
    phase: "garage",
    seed,
    points: 0,
    driftDistance: 0,
    driftChain: 0,
    driftSeq: 0,
    impactSeq: 0,
    passSeq: 0,
    passFlash: 0,
    chased: [false, false],
    overtaken: [false, false],
    elapsed: 0,
    totalDistance: 0,
    runs: 0,
    wins: 0,
    bestTime: null,
    vehicle: 1,
    environment: Math.floor(hashUnit(seed, 9000) * LANDSCAPES),
    tutorialDone: false,
    route,
    routeBests: [null, null, null],
    routeClean: [false, false, false],
    trail: route === null ? null : [],
    routeGhosts: [null, null, null],
    rivals: [newRival(0), newRival(1)],
  };
}

/** The player, then the rivals. */
export const carsOf = (state: DriftState): DriftCar[] => [state, ...state.rivals];

/** Who is first, second and third now: 0 is the player. */
export function raceOrder(state: DriftState): number[] {
  const cars = carsOf(state);
  const rank = ({ finishedAt, retired }: DriftCar) => (finishedAt !== null ? 0 : retired ? 2 : 1);
  return [0, 1, 2].sort((one, other) => {
    const [a, b] = [cars[one]!, cars[other]!];
    const byTime = (a.finishedAt ?? 0) - (b.finishedAt ?? 0);
    return rank(a) - rank(b) || byTime || b.distance - a.distance || one - other;
  });
}

export const driverPlace = (state: DriftState) => raceOrder(state).indexOf(0) + 1;
