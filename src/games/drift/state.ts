import { type DriftCar, newCar } from "./car";
import { type DriftGhost, type DriftRival, newRival, type Trail } from "./rivals";
import { hashUnit, LANDSCAPES } from "./road";

export type DriftPhase = "garage" | "driving" | "crashed" | "finished";

/** The player's car, the current race, and the records that outlast it. */
export interface DriftState extends DriftCar {
  phase: DriftPhase;
  seed: number;
  points: number;
  /** Distance driven in drifts that score. */
  driftDistance: number;
  /** Distance of the current drift that hasn't scored yet. */
  driftChain: number;
  driftSeq: number;
  impactSeq: number;
  passSeq: number;
  passFlash: number;
  /** By rival: whether it was ahead, and whether it was overtaken cleanly. */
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
  /** Index of the fixed route; null on a random road. */
  route: number | null;
  routeBests: (number | null)[];
  /** By route: whether it was finished without a contact. */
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

/** The player's car first. */
export const carsOf = (state: DriftState): DriftCar[] => [state, ...state.rivals];

/** Indexes of the cars in race order; 0 is the player. */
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
