import { DIRECTIONS, type Direction, isDirection } from "@/runtime/grid/directions";
import { isOpenCell, neighbourCell, PARTS, type WorkshopRoom } from "./room";

/** How things stand in a room. */
export interface WorkshopPuzzle {
  robot: number;
  /** In ascending order: one crate is as good as another. */
  crates: number[];
  /** Numbers of the parts that were picked up, ascending. */
  collected: number[];
  moves: number;
}

export interface WorkshopMove {
  direction: Direction;
  /** With the magnet: the crate behind the robot comes along. */
  pull: boolean;
}

export interface WorkshopHistoryEntry {
  before: WorkshopPuzzle;
  action: WorkshopMove;
}

export const MOST_UNDOS = 64;

const OPPOSITE: Readonly<Record<Direction, Direction>> = {
  up: "down",
  right: "left",
  down: "up",
  left: "right",
};
const ascending = (one: number, other: number) => one - other;

/** The product itself doesn't call this: it is part of what other modules may rely on. */
export const oppositeDirection = (direction: Direction) => OPPOSITE[direction];

export function freshPuzzle({ robot, crates }: WorkshopRoom): WorkshopPuzzle {
  return { robot, crates: [...crates].sort(ascending), collected: [], moves: 0 };
}

/** The puzzle after the move; the same object when nothing gives way. */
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

/** Where the magnet could pull a crate now. */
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

/** Notes a move. `historyBase` is the puzzle from which the kept moves lead on. */
export function pushHistory(
  history: readonly WorkshopHistoryEntry[],
  historyBase: WorkshopPuzzle,
  before: WorkshopPuzzle,
  action: WorkshopMove,
): { history: WorkshopHistoryEntry[]; historyBase: WorkshopPuzzle } {
  const kept = [...history, { before, action }].slice(-MOST_UNDOS);
  const isFull = history.length === MOST_UNDOS;
  return { history: kept, historyBase: isFull ? kept[0]!.before : historyBase };
}

/** Takes the last move back; null when there is none. */
export function popHistory(
  history: readonly WorkshopHistoryEntry[],
): { history: WorkshopHistoryEntry[]; puzzle: WorkshopPuzzle } | null {
  const last = history.at(-1);
  return last ? { history: history.slice(0, -1), puzzle: last.before } : null;
}
