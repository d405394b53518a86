/*
 * Plays match-3 alone, without a limit on swaps, and records the goals reached. A session keeps
 * the run, its last move and the newly reached goals in a closure; `dispatch` replaces them after
 * each scoring swap, while `state`, `score` and `snapshot` read from them. Saved runs enter
 * through `readMatch3Snapshot`, so a damaged save gives no session.
 */
import { allDiffer, fields, listOf, oneOf, optional, where } from "@/core/checks";
import { isCount } from "@/core/numbers";
import { makeRulesRandom, type RulesRandom } from "@/runtime/random";
import type { SoloSession } from "@/runtime/solo/soloGame";
import { type Board, boardMatches, isBoard, isSwap, legalSwaps, swapValue } from "./board";
import { freshBoard, playSwap } from "./cascade";
import { type GoalId, newGoals, SOLO_GOALS } from "./goals";
import type { Match3LastMove, Match3State } from "./state";

export interface Match3SoloSnapshot {
  board: Board;
  points: number;
  moves: number;
  /** Including goals of earlier runs, in the order of `SOLO_GOALS`. */
  goals: GoalId[];
}

const ME = 1;

/** Solo boards don't have to be reproducible, so any randomness will do. */
const unseededRandom = makeRulesRandom((n) => Math.floor(Math.random() * n));

/** Opens the saved run, or a new one if nothing was saved. Null if the saved run is invalid. */
export function createMatch3Session(
  saved?: unknown,
  random: RulesRandom = unseededRandom,
): SoloSession | null {
  // Only `undefined` means that nothing was saved; null is checked like any other value.
  const run = saved === undefined ? newRun(random) : readMatch3Snapshot(saved);
  return run && sessionOf(run, random);
}

export function restartMatch3Session(
  saved: unknown,
  random: RulesRandom = unseededRandom,
): SoloSession | null {
  // The old run must be valid as a whole, although only its goals are carried over.
  const before = readMatch3Snapshot(saved);
  return before && sessionOf({ ...newRun(random), goals: before.goals }, random);
}

function newRun(random: RulesRandom): Match3SoloSnapshot {
  return { board: freshBoard(random), points: 0, moves: 0, goals: [] };
}

function sessionOf(run: Match3SoloSnapshot, random: RulesRandom): SoloSession {
  let lastMove: Match3LastMove | null = null;
  let fresh: GoalId[] = [];

  return {
    state: () => stateOf(run, lastMove, fresh),
    dispatch(intent) {
      // Unlike the duel rules, this ignores a bad swap without an error, and keeps the last move
      // and the fresh goals as they were.
      if (!isSwap(intent) || swapValue(run.board, intent.from, intent.to) === 0) return;
      // Leaves out the other fields of the intent, such as `type`, which would otherwise end up in
      // `lastMove`.
      const swap = { from: intent.from, to: intent.to };
      const { board, ...cascade } = playSwap(run.board, swap, random);
      const [points, moves] = [run.points + cascade.points, run.moves + 1];
      // Compares with the goals from before this swap, so it must come before `run` is replaced.
      // It gets the new totals: 470 points after 14 moves and a swap for 30 are passed as 500 and
      // 15.
      fresh = newGoals({ points, moves, steps: cascade.steps }, run.goals);
      run = { board, points, moves, goals: inOrder([...run.goals, ...fresh]) };
      lastMove = { ...swap, player: ME, ...cascade };
    },
    // A deep copy, so the caller can't change the running board through it.
    snapshot: () => structuredClone(run),
    score: () => run.points,
  };
}

/** Presents the run as a table with one seat. */
function stateOf(
  { board, points, moves, goals }: Match3SoloSnapshot,
  lastMove: Match3LastMove | null,
  fresh: GoalId[],
): Match3State {
  // The turn stays with the only player and there is never a winner, so a run doesn't finish by
  // itself.
  return {
    players: [ME],
    openingSeat: 0,
    turn: ME,
    phase: "swap",
    board,
    scores: { [ME]: points },
    turnsLeft: {},
    lastMove,
    moveNumber: moves,
    moveSeq: moves,
    winner: null,
    endReason: null,
    goals: { done: goals, total: SOLO_GOALS.length, fresh },
  };
}

/** Returns a copy, or null if the value isn't a valid run. */
export function readMatch3Snapshot(value: unknown): Match3SoloSnapshot | null {
  if (!isRun(value)) return null;
  // A save without goals counts as having reached none.
  const { board, points, moves, goals = [] } = value;
  return { board: [...board], points, moves, goals: inOrder(goals) };
}

/**
 * Without a legal swap, `dispatch` would ignore every intent and the run could never go on.
 */
const isPlayable = (board: Board) =>
  boardMatches(board).removed.length === 0 && legalSwaps(board).length > 0;

const isRun = fields({
  board: where(isBoard, isPlayable),
  points: isCount,
  moves: isCount,
  goals: optional(where(listOf(oneOf(...SOLO_GOALS)), allDiffer)),
});

/**
 * Filtering the full list gives a fixed order and drops duplicates, whatever the input looks like.
 */
const inOrder = (goals: readonly GoalId[]) => SOLO_GOALS.filter((goal) => goals.includes(goal));
