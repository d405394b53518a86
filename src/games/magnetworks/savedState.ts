import { isRecord } from "@/core/isRecord";
import { DIRECTIONS } from "@/runtime/grid/directions";
import { highestUnlockedLevel, LEVELS } from "./campaign";
import {
  applyWorkshopMove,
  freshPuzzle,
  isRoomSolved,
  isSamePuzzle,
  MOST_UNDOS,
  pullDirections,
  puzzleStars,
  type WorkshopHistoryEntry,
  type WorkshopPuzzle,
} from "./puzzle";
import { cellDistance, isOpenCell, PARTS, type WorkshopRoom } from "./room";
import {
  initialWorkshopState,
  roomInForce,
  type WorkshopFeedback,
  type WorkshopPhase,
  type WorkshopState,
} from "./session";

const PHASES: readonly WorkshopPhase[] = ["menu", "select", "play", "tutorial", "complete"];
const FEEDBACK: readonly WorkshopFeedback[] = [
  "ready",
  "blocked",
  "noPull",
  "armed",
  "cancelled",
  "undo",
  "walk",
  "push",
  "pull",
  "pickup",
];
const FIELDS = Object.keys(initialWorkshopState());

/** A copy of a saved run, or null for what no play could have led to. */
export function readWorkshopState(value: unknown): WorkshopState | null {
  if (!isRecord(value) || !hasOnly(value, FIELDS)) return null;
  const { phase, level, records, history, feedback } = value;
  const isSound =
    value.format === 1 &&
    value.contentVersion === 1 &&
    isCount(level, LEVELS) &&
    level > 0 &&
    (PHASES as readonly unknown[]).includes(phase) &&
    (FEEDBACK as readonly unknown[]).includes(feedback) &&
    typeof value.tutorialDone === "boolean" &&
    typeof value.armed === "boolean" &&
    isCount(value.tutorialStep, 3) &&
    Array.isArray(records) &&
    records.length === LEVELS &&
    records.every((stars) => isCount(stars, 3)) &&
    Array.isArray(history) &&
    history.length <= MOST_UNDOS;
  if (!isSound) return null;
  const state = value as unknown as WorkshopState;
  const room = roomInForce(state);
  const isPlausible =
    hasPlausibleRecords(state) &&
    isPuzzleOf(room, state.puzzle) &&
    isPuzzleOf(room, state.historyBase) &&
    hasPlausiblePhase(room, state) &&
    hasPlausibleHistory(room, state);
  return isPlausible ? structuredClone(state) : null;
}

/** Rooms are finished one after the other, and none before the lesson. */
function hasPlausibleRecords({ level, phase, records, tutorialDone }: WorkshopState): boolean {
  const open = highestUnlockedLevel(records);
  if (level > open || records.slice(open).some(Boolean)) return false;
  return tutorialDone || (phase !== "play" && phase !== "complete" && !records.some(Boolean));
}

function hasPlausiblePhase(room: WorkshopRoom, state: WorkshopState): boolean {
  const { phase, puzzle, historyBase, history, armed, tutorialStep, tutorialDone } = state;
  const isSolved = isRoomSolved(room, puzzle);
  const canPull = pullDirections(room, puzzle).length > 0;
  if (armed && (isSolved || !canPull || (phase !== "play" && phase !== "tutorial"))) return false;
  if (phase !== "tutorial" && tutorialStep !== 0) return false;
  switch (phase) {
    case "menu":
    case "select": {
      const fresh = freshPuzzle(room);
      const isUntouched = isSamePuzzle(puzzle, fresh) && isSamePuzzle(historyBase, fresh);
      return isUntouched && history.length === 0;
    }
    case "play":
      return !isSolved;
    case "complete":
      return (
        isSolved && history.length > 0 && state.records[state.level - 1]! >= puzzleStars(puzzle)
      );
    case "tutorial":
      if (isSolved !== (tutorialStep === 3)) return false;
      if (isSolved) return tutorialDone && history.length > 0;
      return tutorialStep === 2 || tutorialStep === Number(canPull);
  }
}

/** The kept moves lead from the first puzzle to the last, by the rules. */
function hasPlausibleHistory(room: WorkshopRoom, state: WorkshopState): boolean {
  const { history, historyBase, puzzle } = state;
  if (historyBase.moves === 0 && !isSamePuzzle(historyBase, freshPuzzle(room))) return false;
  let at = historyBase;
  for (const entry of history) {
    if (!isEntry(entry) || !isPuzzleOf(room, entry.before)) return false;
    if (isRoomSolved(room, at) || !isSamePuzzle(entry.before, at)) return false;
    const next = applyWorkshopMove(room, at, entry.action);
    if (next === at) return false;
    at = next;
  }
  return isSamePuzzle(at, puzzle);
}

function isEntry(value: unknown): value is WorkshopHistoryEntry {
  if (!isRecord(value) || !hasOnly(value, ["before", "action"])) return false;
  const { action } = value;
  return (
    isRecord(action) &&
    hasOnly(action, ["direction", "pull"]) &&
    (DIRECTIONS as readonly unknown[]).includes(action.direction) &&
    typeof action.pull === "boolean"
  );
}

/** So many moves can have led there: what came before the kept ones is only bounded by that. */
function isPuzzleOf(room: WorkshopRoom, value: unknown): value is WorkshopPuzzle {
  if (!isRecord(value) || !hasOnly(value, ["robot", "crates", "collected", "moves"])) return false;
  const { robot, crates, collected, moves } = value;
  if (!isOpenCell(room, robot) || !isCount(moves, Number.MAX_SAFE_INTEGER)) return false;
  if (!isAscending(crates) || !isAscending(collected)) return false;
  if (crates.length !== room.crates.length || collected.length > Math.min(PARTS, moves)) {
    return false;
  }
  const isFree = (cell: number) => isOpenCell(room, cell) && cell !== robot;
  const isReached = (part: number) => {
    const cell = room.parts[part];
    return cell !== undefined && cellDistance(room, room.robot, cell) <= moves;
  };
  const walked = cellDistance(room, room.robot, robot);
  const under = room.parts.indexOf(robot);
  return (
    crates.every(isFree) &&
    collected.every(isReached) &&
    walked <= moves &&
    walked % 2 === moves % 2 &&
    (under < 0 || collected.includes(under)) &&
    canHaveMoved(room, room.crates, crates, moves)
  );
}

/** Each crate can have come to one of these cells, all together in so many moves. */
function canHaveMoved(
  room: WorkshopRoom,
  [crate, ...others]: readonly number[],
  cells: readonly number[],
  moves: number,
): boolean {
  if (crate === undefined) return true;
  return cells.some((cell, index) => {
    const left = moves - cellDistance(room, crate, cell);
    return (
      left >= 0 &&
      canHaveMoved(
        room,
        others,
        cells.filter((_, other) => other !== index),
        left,
      )
    );
  });
}

function isAscending(value: unknown): value is number[] {
  return (
    Array.isArray(value) &&
    value.every((each, index) => Number.isInteger(each) && (index === 0 || each > value[index - 1]))
  );
}

function isCount(value: unknown, most: number): value is number {
  return Number.isSafeInteger(value) && (value as number) >= 0 && (value as number) <= most;
}

function hasOnly(value: object, keys: readonly string[]): boolean {
  return (
    Object.keys(value).length === keys.length && keys.every((key) => Object.hasOwn(value, key))
  );
}
