/*
 * Runs a campaign as a small state machine: intents change the phase, the puzzle, the move history
 * and the star records. `WorkshopSession` wraps one mutable `WorkshopState`, and its `dispatch`
 * picks the room handler while a room is being played and the menu handler otherwise. Every change
 * of room goes through `enter`, which resets the puzzle, the history, the tutorial step and the
 * magnet together. A move replaces `state.puzzle` instead of editing it, so that old and new
 * puzzle can be compared, and then updates the tutorial step before it checks for the solution.
 */
import { isDirection } from "@/runtime/grid/directions";
import type { GameMove } from "@/runtime/rules/state";
import type { SoloSession } from "@/runtime/solo/soloGame";
import { campaignScore, highestUnlockedLevel, LEVELS, suggestedLevel } from "./campaign";
import {
  applyWorkshopMove,
  freshPuzzle,
  isRoomSolved,
  popHistory,
  pullDirections,
  pushHistory,
  puzzleStars,
  type WorkshopHistoryEntry,
  type WorkshopPuzzle,
} from "./puzzle";
import type { WorkshopRoom } from "./room";
import { TUTORIAL_ROOM, workshopRoom } from "./rooms";

export type WorkshopPhase = "menu" | "select" | "play" | "tutorial" | "complete";

/** Result of the last intent. */
export type WorkshopFeedback =
  | "ready"
  | "blocked"
  | "noPull"
  | "armed"
  | "cancelled"
  | "undo"
  | "noUndo"
  | "walk"
  | "push"
  | "pull"
  | "pickup";

/** The saved state. */
export interface WorkshopState {
  format: 1;
  contentVersion: 1;
  phase: WorkshopPhase;
  /** The selected room. During the tutorial: the room that follows it. */
  level: number;
  puzzle: WorkshopPuzzle;
  history: WorkshopHistoryEntry[];
  /**
   * On entry this is the same object as `puzzle`. `pushHistory` receives it together with the
   * history.
   */
  historyBase: WorkshopPuzzle;
  /**
   * Best stars of each room at index `level - 1`. Rooms start at 0, which the panels read as "no
   * result yet".
   */
  records: number[];
  tutorialDone: boolean;
  /** 0: walk, 1: pull, 2: finish, 3: done. */
  tutorialStep: number;
  /**
   * Whether the next direction pulls. A successful move disarms the magnet, a blocked one leaves
   * it armed.
   */
  armed: boolean;
  feedback: WorkshopFeedback;
}

/**
 * From this step on `isAtWork` is false although the phase is still "tutorial", so intents go to
 * the menu handler.
 */
const LESSON_DONE = 3;

export function initialWorkshopState(): WorkshopState {
  const puzzle = freshPuzzle(workshopRoom(1));
  return {
    format: 1,
    contentVersion: 1,
    phase: "menu",
    level: 1,
    puzzle,
    history: [],
    historyBase: puzzle,
    records: Array<number>(LEVELS).fill(0),
    tutorialDone: false,
    tutorialStep: 0,
    armed: false,
    feedback: "ready",
  };
}

export function currentRoom({
  phase,
  level,
}: Pick<WorkshopState, "phase" | "level">): WorkshopRoom {
  return phase === "tutorial" ? TUTORIAL_ROOM : workshopRoom(level);
}

/** Whether a room is being played. */
export function isAtWork({
  phase,
  tutorialStep,
}: Pick<WorkshopState, "phase" | "tutorialStep">): boolean {
  return phase === "play" || (phase === "tutorial" && tutorialStep < LESSON_DONE);
}

/** Restarts the current room or the tutorial, and keeps the stars. */
export function restartWorkshopState(saved: WorkshopState): WorkshopState {
  const { records, tutorialDone, level } = saved;
  // Until the tutorial is finished or skipped, a restart leads to it whatever the saved phase was.
  const isLesson = saved.phase === "tutorial" || !tutorialDone;
  // `finish` writes into `records`, so the new state needs its own array.
  const state = { ...initialWorkshopState(), records: [...records], tutorialDone };
  enter(state, isLesson ? "tutorial" : "play", level);
  return state;
}

/** Owns `state` and changes it in place; the caller must not use it afterwards. */
export function WorkshopSession(state: WorkshopState = initialWorkshopState()): SoloSession {
  state.armed = false;
  state.feedback = "ready";
  return {
    // Both this and `snapshot` return deep copies, so callers can't change the session through
    // them. Only `snapshot` leaves out the armed magnet and the last feedback.
    state: () => structuredClone(state),
    snapshot: () => ({ ...structuredClone(state), armed: false, feedback: "ready" }),
    score: () => campaignScore(state.records),
    completed: () => state.phase === "complete",
    canResume: () => isAtWork(state),
    cancelInput() {
      state.armed = false;
      state.feedback = "ready";
    },
    dispatch(intent) {
      if (isAtWork(state)) handleRoomIntent(state, intent);
      else handleMenuIntent(state, intent);
    },
  };
}

/**
 * Leaves `records` and `tutorialDone` alone. For the tutorial, `level` is only remembered:
 * entering it with level 4 loads the tutorial room, and `endLesson` then opens room 4.
 */
function enter(state: WorkshopState, phase: WorkshopPhase, level: number): void {
  const puzzle = freshPuzzle(currentRoom({ phase, level }));
  Object.assign(state, {
    phase,
    level,
    puzzle,
    history: [],
    historyBase: puzzle,
    tutorialStep: 0,
    armed: false,
    feedback: "ready",
  });
}

/** Handles intents between rooms. */
function handleMenuIntent(state: WorkshopState, { type, level }: GameMove): void {
  const { phase, records, tutorialDone } = state;
  switch (type) {
    case "select":
    case "menu":
      // These two intents have the same names as their phases, so `type` serves as the phase.
      enter(state, type, state.level);
      break;
    case "tutorial":
      enter(state, "tutorial", suggestedLevel(records));
      break;
    case "skip":
      if (phase === "tutorial") endLesson(state);
      break;
    case "play": {
      const chosen = level ?? suggestedLevel(records);
      // Accepts whole numbers from 1 to the highest unlocked room and ignores the rest. If room 4
      // is the highest, then 0, 2.5 and 5 change nothing.
      const isOpen = Number.isInteger(chosen) && (chosen as number) >= 1;
      if (!isOpen || (chosen as number) > highestUnlockedLevel(records)) return;
      enter(state, tutorialDone ? "play" : "tutorial", chosen as number);
      break;
    }
    case "next":
      if (phase === "complete" && state.level < LEVELS) enter(state, "play", state.level + 1);
      break;
    case "replay":
      if (phase === "complete") enter(state, "play", state.level);
      break;
  }
}

function endLesson(state: WorkshopState): void {
  state.tutorialDone = true;
  enter(state, "play", state.level);
}

/** Handles intents in a room. */
function handleRoomIntent(state: WorkshopState, intent: GameMove): void {
  const { phase, level, puzzle, armed } = state;
  switch (intent.type) {
    case "select":
      // This discards the progress in the room, so the player must confirm it.
      if (intent.confirmed === true) enter(state, "select", level);
      break;
    case "skip":
      if (phase === "tutorial") endLesson(state);
      break;
    case "magnet":
      if (armed) {
        state.feedback = "cancelled";
        state.armed = false;
      } else {
        // The magnet can't be armed if there is nothing to pull in any direction.
        state.armed = canPull(state);
        state.feedback = state.armed ? "armed" : "noPull";
      }
      break;
    case "undo": {
      const undone = popHistory(state.history);
      if (!undone) {
        state.feedback = "noUndo";
        return;
      }
      Object.assign(state, undone, { armed: false, feedback: "undo" });
      // Until the first pull, undo also affects the tutorial step.
      updateLesson(state, false);
      break;
    }
    case "direction": {
      const { direction } = intent;
      if (!isDirection(direction)) return;
      const action = { direction, pull: armed };
      const next = applyWorkshopMove(currentRoom(state), puzzle, action);
      // Getting the same object back means that nothing moved. This must return before the history
      // is extended, or undo would step through moves without effect.
      if (next === puzzle) {
        state.feedback = "blocked";
        return;
      }
      // `puzzle` and `armed` were read before the move, so the history and `outcomeOf` get the old
      // values.
      Object.assign(state, pushHistory(state.history, state.historyBase, puzzle, action), {
        puzzle: next,
        armed: false,
        feedback: outcomeOf(puzzle, next, armed),
      });
      // Must run before `finish`: a pull that solves the tutorial would otherwise set the step
      // back from 3 to 2.
      if (phase === "tutorial") updateLesson(state, armed);
      finish(state);
    }
  }
}

function outcomeOf(
  before: WorkshopPuzzle,
  after: WorkshopPuzzle,
  isPull: boolean,
): WorkshopFeedback {
  // Collecting a part takes precedence, even if the move was also a pull or a push.
  if (after.collected.length > before.collected.length) return "pickup";
  if (isPull) return "pull";
  // Joins the cell numbers to compare the contents, because two arrays with equal cells aren't
  // `===`. For example, "7,12" against "7,13" is a push.
  return `${after.crates}` === `${before.crates}` ? "walk" : "push";
}

const canPull = (state: WorkshopState) =>
  pullDirections(currentRoom(state), state.puzzle).length > 0;

/** Chooses the tutorial step. After the first pull it doesn't return to earlier steps. */
function updateLesson(state: WorkshopState, hasPulled: boolean): void {
  // Undo calls this during normal play too, where the step must stay as it is.
  if (state.phase !== "tutorial") return;
  if (hasPulled) state.tutorialStep = 2;
  else if (state.tutorialStep < 2) state.tutorialStep = canPull(state) ? 1 : 0;
}

function finish(state: WorkshopState): void {
  const { phase, level, puzzle, records } = state;
  if (!isRoomSolved(currentRoom(state), puzzle)) return;
  if (phase === "tutorial") {
    // The phase stays "tutorial", so that the lesson panel can appear before the remembered room
    // opens.
    state.tutorialStep = LESSON_DONE;
    state.tutorialDone = true;
    return;
  }
  // Keeps the best result: 2 stars after an earlier 3 leave the record at 3.
  records[level - 1] = Math.max(records[level - 1]!, puzzleStars(puzzle));
  state.phase = "complete";
}
