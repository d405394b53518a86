import { LEVELS, railLevel } from "./levels";

export type RailPhase = "menu" | "select" | "briefing" | "running" | "success" | "failure";
export type RailFailure = "collision" | "station" | "buffer";
export type RailEvent =
  "switch" | "locked" | "dispatch" | "departure" | "delivery" | "pickup" | "failure" | "complete";

export interface RailTrain {
  id: string;
  /** `queued` trains wait at their depot for a free track. */
  status: "queued" | "active" | "delivered";
  edge: string | null;
  distance: number;
  /**
   * The switch that the train is crossing or about to cross, and the road it will take there. The
   * player can't change it any more.
   */
  latch: { switch: string; edge: string } | null;
}

/** The saved state. */
export interface RailState {
  version: 1;
  contentVersion: 2;
  /** 0 is the tutorial. */
  level: number;
  phase: RailPhase;
  /** Seconds since the start of the run. */
  time: number;
  /** Number of departures that were due so far. */
  departure: number;
  trains: RailTrain[];
  /** Index of the selected road (0 or 1), by switch id. */
  switches: Record<string, number>;
  /** Ids of the badges collected in this run, sorted. */
  markers: string[];
  /** Best stars of each level; 0 if never finished. */
  records: number[];
  tutorial: boolean;
  tutorialDone: boolean;
  tutorialToggled: boolean;
  failure: RailFailure | null;
  /** Increases with every event. */
  eventSeq: number;
  lastEvent: RailEvent | null;
}

export const MAX_TRAINS = 4;
/**
 * Distance before a switch at which a train's road is fixed, and distance behind it at which the
 * switch is free again.
 */
export const GOLD_LINE = 24;
export const RELEASE = 28;
/** Least gap between a departing train and the others. */
export const CLEARANCE = 6;

export function initialRailState(
  level = 1,
  records: readonly number[] = Array<number>(LEVELS).fill(0),
  tutorialDone = false,
): RailState {
  const switches = railLevel(level).nodes.filter(({ kind }) => kind === "switch");
  return {
    version: 1,
    contentVersion: 2,
    level,
    phase: "menu",
    time: 0,
    departure: 0,
    trains: [],
    switches: Object.fromEntries(switches.map(({ id }) => [id, 0])),
    markers: [],
    records: [...records],
    tutorial: level === 0,
    tutorialDone,
    tutorialToggled: false,
    failure: null,
    eventSeq: 0,
    lastEvent: null,
  };
}

export function starsFor(badges: number): 1 | 2 | 3 {
  return badges >= 3 ? 3 : badges === 2 ? 2 : 1;
}

export function totalStars(records: readonly number[]): number {
  return records.reduce((sum, stars) => sum + stars, 0);
}

/** The next level to play, which is also the last unlocked one. */
export function firstOpenLevel(records: readonly number[]): number {
  return records.indexOf(0) + 1 || LEVELS;
}

/** A switch can't be changed while a train is crossing it. */
export function switchLocked({ trains }: RailState, id: string): boolean {
  return trains.some(({ status, latch }) => status === "active" && latch?.switch === id);
}
