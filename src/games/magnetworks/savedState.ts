/*
 * Decides whether a saved value of unknown shape can be resumed. The shape and number ranges are
 * checked first, because the later checks index lists and apply moves without testing types again.
 * Then the records, the bounds of both stored puzzles, the phase and finally the replayed history
 * must agree with each other and with the room. A single disagreement gives null for the whole
 * run; nothing is repaired.
 */
import { exactly, integer, isFlag, listOf, oneOf, where } from "@/core/checks";
import { isCount } from "@/core/numbers";
import { isDirection } from "@/runtime/grid/directions";
import { highestUnlockedLevel, LEVELS } from "./campaign";
import {
  applyWorkshopMove,
  freshPuzzle,
  isRoomSolved,
  isSamePuzzle,
  MAX_UNDOS,
  pullDirections,
  puzzleStars,
  type WorkshopPuzzle,
} from "./puzzle";
import { cellDistance, isOpenCell, PARTS, type WorkshopRoom } from "./room";
import { currentRoom, type WorkshopState } from "./session";

/**
 * Strictly ascending, so duplicates fail as well: [7, 12] passes, [12, 7] and [7, 7] don't.
 * `isSamePuzzle` compares the lists as text and relies on this order.
 */
const isCells = where(listOf(isCount), (cells) =>
  cells.every((cell, index) => index === 0 || cell > cells[index - 1]!),
);
const isPuzzle = exactly({ robot: isCount, crates: isCells, collected: isCells, moves: isCount });
const isMove = exactly({ direction: isDirection, pull: isFlag });

const isRun = exactly({
  format: oneOf(1),
  contentVersion: oneOf(1),
  phase: oneOf("menu", "select", "play", "tutorial", "complete"),
  level: integer(1, LEVELS),
  puzzle: isPuzzle,
  history: listOf(exactly({ before: isPuzzle, action: isMove }), 0, MAX_UNDOS),
  historyBase: isPuzzle,
  records: listOf(integer(0, 3), LEVELS),
  tutorialDone: isFlag,
  tutorialStep: integer(0, 3),
  armed: isFlag,
  feedback: oneOf(
    ...(["ready", "blocked", "noPull", "armed", "cancelled"] as const),
    ...(["undo", "walk", "push", "pull", "pickup"] as const),
  ),
});

/** Returns a copy of the saved run, or null if the rules can't produce it. */
export function readWorkshopState(value: unknown): WorkshopState | null {
  if (!isRun(value)) return null;
  const room = currentRoom(value);
  // The order matters: both puzzles are known to fit the room before the last two checks apply
  // moves to them.
  const isPlausible =
    hasPlausibleRecords(value) &&
    isPuzzleOf(room, value.puzzle) &&
    isPuzzleOf(room, value.historyBase) &&
    hasPlausiblePhase(room, value) &&
    hasPlausibleHistory(room, value);
  // The copy keeps later changes to the run away from the value that was passed in.
  return isPlausible ? structuredClone(value) : null;
}

/** Rooms are unlocked in order, after the tutorial. */
function hasPlausibleRecords({ level, phase, records, tutorialDone }: WorkshopState): boolean {
  const open = highestUnlockedLevel(records);
  // If level 3 is the highest open one, the slice starts at the record of room 4, and from there
  // on no stars are allowed.
  if (level > open || records.slice(open).some(Boolean)) return false;
  return tutorialDone || (phase !== "play" && phase !== "complete" && !records.some(Boolean));
}

function hasPlausiblePhase(room: WorkshopRoom, state: WorkshopState): boolean {
  const { phase, puzzle, historyBase, history, armed, tutorialStep, tutorialDone } = state;
  const isSolved = isRoomSolved(room, puzzle);
  const canPull = pullDirections(room, puzzle).length > 0;
  // The magnet can be on only while there is a crate to pull in an unfinished room.
  if (armed && (isSolved || !canPull || (phase !== "play" && phase !== "tutorial"))) return false;
  if (phase !== "tutorial" && tutorialStep !== 0) return false;
  switch (phase) {
    case "menu":
    case "select": {
      // Outside a room no progress is kept, so the puzzle must be the untouched start of the room.
      const fresh = freshPuzzle(room);
      const isUntouched = isSamePuzzle(puzzle, fresh) && isSamePuzzle(historyBase, fresh);
      return isUntouched && history.length === 0;
    }
    case "play":
      return !isSolved;
    case "complete":
      // Winning takes at least one move. The record may be higher than the stars of this puzzle,
      // because an earlier and better result is kept.
      return (
        isSolved && history.length > 0 && state.records[state.level - 1]! >= puzzleStars(puzzle)
      );
    case "tutorial":
      if (isSolved !== (tutorialStep === 3)) return false;
      if (isSolved) return tutorialDone && history.length > 0;
      // Step 2 holds wherever the robot stands. Before it, the step follows the position: 0 when
      // no crate can be pulled, 1 when one can.
      return tutorialStep === 2 || tutorialStep === Number(canPull);
  }
}

/** Replays the history from `historyBase` and compares the result with the current puzzle. */
function hasPlausibleHistory(room: WorkshopRoom, state: WorkshopState): boolean {
  const { history, historyBase, puzzle } = state;
  // A base with moves behind it has lost its older history, so only its bounds are known. With
  // zero moves it must be the start itself.
  if (historyBase.moves === 0 && !isSamePuzzle(historyBase, freshPuzzle(room))) return false;
  let at = historyBase;
  for (const entry of history) {
    if (!isPuzzleOf(room, entry.before)) return false;
    // No move can follow a solved position.
    if (isRoomSolved(room, at) || !isSamePuzzle(entry.before, at)) return false;
    const next = applyWorkshopMove(room, at, entry.action);
    if (next === at) return false;
    at = next;
  }
  // This compares the move counts too, so the base's moves plus the length of the history must
  // equal the current count.
  return isSamePuzzle(at, puzzle);
}

/**
 * Whether the puzzle is possible after this number of moves. Moves older than the history can't be
 * replayed, so this only checks bounds.
 */
function isPuzzleOf(
  room: WorkshopRoom,
  { robot, crates, collected, moves }: WorkshopPuzzle,
): boolean {
  if (!isOpenCell(room, robot) || crates.length !== room.crates.length) return false;
  // A move enters one cell and so collects at most one part.
  if (collected.length > Math.min(PARTS, moves)) return false;
  const isFree = (cell: number) => isOpenCell(room, cell) && cell !== robot;
  const isReached = (part: number) => {
    const cell = room.parts[part];
    return cell !== undefined && cellDistance(room, room.robot, cell) <= moves;
  };
  const walked = cellDistance(room, room.robot, robot);
  const under = room.parts.indexOf(robot);
  // A move changes the column or row by one, so distance and move count are both even or both odd:
  // two cells away after 4 moves is possible, after 5 it isn't. A robot on a part must have
  // collected it on entering.
  return (
    crates.every(isFree) &&
    collected.every(isReached) &&
    walked <= moves &&
    walked % 2 === moves % 2 &&
    (under < 0 || collected.includes(under)) &&
    canHaveMoved(room, room.crates, crates, moves)
  );
}

/**
 * Whether the crates can have reached these cells, in any assignment, within this number of moves.
 */
function canHaveMoved(
  room: WorkshopRoom,
  [crate, ...others]: readonly number[],
  cells: readonly number[],
  moves: number,
): boolean {
  if (crate === undefined) return true;
  return cells.some((cell, index) => {
    // A move shifts at most one crate by one cell, so the crates share one budget. With width 6
    // and 2 moves, crates 8 and 10 can reach 9 and 16: the first leaves 1 move, the second 0. With
    // 1 move, both assignments go below zero.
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
