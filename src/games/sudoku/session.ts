import { fields, integer, listOf, nullOr, oneOf, optional, where } from "@/core/checks";
import { isCount } from "@/core/numbers";
import { makeRulesRandom, type RulesRandom } from "@/runtime/random";
import type { GameMove } from "@/runtime/rules/state";
import type { SoloSession } from "@/runtime/solo/soloGame";
import {
  candidatesAt,
  FILL,
  type Fill,
  type Grid,
  gridOf,
  indexOf,
  isDigit,
  isFill,
  SPOTS,
  UNIT_KINDS,
  UNITS,
  type UnitKind,
  unitCells,
  unitsClosedAt,
} from "./board";
import { findHint, type SoloHint } from "./hint";
import { emptyNotes, keepCandidates, MAX_NOTES, toggled } from "./notes";
import { dealPuzzle } from "./puzzles";
import { solveGrid } from "./solver";
import { deriveFields, type SudokuLastMove, type SudokuState } from "./state";

/** A solo puzzle as it is saved. */
export interface SudokuSoloSnapshot {
  /** Determines the puzzle. */
  seed: number;
  /** Givens and correct digits, row by row. */
  cells: (number | null)[];
  notes: number[];
  mistakes: number;
  /** Number of digits entered, including wrong ones. */
  seq: number;
  hints: number;
  /** The hint on display, or null. */
  hint: SoloHint | null;
  /** The time played on this puzzle, and the best time on this device. */
  activeMs: number;
  bestActiveMs: number | null;
}

const ME = 1;
const SEED_RANGE = 2 ** 32;
const DAILY_VERSION = 1;
const LAST_DAY = 1e8;
const MAX_TIME_MS = 720 * 3_600_000;
/** The table reports time every few seconds, so a longer time means that the device was asleep. */
const MAX_TIME_AT_ONCE_MS = 120_000;

/** Starts a new puzzle or restores a saved one. Returns null for an invalid save. */
export function createSudokuSoloSession(saved?: unknown, day?: number): SoloSession | null {
  const snapshot = saved === undefined ? newSnapshot(newSeed(day)) : readSudokuSoloSnapshot(saved);
  return snapshot && sessionOf(snapshot, day);
}

/**
 * Restores today's puzzle, or starts it if the save is from an earlier day. Returns null for an
 * invalid save.
 */
export function createDailySudoku(day: number, saved?: unknown): SoloSession | null {
  if (!isCount(day) || day > LAST_DAY) return null;
  if (saved === undefined) return createSudokuSoloSession(undefined, day);
  if (!isDaily(saved) || saved.dailyDay > day) return null;
  const { dailyDay, seed } = saved;
  if (seed !== dailySeed(dailyDay)) return null;
  const session = createSudokuSoloSession(saved, dailyDay);
  return session && dailyDay < day ? createSudokuSoloSession(undefined, day) : session;
}

/** Starts a new puzzle and keeps the best time. */
export function restartSudokuSolo(snapshot: unknown): SoloSession | null {
  const before = readSudokuSoloSnapshot(snapshot);
  if (!before) return null;
  return sessionOf({ ...newSnapshot(newSeed()), bestActiveMs: before.bestActiveMs });
}

/** Returns the same puzzle for the same seed on every device. */
export function seededPuzzle(seed: number): Grid {
  return dealPuzzle(seededRandom(seed));
}

export function dailySeed(day: number): number {
  return (Math.imul(day, 2654435761) + DAILY_VERSION) >>> 0;
}

function newSeed(day?: number): number {
  return day === undefined ? Math.floor(Math.random() * SEED_RANGE) : dailySeed(day);
}

/** Don't change this generator: the puzzles of past days depend on it. */
function seededRandom(seed: number): RulesRandom {
  let state = seed >>> 0;
  return makeRulesRandom((n) => {
    state = (Math.imul(state, 1664525) + 1013904223) >>> 0;
    return Math.floor((state / SEED_RANGE) * n);
  });
}

function newSnapshot(seed: number): SudokuSoloSnapshot {
  return {
    seed,
    cells: seededPuzzle(seed).flat(),
    notes: emptyNotes(),
    mistakes: 0,
    seq: 0,
    hints: 0,
    hint: null,
    activeMs: 0,
    bestActiveMs: null,
  };
}

function sessionOf(run: SudokuSoloSnapshot, day?: number): SoloSession | null {
  const givens = seededPuzzle(run.seed).flat();
  const solution = solveGrid(gridOf(givens))!.flat();
  const entered = () => run.cells.filter((cell, index) => cell !== givens[index]).length;
  const isSolved = () => !run.cells.includes(null);
  const board = () => gridOf(run.cells);
  const fits = run.cells.every(
    (cell, index) => cell === (givens[index] ?? (cell && solution[index])),
  );
  if (!fits || run.seq !== entered() + run.mistakes) return null;
  let lastMove: SudokuLastMove | null = null;
  run.notes = keepCandidates(run.notes, board());

  function addTime(spent: unknown): void {
    if (!isCount(spent) || isSolved()) return;
    run.activeMs = Math.min(MAX_TIME_MS, run.activeMs + Math.min(spent, MAX_TIME_AT_ONCE_MS));
  }

  function showHint(): void {
    if (run.hint) return;
    run.hint = findHint(board());
    if (run.hint) run.hints += 1;
  }

  function enter(fill: Fill): void {
    const index = indexOf(fill);
    const correct = solution[index] === fill.digit;
    const units = correct ? unitsClosedAt(board(), fill.row, fill.col) : [];
    lastMove = { ...fill, player: ME, correct, units };
    run.seq += 1;
    if (!correct) {
      run.mistakes += 1;
      return;
    }
    run.cells[index] = fill.digit;
    run.notes = keepCandidates(run.notes, board());
    if (run.hint && indexOf(run.hint) === index) run.hint = null;
    if (isSolved()) run.bestActiveMs = Math.min(run.activeMs, run.bestActiveMs ?? Infinity);
  }

  return {
    state: () => stateOf(run, givens, lastMove, day),
    dispatch(intent) {
      addTime(intent.spent);
      if (intent.type === "hint") showHint();
      const fill = readFill(board(), intent);
      if (!fill) return;
      if (intent.type === "note") run.notes = toggled(run.notes, fill);
      else if (intent.type === "fill") enter(fill);
    },
    snapshot: () => ({
      ...structuredClone(run),
      ...(day !== undefined && { dailyVersion: DAILY_VERSION, dailyDay: day }),
    }),
    score: () => run.mistakes,
    completed: isSolved,
  };
}

/** Returns the fill if the cell is empty and the digit has no visible conflict, or else null. */
function readFill(board: Grid, intent: GameMove): Fill | null {
  if (!isFill(intent)) return null;
  const { row, col, digit } = intent;
  return candidatesAt(board, row, col).includes(digit) ? { row, col, digit } : null;
}

function stateOf(
  run: SudokuSoloSnapshot,
  givens: readonly (number | null)[],
  lastMove: SudokuLastMove | null,
  day?: number,
): SudokuState {
  const { cells, mistakes, seq, hints, hint, notes, activeMs, bestActiveMs } = run;
  const board = gridOf(cells);
  const owners = cells.map((cell, index) => (cell !== givens[index] ? ME : null));
  const filled = owners.filter((owner) => owner !== null).length;
  const isFull = ({ kind, index }: { kind: UnitKind; index: number }) =>
    unitCells(kind, index).every(({ row, col }) => board[row]![col] !== null);
  const isSolved = !cells.includes(null);
  return deriveFields({
    players: [ME],
    openingSeat: 0,
    turn: isSolved ? null : ME,
    phase: isSolved ? "finished" : "move",
    board,
    owners: gridOf(owners),
    lastMove,
    scores: { [ME]: filled + UNITS.filter(isFull).length },
    filled: { [ME]: filled },
    mistakes: { [ME]: mistakes },
    mistakeLimit: 0,
    moveSeq: seq,
    moveNumber: filled + mistakes,
    winner: isSolved ? ME : null,
    endReason: isSolved ? "filled" : null,
    ...(day !== undefined && { soloDailyDay: day }),
    soloNotes: [...notes],
    soloHint: hint && { ...hint },
    soloHints: hints,
    soloTime: { activeMs, bestActiveMs },
  });
}

/**
 * Returns a copy of a valid saved run, or null. Fields missing in older saves get default values.
 */
export function readSudokuSoloSnapshot(value: unknown): SudokuSoloSnapshot | null {
  if (!isRun(value)) return null;
  const { seed, cells, notes, mistakes, seq } = value;
  const { hints = 0, hint = null, activeMs = 0, bestActiveMs = null } = value;
  if (mistakes > seq || (hint && cells[indexOf(hint)] !== null)) return null;
  return structuredClone({
    seed,
    cells,
    notes,
    mistakes,
    seq,
    hints,
    hint,
    activeMs,
    bestActiveMs,
  });
}

const isSeed = integer(0, SEED_RANGE - 1);
const isTime = integer(0, MAX_TIME_MS);

const isHint = where(
  fields({
    ...FILL,
    technique: oneOf("single", "only"),
    unit: oneOf(null, ...UNIT_KINDS),
  }),
  ({ technique, unit }) => (technique === "single") === (unit === null),
);

const isRun = fields({
  seed: isSeed,
  cells: listOf(nullOr(isDigit), SPOTS.length),
  notes: listOf(integer(0, MAX_NOTES), SPOTS.length),
  mistakes: isCount,
  seq: isCount,
  hints: optional(integer(0, SPOTS.length)),
  hint: optional(nullOr(isHint)),
  activeMs: optional(isTime),
  bestActiveMs: optional(nullOr(isTime)),
});

const isDaily = fields({ dailyVersion: oneOf(DAILY_VERSION), dailyDay: isCount, seed: isSeed });
