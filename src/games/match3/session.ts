import { allDiffer, fields, listOf, maybe, oneOf, where } from "@/core/checks";
import { isCount } from "@/core/numbers";
import { makeRulesRandom, type RulesRandom } from "@/runtime/random";
import type { SoloSession } from "@/runtime/solo/soloGame";
import { type Board, boardMatches, isBoard, isSwap, legalSwaps, swapValue } from "./board";
import { freshBoard, playSwap } from "./cascade";
import { type GoalId, newGoals, SOLO_GOALS } from "./goals";
import type { Match3LastMove, Match3State } from "./state";

/** A run alone as it is saved. */
export interface Match3SoloSnapshot {
  board: Board;
  points: number;
  moves: number;
  /** Reached in this run or an earlier one, in their own order. */
  goals: GoalId[];
}

const ME = 1;

/** Nobody else plays on this board, so that its gems need not come again. */
const anyChance = makeRulesRandom((n) => Math.floor(Math.random() * n));

/** A new run, or the saved one; null when that cannot be a run of this game. */
export function createMatch3Session(
  saved?: unknown,
  random: RulesRandom = anyChance,
): SoloSession | null {
  const run = saved === undefined ? newRun(random) : readMatch3Snapshot(saved);
  return run && sessionOf(run, random);
}

/** A new run that keeps the goals. */
export function restartMatch3Session(
  saved: unknown,
  random: RulesRandom = anyChance,
): SoloSession | null {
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
      if (!isSwap(intent) || swapValue(run.board, intent.from, intent.to) === 0) return;
      const swap = { from: intent.from, to: intent.to };
      const { board, ...cascade } = playSwap(run.board, swap, random);
      const [points, moves] = [run.points + cascade.points, run.moves + 1];
      fresh = newGoals({ points, moves, steps: cascade.steps }, run.goals);
      run = { board, points, moves, goals: inOrder([...run.goals, ...fresh]) };
      lastMove = { ...swap, player: ME, ...cascade };
    },
    snapshot: () => structuredClone(run),
    score: () => run.points,
  };
}

/** The run as a table with one seat. */
function stateOf(
  { board, points, moves, goals }: Match3SoloSnapshot,
  lastMove: Match3LastMove | null,
  fresh: GoalId[],
): Match3State {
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

/** A copy of a saved run; null for what is none. */
export function readMatch3Snapshot(value: unknown): Match3SoloSnapshot | null {
  if (!isRun(value)) return null;
  const { board, points, moves, goals = [] } = value;
  return { board: [...board], points, moves, goals: inOrder(goals) };
}

const isPlayable = (board: Board) =>
  boardMatches(board).removed.length === 0 && legalSwaps(board).length > 0;

const isRun = fields({
  board: where(isBoard, isPlayable),
  points: isCount,
  moves: isCount,
  goals: maybe(where(listOf(oneOf(...SOLO_GOALS)), allDiffer)),
});

const inOrder = (goals: readonly GoalId[]) => SOLO_GOALS.filter((goal) => goals.includes(goal));
