/*
 * Runs 2048 for one player, with a main game and an optional practice run beside it. A new or
 * checked save becomes one mutable run object, which the session's closures share and change on
 * each dispatched move. Both kinds of play use the same slide step, but the main game draws its
 * tiles from the chance function and practice from a stored seed. The state for display is built
 * anew from the run on each request, and snapshots are copies of it.
 */
import { allDiffer, fields, integer, listOf, nullOr, oneOf, optional, where } from "@/core/checks";
import { isCount } from "@/core/numbers";
import { SEED_STEP, seededRandom } from "@/runtime/bots/budget";
import { isDirection } from "@/runtime/grid/directions";
import type { GameMove } from "@/runtime/rules/state";
import type { SoloSession } from "@/runtime/solo/soloGame";
import {
  type Board,
  boardCanMove,
  CELLS,
  emptyBoard,
  emptyCells,
  largestTile,
  slideBoard,
} from "./board";
import { type Duel2048LastMove, type Duel2048State, TILE_MILESTONES } from "./state";

/**
 * A fixed starting board and the tile that has to be made from it.
 */
export interface PracticePosition {
  board: Board;
  target: number;
  /** The seed for the new tiles, which are the same in each attempt. */
  seed: number;
}

// biome-ignore format: boards, row by row.
export const PRACTICE_POSITIONS: readonly PracticePosition[] = [
  {
    board: [
      0, 0, 0, 0,
      0, 0, 0, 0,
      0, 0, 0, 8,
      64, 32, 16, 8,
    ],
    target: 128, seed: 541589505,
  },
  {
    board: [
      64, 0, 0, 0,
      2, 0, 0, 0,
      0, 0, 4, 0,
      0, 0, 0, 64,
    ],
    target: 128, seed: 541589506,
  },
  {
    board: [
      2, 4, 8, 2,
      4, 8, 2, 4,
      2, 16, 4, 8,
      32, 16, 8, 2,
    ],
    target: 64, seed: 541589507,
  },
  {
    board: [
      0, 0, 0, 0,
      0, 0, 0, 0,
      4, 4, 8, 16,
      128, 64, 32, 16,
    ],
    target: 256, seed: 541589508,
  },
  {
    board: [
      0, 0, 0, 0,
      0, 2, 0, 0,
      64, 64, 128, 256,
      1024, 512, 0, 0,
    ],
    target: 2048, seed: 541589509,
  },
];

/**
 * An attempt at one practice position, where position is an index into PRACTICE_POSITIONS. It has
 * the same board, points and moves fields as the main game, so slide can work on either.
 */
export interface PracticeRun {
  position: number;
  board: Board;
  moves: number;
  points: number;
  /** The state of the random generator for new tiles. */
  rng: number;
}

/**
 * The saved form of a session. Board, points and moves belong to the main game and stay untouched
 * while practice holds a run.
 */
export interface Duel2048SoloSnapshot {
  board: Board;
  points: number;
  moves: number;
  /** Tiles that have been reached on this device. */
  milestones: number[];
  practice: PracticeRun | null;
  /** For each position, the fewest moves in which its target was reached. */
  practiceBest: (number | null)[];
}

/** Returns a number from 0 to less than 1. Solo games don't need a secure generator. */
export type Chance = () => number;

const ME = 1;
const TWO_CHANCE = 0.9;

/** Starts a new game or continues a saved one. Returns null if the save is invalid. */
export function createDuel2048Session(
  snapshot?: unknown,
  chance: Chance = Math.random,
): SoloSession | null {
  // Only a missing snapshot starts a new game. An invalid one gives null and isn't silently
  // replaced.
  const run = snapshot === undefined ? newRun(chance) : readDuel2048Snapshot(snapshot);
  return run && sessionOf(run, chance);
}

/** Starts a new game, but keeps milestones and practice results. */
export function restartDuel2048Session(
  snapshot: unknown,
  chance: Chance = Math.random,
): SoloSession | null {
  const run = readDuel2048Snapshot(snapshot);
  if (!run) return null;
  const { milestones, practiceBest } = run;
  // The kept fields come after the spread so that they replace the empty ones of the new run. A
  // practice run in progress is dropped.
  return sessionOf({ ...newRun(chance), milestones, practiceBest }, chance);
}

function newRun(chance: Chance): Duel2048SoloSnapshot {
  const { board } = spawn(spawn(emptyBoard(), chance).board, chance);
  const practiceBest = PRACTICE_POSITIONS.map(() => null);
  return { board, points: 0, moves: 0, milestones: [], practice: null, practiceBest };
}

/**
 * Puts a 2 or a 4 on a free cell of a copied board. At least one cell must be free, which holds
 * for a new board and after a slide that moved something.
 */
function spawn(board: Board, chance: Chance): { board: Board; cell: number } {
  const cells = emptyCells(board);
  // With 12 free cells, a draw of 0.5 gives index 6, the seventh free cell. Draws below 1 keep the
  // index in range.
  const cell = cells[Math.floor(chance() * cells.length)]!;
  const next = [...board];
  // This is the second draw, after the one for the cell. Practice relies on exactly two draws for
  // each tile.
  next[cell] = chance() < TWO_CHANCE ? 2 : 4;
  return { board: next, cell };
}

function sessionOf(run: Duel2048SoloSnapshot, chance: Chance): SoloSession {
  // These three describe the latest slide only. They aren't part of the snapshot, so a resumed
  // session starts without them.
  let lastMove: Duel2048LastMove | null = null;
  let fresh: number[] = [];
  let newBest = false;
  const isStuck = () => !boardCanMove(run.board);

  /** Slides the game or the practice run. Returns false if nothing would change. */
  function slide(
    game: Duel2048SoloSnapshot | PracticeRun,
    direction: unknown,
    draw: Chance,
  ): boolean {
    if (!isDirection(direction)) return false;
    const { moved, gained, merges, board } = slideBoard(game.board, direction);
    // Leaves before a tile is drawn, so a slide without effect uses no random numbers and isn't
    // counted.
    if (!moved) return false;
    const spawned = spawn(board, draw);
    game.board = spawned.board;
    game.points += gained;
    game.moves += 1;
    const played = { player: ME, type: "slide", direction, gained, merges } as const;
    lastMove = { ...played, spawnedAt: spawned.cell };
    return true;
  }

  function slideGame(direction: unknown): void {
    if (!slide(run, direction, chance)) return;
    const reached = reachedBy(run.board);
    // Compared with the milestones before they are extended below. In the other order, nothing
    // would ever be fresh.
    fresh = reached.filter((tile) => !run.milestones.includes(tile));
    run.milestones = union(run.milestones, fresh);
  }

  function slidePractice(practice: PracticeRun, direction: unknown): void {
    const { target } = PRACTICE_POSITIONS[practice.position]!;
    // A run that has made its target is over, even if tiles could still move. Without this check,
    // more slides would raise its move count.
    if (largestTile(practice.board) >= target) return;
    if (!slide(practice, direction, seededRandom(practice.rng))) return;
    // Each new tile uses two random numbers: one for the cell, one for the value.
    practice.rng = (practice.rng + 2 * SEED_STEP) % 2 ** 32;
    const best = run.practiceBest[practice.position] ?? Number.POSITIVE_INFINITY;
    // A best of 12 is beaten by 11 moves but not by another 12. The first success is compared with
    // infinity and therefore counts.
    newBest = largestTile(practice.board) >= target && practice.moves < best;
    if (newBest) run.practiceBest[practice.position] = practice.moves;
  }

  function enterPractice(position: unknown): void {
    // A position that isn't a count, or is past the end of the list, gives no start and changes
    // nothing.
    const start = isCount(position) && PRACTICE_POSITIONS[position];
    if (!start) return;
    // Also restarts a run in progress. Going back to the position's seed is what makes the tiles
    // repeat.
    turnTo({ position, board: [...start.board], moves: 0, points: 0, rng: start.seed });
  }

  // Enters or leaves practice. The details of the last slide are cleared because they belong to
  // the board that is being left.
  function turnTo(practice: PracticeRun | null): void {
    run.practice = practice;
    lastMove = null;
    fresh = [];
    newBest = false;
  }

  return {
    state: () => stateOf(run, lastMove, fresh, newBest),
    dispatch({ type, direction, position }: GameMove) {
      const { practice } = run;
      if (type === "practice") enterPractice(position);
      else if (type === "practice-exit" && practice) turnTo(null);
      else if (type === "slide" && practice) slidePractice(practice, direction);
      else if (type === "slide") slideGame(direction);
    },
    // A copy, because later moves change run in place.
    snapshot: () => structuredClone(run),
    // The points of the main game, also while a practice run is on display.
    score: () => run.points,
    completed: isStuck,
    // While the player is practising, the end of the game isn't reported yet.
    runEnded: () => run.practice === null && isStuck(),
  };
}

/**
 * Includes the smaller milestones: a largest tile of 1024 gives 256, 512 and 1024.
 */
const reachedBy = (board: Board) => TILE_MILESTONES.filter((tile) => tile <= largestTile(board));

/**
 * Filtering the fixed list keeps the result in ascending order and without duplicates, as isGame
 * requires of a save.
 */
const union = (some: readonly number[], others: readonly number[]) =>
  TILE_MILESTONES.filter((tile) => some.includes(tile) || others.includes(tile));

/** Presents the game or the practice run as a race with one player and without a clock. */
function stateOf(
  run: Duel2048SoloSnapshot,
  lastMove: Duel2048LastMove | null,
  fresh: number[],
  newBest: boolean,
): Duel2048State {
  const { practice, milestones, practiceBest } = run;
  // The run on display is practice if there is one. The move numbers follow it: they start at 0 on
  // entering and return to the main game's count on leaving.
  const { board, points, moves } = practice ?? run;
  const target = practice && PRACTICE_POSITIONS[practice.position]!.target;
  const largest = largestTile(board);
  const isMade = target !== null && largest >= target;
  // A made target is tested first, so a run that reaches it on a blocked board ends as
  // practice_goal and not as stuck.
  const finished = isMade || !boardCanMove(board);
  const stuck = practice ? "practice_stuck" : "solo_stuck";
  const active = practice && {
    position: practice.position,
    target: target!,
    newBest,
    best: practiceBest[practice.position] ?? null,
  };
  return {
    players: [ME],
    turn: finished ? null : ME,
    phase: finished ? "finished" : "race",
    clock: null,
    clockRevision: 0,
    startedAtMs: null,
    deadlineMs: null,
    secret: {},
    privateBoard: [...board],
    myPlayer: ME,
    racers: { [ME]: { score: points, moves, largest, finished } },
    spawnTokens: [],
    sealSalt: "",
    commitment: "",
    lastMove,
    moveNumber: moves,
    moveSeq: moves,
    winner: null,
    options: [],
    endReason: finished ? (isMade ? "practice_goal" : stuck) : null,
    soloMilestones: { reached: [...milestones], fresh: [...fresh] },
    soloPractice: {
      active,
      bests: [...practiceBest],
      targets: PRACTICE_POSITIONS.map(({ target }) => target),
    },
  };
}

/** Returns a copy of a saved game, or null if it is invalid. */
function readDuel2048Snapshot(value: unknown): Duel2048SoloSnapshot | null {
  if (!isGame(value)) return null;
  // Fields that older saves lack get empty defaults.
  const { board, points, moves, milestones = [], practice = null, practiceBest = [] } = value;
  // Milestones are completed from the board, so an older save with a 512 gets 256 and 512. The
  // bests are filled up with null to one entry for each position.
  return structuredClone({
    board,
    points,
    moves,
    practice,
    milestones: union(milestones, reachedBy(board)),
    practiceBest: PRACTICE_POSITIONS.map((_, position) => practiceBest[position] ?? null),
  });
}

/**
 * Zero is an empty cell and needs its own case, as its logarithm isn't an integer. 1 is excluded
 * because it is a power of two but not a tile, and 6 fails with about 2.58.
 */
const isTile = where(
  isCount,
  (tile) => tile !== 1 && (tile === 0 || Number.isInteger(Math.log2(tile))),
);
/**
 * At least one cell must hold a tile.
 */
const isBoard = where(listOf(isTile, CELLS), (board) => board.some(Boolean));

const isPractice = fields({
  position: integer(0, PRACTICE_POSITIONS.length - 1),
  board: isBoard,
  moves: isCount,
  points: isCount,
  rng: integer(0, 2 ** 32 - 1),
});

/** Older saves don't have milestones and practice results. */
const isGame = fields({
  board: isBoard,
  points: isCount,
  moves: isCount,
  milestones: optional(where(listOf(oneOf(...TILE_MILESTONES)), allDiffer)),
  practice: optional(nullOr(isPractice)),
  practiceBest: optional(listOf(nullOr(integer(1)), 0, PRACTICE_POSITIONS.length)),
});
