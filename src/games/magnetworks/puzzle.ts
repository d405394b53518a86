import { DIRECTIONS, type Direction, isDirection } from "@/runtime/grid/directions";
import { isOpenCell, neighbourCell, PARTS, type WorkshopRoom } from "./room";

export interface WorkshopPuzzle {
  robot: number;
  /** Ascending, because crates are interchangeable. */
  crates: number[];
  /** Indexes of the collected parts, ascending. */
  collected: number[];
  moves: number;
}

export interface WorkshopMove {
  direction: Direction;
  /** Whether the magnet pulls the crate behind the robot along. */
  pull: boolean;
}

export interface WorkshopHistoryEntry {
  before: WorkshopPuzzle;
  action: WorkshopMove;
}

export const MAX_UNDOS = 64;

const OPPOSITE: Readonly<Record<Direction, Direction>> = {
  up: "down",
  right: "left",
  down: "up",
  left: "right",
};
const ascending = (one: number, other: number) => one - other;

/** Not used by the app, but part of this module's interface. */
export const oppositeDirection = (direction: Direction) => OPPOSITE[direction];

export function freshPuzzle({ robot, crates }: WorkshopRoom): WorkshopPuzzle {
  return { robot, crates: [...crates].sort(ascending), collected: [], moves: 0 };
}

/** Returns the same object if the move is impossible. */
export function applyWorkshopMove(
  room: WorkshopRoom,
  puzzle: WorkshopPuzzle,
  { direction, pull }: WorkshopMove,
): WorkshopPuzzle {
  const { robot, crates, collected, moves } = puzzle;
  if (!isDirection(direction) || !Number.isSafeInteger(moves + 1)) return puzzle;
  const to = neighbourCell(room, robot, direction);
  if (!isOpenCell(room, to)) return puzzle;
  let moved: [from: number, to: number] | null = null;
  if (pull) {
    const behind = neighbourCell(room, robot, OPPOSITE[direction]);
    if (behind === null || !crates.includes(behind) || crates.includes(to)) return puzzle;
    moved = [behind, robot];
  } else if (crates.includes(to)) {
    const beyond = neighbourCell(room, to, direction);
    if (!isOpenCell(room, beyond) || crates.includes(beyond)) return puzzle;
    moved = [to, beyond];
  }
  const part = room.parts.indexOf(to);
  const isNew = part >= 0 && !collected.includes(part);
  return {
    robot: to,
    crates: moved
      ? crates.map((crate) => (crate === moved[0] ? moved[1] : crate)).sort(ascending)
      : [...crates],
    collected: isNew ? [...collected, part].sort(ascending) : [...collected],
    moves: moves + 1,
  };
}

/** Directions in which the magnet can pull a crate now. */
export function pullDirections(room: WorkshopRoom, puzzle: WorkshopPuzzle): Direction[] {
  return DIRECTIONS.filter(
    (direction) => applyWorkshopMove(room, puzzle, { direction, pull: true }) !== puzzle,
  );
}

export function isRoomSolved({ docks }: WorkshopRoom, { crates }: WorkshopPuzzle): boolean {
  return docks.every((dock) => crates.includes(dock));
}

export function puzzleStars({ collected }: WorkshopPuzzle): 1 | 2 | 3 {
  if (collected.length === PARTS) return 3;
  return collected.length > 0 ? 2 : 1;
}

export function isSamePuzzle(one: WorkshopPuzzle, other: WorkshopPuzzle): boolean {
  return (
    one.robot === other.robot &&
    one.moves === other.moves &&
    `${one.crates}` === `${other.crates}` &&
    `${one.collected}` === `${other.collected}`
  );
}

/**
 * Adds a move and drops the oldest one if the history is full. `historyBase` is the puzzle before
 * the first move in the history.
 */
export function pushHistory(
  history: readonly WorkshopHistoryEntry[],
  historyBase: WorkshopPuzzle,
  before: WorkshopPuzzle,
  action: WorkshopMove,
): { history: WorkshopHistoryEntry[]; historyBase: WorkshopPuzzle } {
  const kept = [...history, { before, action }].slice(-MAX_UNDOS);
  const isFull = history.length === MAX_UNDOS;
  return { history: kept, historyBase: isFull ? kept[0]!.before : historyBase };
}

/** Undoes the last move; null if there is none. */
export function popHistory(
  history: readonly WorkshopHistoryEntry[],
): { history: WorkshopHistoryEntry[]; puzzle: WorkshopPuzzle } | null {
  const last = history.at(-1);
  return last ? { history: history.slice(0, -1), puzzle: last.before } : null;
}
