import { LEVELS, railLevel } from "./levels";

export type RailPhase = "menu" | "select" | "briefing" | "running" | "success" | "failure";
export type RailFailure = "collision" | "station" | "buffer";
export type RailEvent =
  "switch" | "locked" | "dispatch" | "departure" | "delivery" | "pickup" | "failure" | "complete";

export interface RailTrain {
  id: string;
  /** `queued` at its depot, for want of clear track. */
  status: "queued" | "active" | "delivered";
  edge: string | null;
  distance: number;
  /** The switch before or below it, and the road that it takes there whatever the player does. */
  latch: { switch: string; edge: string } | null;
}

/** The whole game, as it is saved. */
export interface RailState {
  version: 1;
  contentVersion: 2;
  /** 0 for the lesson. */
  level: number;
  phase: RailPhase;
  /** Seconds since the trains were started. */
  time: number;
  /** How many departures have been released. */
  departure: number;
  trains: RailTrain[];
  /** Which of its two roads each switch leads to. */
  switches: Record<string, number>;
  /** The badges of this run, sorted. */
  markers: string[];
  /** The best stars of each level; 0 for one that was never finished. */
  records: number[];
  tutorial: boolean;
  tutorialDone: boolean;
  tutorialToggled: boolean;
  failure: RailFailure | null;
  /** Rises with every event. */
  eventSeq: number;
  lastEvent: RailEvent | null;
}

export const MOST_TRAINS = 4;
/** A train's road is settled so far before a switch, and the switch free again so far behind it. */
export const GOLD_LINE = 24;
export const RELEASE = 28;
/** Between a train and one that leaves its depot. */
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

/** The level to play next, and the last one that can be chosen. */
export function firstOpenLevel(records: readonly number[]): number {
  return records.indexOf(0) + 1 || LEVELS;
}

/** A train is crossing it: it can't be changed. */
export function switchLocked({ trains }: RailState, id: string): boolean {
  return trains.some(({ status, latch }) => status === "active" && latch?.switch === id);
}
