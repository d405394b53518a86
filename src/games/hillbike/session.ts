/*
 * Wraps a single mutable hill state in a session object. A new, saved or reset state goes into
 * `createHillSession`, whose methods share it. Player intents reach it through `dispatch` and the
 * `INTENTS` table, while time reaches it through `advance`. The current phase decides which
 * intents take effect: menu intents do nothing during a ride, and controls do nothing outside one.
 */
import type { GameMove } from "@/runtime/rules/state";
import type { SoloSession } from "@/runtime/solo/soloGame";
import { neutralControls, setControls } from "./bike";
import { advanceRide, judgeStart } from "./ride";
import { readHillState } from "./savedState";
import {
  createHillState,
  type HillPhase,
  type HillState,
  isCourseOpen,
  isRiding,
  MENU_PHASES,
  resetKeepingProgress,
  startCourse,
  totalStars,
} from "./state";

export interface HillSession extends SoloSession {
  /** The live state, not a copy. */
  state(): HillState;
  snapshot(): HillState;
  advance(seconds: number): void;
  cancelInput(): void;
}

/** Opens the saved game, or a new one if nothing was saved. Null if the save is invalid. */
export function openHillSession(saved?: unknown): HillSession | null {
  const state = saved === undefined ? createHillState() : readHillState(saved);
  return state && createHillSession(state);
}

/** Keeps the records and the finished lesson. */
export function restartHillSession(saved: unknown): HillSession | null {
  const state = readHillState(saved);
  // The reset carries `retired` over, so it is cleared here.
  return state && createHillSession({ ...resetKeepingProgress(state), retired: false });
}

export function createHillSession(state: HillState): HillSession {
  // Looks the bike up on each call, because `startCourse` replaces the whole `bikes` array.
  const cancelInput = () => setControls(state.bikes[0], neutralControls());
  // A save can hold pressed controls, which nobody may be holding now.
  cancelInput();
  return {
    state: () => state,
    snapshot: () => structuredClone(state),
    score: () => totalStars(state.records),
    completed: () => state.phase === "finished",
    canResume: () => isRiding(state),
    cancelInput,
    dispatch(intent) {
      // The own-property check keeps inherited names such as "toString" from being taken for
      // handlers.
      if (Object.hasOwn(INTENTS, intent.type)) INTENTS[intent.type]!(state, intent);
    },
    advance: (seconds) => advanceRide(state, seconds),
  };
}

/** Handlers of the player's intents. They ignore invalid ones. */
const INTENTS: Readonly<Record<string, (state: HillState, intent: GameMove) => void>> = {
  control(state, { throttle, brake, lean }) {
    const isLean = lean === -1 || lean === 0 || lean === 1;
    if (!isRiding(state) || !isLean) return;
    if (typeof throttle !== "boolean" || typeof brake !== "boolean") return;
    const [player] = state.bikes;
    // Must be read before `setControls` changes the controls. Only a press counts, so changing the
    // lean with the throttle held doesn't judge the start again.
    const isNew = throttle && !player.controls.throttle;
    setControls(player, { throttle, brake, lean });
    if (isNew) judgeStart(state);
  },
  start(state, { course = state.selectedCourseId }) {
    if (!isInMenu(state) || !isOpen(state, course)) return;
    state.selectedCourseId = course;
    startCourse(state, course, "race");
  },
  // Leaves `selectedCourseId` alone, so the garage still shows the course chosen before.
  lesson(state) {
    if (isInMenu(state)) startCourse(state, 0, "intro");
  },
  choose(state, { course }) {
    if (!isInMenu(state) || !isOpen(state, course)) return;
    state.selectedCourseId = course;
    state.phase = "garage";
  },
  skip(state) {
    if (state.phase !== "garage" && state.phase !== "intro") return;
    state.tutorialDone = true;
    state.phase = "garage";
    setControls(state.bikes[0], neutralControls());
  },
  garage: (state) => openMenu(state, "garage"),
  map: (state) => openMenu(state, "map"),
  coached(state) {
    state.coached = true;
  },
  dismiss(state) {
    state.retired = false;
  },
};

/**
 * Includes "finished", so the next race can start straight from a finished one.
 */
const isInMenu = ({ phase }: HillState) => MENU_PHASES.includes(phase);

function isOpen({ records }: HillState, course: unknown): course is number {
  return typeof course === "number" && isCourseOpen(records, course);
}

function openMenu(state: HillState, phase: HillPhase): void {
  if (isInMenu(state)) state.phase = phase;
}
