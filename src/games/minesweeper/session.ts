/*
 * Plays minesweeper for one person and presents it as a race with a single player.
 * `createSweepSession` holds one mutable snapshot, `playSweep` changes it in place, and `stateOf`
 * derives the complete state from it on every call. The game ends at the first mine or when all
 * safe cells are open, and after that moves are ignored.
 */
import { fields, oneOf } from "@/core/checks";
import { isCount } from "@/core/numbers";
import { spotFields } from "@/runtime/grid/spots";
import type { GameMove } from "@/runtime/rules/state";
import type { SoloSession } from "@/runtime/solo/soloGame";
import {
  CELLS,
  type Cell,
  type CellView,
  cellOf,
  drawMines,
  floodReveal,
  isCells,
  MINES,
  minesAround,
  NEIGHBOURS,
  SAFE_CELLS,
  SIDE,
} from "./board";
import { FIELD, type MinesweeperLastMove, type MinesweeperState, NO_STATS } from "./state";

/** A solo game as it is saved. */
export interface MinesweeperSoloSnapshot {
  /**
   * Empty until the first cell is opened: the mines are then placed away from it and its
   * neighbours.
   */
  mines: Cell[];
  /**
   * In the order of opening. An exploded mine goes into `hit` instead.
   */
  open: Cell[];
  flags: Cell[];
  /** The mine that exploded, or null. */
  hit: Cell | null;
  /**
   * Counts every move that changed something, flags included.
   */
  moves: number;
  /**
   * The score. Counts safe reveals only, however many cells each one opened.
   */
  reveals: number;
}

const ME = 1;

/** Starts a new game or restores a saved one. Returns null for an invalid snapshot. */
export function createSweepSession(
  snapshot?: unknown,
  random: () => number = Math.random,
): SoloSession | null {
  // Both branches give an object that belongs to this session, so later moves don't alter the
  // caller's snapshot.
  const sweep =
    snapshot === undefined
      ? { mines: [], open: [], flags: [], hit: null, moves: 0, reveals: 0 }
      : readSweepSnapshot(snapshot);
  if (!sweep) return null;
  // Isn't part of the snapshot, so a restored game has no last move until the next one is played.
  let lastMove: MinesweeperLastMove | null = null;
  return {
    state: () => stateOf(sweep, lastMove),
    dispatch(intent) {
      // An ignored move returns null and leaves the previous last move in place.
      lastMove = playSweep(sweep, intent, random) ?? lastMove;
    },
    snapshot: () => structuredClone(sweep),
    score: () => sweep.reveals,
    completed: () => isCleared(sweep),
    runEnded: () => hasEnded(sweep),
    canResume: () => !hasEnded(sweep),
  };
}

const isCleared = ({ open }: MinesweeperSoloSnapshot) => open.length === SAFE_CELLS;
const hasEnded = (sweep: MinesweeperSoloSnapshot) => sweep.hit !== null || isCleared(sweep);

/**
 * Also limits `row` and `col` to the board, which `cellOf` below relies on.
 */
const isPlay = fields({ type: oneOf("reveal", "toggle_flag"), ...spotFields(SIDE, SIDE) });

/** Applies the move. Returns null if it changes nothing. */
function playSweep(
  sweep: MinesweeperSoloSnapshot,
  intent: GameMove,
  random: () => number,
): MinesweeperLastMove | null {
  if (hasEnded(sweep) || !isPlay(intent)) return null;
  const { type, row, col } = intent;
  const spot = { row, col };
  const cell = cellOf(spot);
  if (sweep.open.includes(cell)) return null;
  const isFlagged = sweep.flags.includes(cell);
  const played = { player: ME, type, ...spot, revealed: 0 } as const;

  if (type === "toggle_flag") {
    // Stops at as many flags as there are mines. Removing a flag is still possible then.
    if (!isFlagged && sweep.flags.length === MINES) return null;
    if (isFlagged) sweep.flags = sweep.flags.filter((flag) => flag !== cell);
    else sweep.flags.push(cell);
    sweep.moves += 1;
    return { ...played, outcome: isFlagged ? "unflagged" : "flagged" };
  }

  if (isFlagged) return null;
  // Flags alone don't place the mines. Opening the corner cell 0 leaves 81 - 4 = 77 cells for
  // them, and opening cell 40 in the middle leaves 72.
  if (sweep.mines.length === 0) {
    const free = CELLS.filter((other) => other !== cell && !NEIGHBOURS[cell]!.includes(other));
    sweep.mines = drawMines(free, (n) => Math.floor(random() * n));
  }
  sweep.moves += 1;
  // The hit counts as a move but not as a reveal, and the cell stays out of `open`, where only
  // safe cells may be.
  if (sweep.mines.includes(cell)) {
    sweep.hit = cell;
    return { ...played, outcome: "mine" };
  }
  // Passes the flagged cells too, so they stay covered. To clear the field, a player has to remove
  // flags from safe cells and open these one by one.
  const opened = floodReveal(sweep.mines, cell, [...sweep.open, ...sweep.flags]);
  sweep.open.push(...opened);
  sweep.reveals += 1;
  return { ...played, outcome: "safe", revealed: opened.length };
}

/** Returns the state as a race with one player; the mines are visible once the game has ended. */
function stateOf(
  sweep: MinesweeperSoloSnapshot,
  lastMove: MinesweeperLastMove | null,
): MinesweeperState {
  const { mines, open, flags, hit, moves } = sweep;
  const ended = hasEnded(sweep);
  const cleared = isCleared(sweep);
  // Mines are tested before flags, so a flagged mine appears as a mine once the game has ended.
  const board = CELLS.map((cell): CellView => {
    if (ended && mines.includes(cell)) return "mine";
    if (flags.includes(cell)) return "flag";
    return open.includes(cell) ? minesAround(mines, cell) : "covered";
  });
  // Rounded down, so 100 means cleared: 70 of 71 cells give 98.
  const progress = Math.floor((open.length / SAFE_CELLS) * 100);
  // The values after `FIELD` must follow it, because `penaltyMs` replaces the one from the race.
  return {
    ...FIELD,
    penaltyMs: 0,
    commitment: "",
    sealSalt: "",
    players: [ME],
    turn: ended ? null : ME,
    phase: ended ? "finished" : "race",
    moveNumber: moves,
    moveSeq: moves,
    winner: null,
    options: [],
    endReason: cleared ? "solo_cleared" : hit === null ? null : "solo_mine",
    ready: { [ME]: true },
    minefield: ended ? [...mines] : [],
    secret: {},
    racers: { [ME]: { progress, ready: true, finished: cleared } },
    privateBoard: board,
    myStats: {
      ...NO_STATS,
      player: ME,
      cleared: open.length,
      mistakes: hit === null ? 0 : 1,
      flags: flags.length,
    },
    lastMove: lastMove && { ...lastMove },
  };
}

/** Returns a copy of a valid saved game, or null. */
export function readSweepSnapshot(value: unknown): MinesweeperSoloSnapshot | null {
  if (!isSweep(value)) return null;
  const { mines, open, flags, hit, moves, reveals } = value;
  // A flagged cell can't be opened, so a mine that exploded never has a flag.
  const isHit = hit !== null && mines.includes(hit) && !flags.includes(hit);
  // The first reveal places the mines and is always safe, so mines, open cells and reveals are
  // either all missing or all present. Each reveal is also a move, hence `reveals` can't exceed
  // `moves`.
  const fits =
    (mines.length === 0 || mines.length === MINES) &&
    (mines.length === 0) === (open.length === 0) &&
    flags.length <= MINES &&
    !open.some((cell) => mines.includes(cell) || flags.includes(cell)) &&
    (hit === null || (isHit && open.length < SAFE_CELLS)) &&
    reveals <= moves &&
    reveals > 0 === open.length > 0;
  return fits ? structuredClone({ mines, open, flags, hit, moves, reveals }) : null;
}

const isSweep = fields({
  mines: isCells,
  open: isCells,
  flags: isCells,
  hit: oneOf(null, ...CELLS),
  moves: isCount,
  reveals: isCount,
});
