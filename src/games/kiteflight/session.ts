/*
 * Holds the rules around a flight: menus, level choice, stars and unlocking. A session owns one
 * state object and changes it in place. Moves go to `steer` during a flight and to `choose`
 * otherwise, while `advance` moves the kite in small steps and calls `end` when a step crashes or
 * finishes. Starting and leaving a flight both go through `resetFlight`, which leaves the player's
 * progress alone.
 */
import type { GameMove } from "@/runtime/rules/state";
import type { SoloSession } from "@/runtime/solo/soloGame";
import { freshFlight, type KiteFlight, newScratch, stepKiteFlight } from "./flight";
import { KITE_TUTORIAL, type KiteLevel, kiteLevel, LEVELS } from "./levels";

export type KitePhase = "entry" | "select" | "flying" | "crashed" | "finished";
export type KiteActivity = "campaign" | "practice" | "tutorial";

export interface KiteState {
  version: 1;
  contentVersion: 2;
  phase: KitePhase;
  activity: KiteActivity;
  /** During the tutorial: the level that follows it. */
  levelId: number;
  /**
   * `resetFlight` sets it together with `levelId`, and a save in which they differ is refused.
   */
  selectedLevel: number;
  flight: KiteFlight;
  /** From -1 (left) to 1 (right). */
  steering: number;
  /** Best stars of each level; 0 if never finished. */
  records: number[];
  /**
   * Derived from `records` by `unlockedLevels`; update it whenever they change.
   */
  unlocked: number;
  tutorialDone: boolean;
  /** Bit mask of the tutorial: 1 after steering left, 2 after steering right. */
  tutorialBits: number;
  /** Whether this flight's stars were added to `records`. */
  counted: boolean;
  /**
   * Stays 0 until the flight is finished.
   */
  stars: number;
}

export function createKiteState(): KiteState {
  return {
    version: 1,
    contentVersion: 2,
    phase: "entry",
    activity: "campaign",
    levelId: 1,
    selectedLevel: 1,
    flight: freshFlight(),
    steering: 0,
    records: Array<number>(LEVELS).fill(0),
    unlocked: 1,
    tutorialDone: false,
    tutorialBits: 0,
    counted: false,
    stars: 0,
  };
}

export const isInMenu = ({ phase }: KiteState) => phase === "entry" || phase === "select";

export function levelOfState({ activity, levelId }: KiteState): KiteLevel {
  return activity === "tutorial" ? KITE_TUTORIAL : kiteLevel(levelId);
}

/**
 * Finishing is worth one star even without markers; 3 or 4 markers give two, and 5 give three.
 */
export function starsFor(markers: number): 1 | 2 | 3 {
  if (markers >= 5) return 3;
  return markers >= 3 ? 2 : 1;
}

/** Number of unlocked levels: each finished level unlocks the next. */
export function unlockedLevels(records: readonly number[]): number {
  // Records of 3, 1, 0 have their first zero at index 2, so levels 1 to 3 are open.
  const next = records.indexOf(0);
  return next < 0 ? LEVELS : next + 1;
}

export function nextLevelToPlay(records: readonly number[]): number {
  // When all levels have stars, `indexOf` gives -1, the sum is 0 and the player returns to level
  // 1.
  return records.indexOf(0) + 1 || 1;
}

export function journeyStars(records: readonly number[]): number {
  return records.reduce((sum, stars) => sum + stars, 0);
}

export function startFlight(state: KiteState, level: number, activity: KiteActivity): void {
  // The reset must come first, because it sets the activity and phase back to their menu values.
  resetFlight(state, level);
  state.activity = activity;
  state.phase = "flying";
}

function resetFlight(state: KiteState, level: number): void {
  Object.assign(state, {
    phase: "entry",
    activity: "campaign",
    levelId: level,
    selectedLevel: level,
    flight: freshFlight(),
    steering: 0,
    tutorialBits: 0,
    counted: false,
    stars: 0,
  });
}

const goToMenu = (state: KiteState) => resetFlight(state, nextLevelToPlay(state.records));

/**
 * Time beyond this is dropped: after a pause of 0.25 seconds the kite moves on by 0.1 instead of
 * jumping.
 */
const MAX_SECONDS = 0.1;
/**
 * A frame of 1/60 second becomes two steps. `savedState.ts` bases its limits on the same length.
 */
const STEP_SECONDS = 1 / 120;
/**
 * Repeated subtraction can leave a tiny remainder, which must not become another step.
 */
const ROUNDING = 1e-9;

/** Changes `state` in place. */
export function KiteSession(state: KiteState): SoloSession {
  const scratch = newScratch();
  return {
    state: () => state,
    // A copy, so later steps don't change it. Steering is cleared because no key or finger is held
    // when the save is opened.
    snapshot: () => ({ ...structuredClone(state), steering: 0 }),
    score: () => journeyStars(state.records),
    completed: () => state.phase === "finished" || state.phase === "crashed",
    canResume: () => state.phase === "flying",
    cancelInput() {
      state.steering = 0;
    },
    dispatch(intent) {
      if (state.phase === "flying") steer(state, intent);
      else choose(state, intent);
    },
    advance(seconds) {
      // The comparison also rejects NaN, which would otherwise spread into the flight.
      if (state.phase !== "flying" || !(seconds > 0 && seconds < Infinity)) return;
      let left = Math.min(seconds, MAX_SECONDS);
      // `end` changes the phase, so the remaining time is dropped once the flight is over.
      while (left > ROUNDING && state.phase === "flying") {
        const step = Math.min(left, STEP_SECONDS);
        const level = levelOfState(state);
        const result = stepKiteFlight(state.flight, level, state.steering, step, scratch);
        if (result !== "flying") end(state, result);
        left -= step;
      }
    },
  };
}

function steer(state: KiteState, { type, value }: GameMove): void {
  const { activity } = state;
  // NaN fails the comparison too, and an invalid value leaves the old steering in place.
  if (type === "steer" && typeof value === "number" && Math.abs(value) <= 1) {
    state.steering = value;
    if (activity !== "tutorial") return;
    // Slight steering doesn't count. The bits add up: -0.5 sets 1, and a later 0.5 makes it 3.
    if (value < -0.1) state.tutorialBits |= 1;
    if (value > 0.1) state.tutorialBits |= 2;
  } else if (type === "skip" && activity === "tutorial") {
    state.tutorialDone = true;
    goToMenu(state);
  }
}

function choose(state: KiteState, { type, level }: GameMove): void {
  const { phase, activity, levelId, selectedLevel, records, unlocked, tutorialDone } = state;
  const isOver = phase === "crashed" || phase === "finished";
  const fly = (to: number, as: KiteActivity) => {
    // Refuses locked levels, whichever move asked for them.
    if (to <= unlocked) startFlight(state, to, as);
  };
  switch (type) {
    case "choose": {
      const isOpen = Number.isInteger(level) && (level as number) >= 1;
      if (phase === "select" && isOpen && (level as number) <= unlocked) {
        // This also sets the phase to "entry", so choosing a level closes the selection.
        resetFlight(state, level as number);
      }
      break;
    }
    case "select":
      goToMenu(state);
      // Must follow `goToMenu`, which sets the phase to "entry".
      state.phase = "select";
      break;
    case "menu":
      goToMenu(state);
      break;
    case "play":
      if (isInMenu(state)) fly(selectedLevel, tutorialDone ? "campaign" : "tutorial");
      break;
    case "practice":
    case "tutorial":
      // The name of the move is also the name of the activity.
      if (phase === "entry") fly(selectedLevel, type);
      break;
    case "retry":
      // `activity` was read before the reset, so a failed tutorial or practice flight is repeated
      // as such.
      if (isOver) fly(levelId, activity);
      break;
    case "next": {
      // With stars on all levels there is no "next", even from a low level.
      const hasNext = levelId < LEVELS && records.includes(0);
      if (phase === "finished" && activity === "campaign" && hasNext) fly(levelId + 1, activity);
      break;
    }
  }
}

function end(state: KiteState, phase: "crashed" | "finished"): void {
  state.phase = phase;
  state.steering = 0;
  // Level and activity stay as they are for "retry", and the stars stay 0.
  if (phase === "crashed") return;
  if (state.activity === "tutorial") {
    state.tutorialDone = true;
    goToMenu(state);
    return;
  }
  const { records, levelId, flight, activity } = state;
  state.stars = starsFor(flight.collected.length);
  // Practice shows its stars but leaves the records alone.
  if (activity !== "campaign") return;
  // A worse flight never lowers the best result. The unlocked count is derived afterwards because
  // it depends on this entry.
  records[levelId - 1] = Math.max(records[levelId - 1]!, state.stars);
  state.unlocked = unlockedLevels(records);
  state.counted = true;
}
