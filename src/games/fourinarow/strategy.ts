/*
 * Chooses the bot's column and reports how good a move looks and how much thought it took.
 * `actions` offers the open columns, and `choose` passes them to `analyseFour`, which first looks
 * for a win or block and otherwise scores the columns by search. The easy and medium levels search
 * copied boards to a fixed depth with `scoreColumns`; the expert level uses `deepenFour` on one
 * board changed in place. `choose` leaves its analysis on the context, where `effort` reads it, so
 * `effort` has a value only after `choose`.
 */
import { fields, listOf, nullOr, oneOf } from "@/core/checks";
import { isCount } from "@/core/numbers";
import { DEFAULT_LAPSES, forLevel } from "@/runtime/bots/levels";
import {
  type PlausibleBand,
  pickPlausible,
  rollChance,
  type ScoredCandidate,
  scaleBand,
} from "@/runtime/bots/plausible";
import { createSearch, type SearchSpec } from "@/runtime/bots/search";
import type { BotBudget, BotContext, BotLevel, BotStrategy } from "@/runtime/bots/strategy";
import { boardOf } from "@/runtime/grid/spots";
import { FINISHED_PHASE, type PlayerId } from "@/runtime/rules/state";
import {
  type Board,
  COLUMNS,
  fourBoardFull,
  fourDiscCount,
  fourDrop,
  fourHasFour,
  fourLandingRow,
  fourWinsAt,
  type Place,
  ROWS,
} from "./board";
import { CENTRE_ORDER, DECIDED_SCORE, deepenFour, SEARCH_INFINITY } from "./deepSearch";
import type { FourInARowState } from "./rules";
import { evaluate, searchBoardOf } from "./searchBoard";
import { FOUR_WIN_SCORE, THREE_SCORE } from "./windows";

type Drop = { type: "drop"; column: number };
type Context = BotContext<View, Analysis>;

/**
 * Just the state fields that the bot reads; the counts and legal moves aren't needed.
 */
type View = Pick<FourInARowState, "players" | "turn" | "phase" | "board">;

interface Tuning {
  /** Search depth in plies. */
  depth: number;
  /** Increases the depth step by step while there is time. */
  deepens: boolean;
  band: PlausibleBand;
  /** Probabilities of missing an own win, and a threat of the opponent. */
  overlooks: { win: number; threat: number };
}

const FOUR_BAND: PlausibleBand = { tolerance: 24, slip: { chance: 0.06, tolerance: 40 } };
/**
 * Chances of 0, so wins and threats are seen at this setting.
 */
const ATTENTIVE = { win: 0, threat: 0 };

const levels: Readonly<Record<BotLevel, Tuning>> = {
  easy: {
    depth: 2,
    deepens: false,
    band: scaleBand(FOUR_BAND, { tolerance: 3, slipChance: 3, slipTolerance: 3 }),
    overlooks: DEFAULT_LAPSES,
  },
  medium: { depth: 4, deepens: false, band: FOUR_BAND, overlooks: ATTENTIVE },
  expert: { depth: 9, deepens: true, band: { tolerance: 8 }, overlooks: ATTENTIVE },
};

/** Takes an immediate win, otherwise blocks one, otherwise searches. */
export const strategy: BotStrategy<View, Drop, Analysis> = {
  gameId: "fourinarow",
  levels,

  readState: (raw) => (isView(raw) ? raw : null),

  actions({ state, playerId }) {
    if (state.phase === FINISHED_PHASE || state.turn !== playerId) return [];
    // The centre order carries over to the search, which tries columns in this order, and it puts
    // the most central open column at `actions[0]`.
    return openColumns(state.board).map((column) => ({ type: "drop", column }));
  },

  choose(context, actions, budget) {
    const analysis = analyseFour(context, actions, budget);
    context.analysis = analysis;
    if (analysis.forced) return analysis.forced;
    // No column was scored before the budget ran out, so the first action stands in. `actions`
    // must not be empty here.
    if (analysis.scored.length === 0) return actions[0]!;
    const { band } = forLevel(levels, context);
    return { type: "drop", column: pickPlausible(analysis.scored, budget.random, band) };
  },

  effort: (context) => effortOf(context.analysis, fourDiscCount(context.state.board)),

  assess(context, { column }) {
    const { state, playerId } = context;
    if (fourLandingRow(state.board, column) === null) return null;
    const after = fourDrop(state.board, column, playerId);
    if (fourHasFour(after, playerId)) return { standing: 1, gain: true };
    // `tanh` keeps the standing between −1 and 1, however large the score is.
    const standing = Math.tanh(staticScore(after, playerId, rivalOf(context)) / STANDING_SCALE);
    // Counts columns that win at once, before and after the drop. Going from one such column to
    // two is a gain; swapping one for another isn't.
    const threatens =
      winningColumnCount(after, playerId) > winningColumnCount(state.board, playerId);
    return threatens ? { standing, gain: true } : { standing };
  },
};

const isView = fields({
  players: listOf(isCount, 2),
  turn: nullOr(isCount),
  phase: oneOf("move", FINISHED_PHASE),
  board: boardOf(ROWS, COLUMNS, isCount),
});

/** A score of two own windows of three counts as a standing of 0.9. */
const STANDING_SCALE = (2 * THREE_SCORE) / Math.atanh(0.9);

interface Analysis {
  /** An immediate win or block, which needs no search. */
  forced: Drop | null;
  /**
   * Empty when a move is forced, or when the budget expired before a column was finished.
   */
  scored: ScoredCandidate<number>[];
}

function rivalOf({ state, playerId }: Context): PlayerId {
  return state.players.find((player) => player !== playerId)!;
}

function openColumns(board: Board): number[] {
  return CENTRE_ORDER.filter((column) => fourLandingRow(board, column) !== null);
}

/**
 * Looks at the whole board, so the answer means a new four only while `player` has none yet. A
 * full column leaves the board unchanged.
 */
function completesFour(board: Board, column: number, player: PlayerId): boolean {
  return fourHasFour(fourDrop(board, column, player), player);
}

function winningColumnCount(board: Board, player: PlayerId): number {
  return openColumns(board).filter((column) => completesFour(board, column, player)).length;
}

/**
 * Passing `me` as the first player makes it side 1, whose score is returned.
 */
function staticScore(board: Board, me: PlayerId, opponent: PlayerId): number {
  return evaluate(searchBoardOf(board, me, opponent), 1);
}

function analyseFour(context: Context, actions: readonly Drop[], budget: BotBudget): Analysis {
  const { depth, deepens, overlooks } = forLevel(levels, context);
  const { board } = context.state;
  const [me, opponent] = [context.playerId, rivalOf(context)];
  const columns = actions.map(({ column }) => column);

  // Each lapse is rolled once per choice, not per column, so the bot misses all its wins together
  // or none.
  const missesWin = rollChance(budget.random, overlooks.win);
  const missesThreat = rollChance(budget.random, overlooks.threat);
  const wins = columns.filter((column) => completesFour(board, column, me));
  const blocks = columns.filter((column) => completesFour(board, column, opponent));
  // A column that both wins and blocks counts as a win here, so `missesThreat` can't hide it.
  const isOverlooked = (column: number) =>
    wins.includes(column) ? missesWin : missesThreat && blocks.includes(column);
  const seen = columns.filter((column) => !isOverlooked(column));
  // If every open column is overlooked, all are considered again, because the bot must still move.
  const pool = seen.length > 0 ? seen : columns;

  // Wins come before blocks. With a win in column 0 and a block in column 6, the result is 0; if
  // only the win is overlooked, column 0 isn't in the pool and the result is 6.
  const forced = [...wins, ...blocks].find((column) => pool.includes(column));
  if (forced !== undefined) return { forced: { type: "drop", column: forced }, scored: [] };
  if (deepens) {
    const root = searchBoardOf(board, me, opponent);
    // The tolerance of 24 is wider than the expert band's 8, so the scores the band compares are
    // exact. `effortOf` also measures gaps up to 24.
    return { forced: null, scored: deepenFour(root, pool, depth, FOUR_BAND.tolerance, budget) };
  }
  // A missed threat must stay unseen in the search too. At two plies the opponent's winning reply
  // would turn up and mark the other columns as lost; at one ply each drop gets just a static
  // score.
  const plies = missesThreat && blocks.length > 0 ? 1 : depth;
  return { forced: null, scored: scoreColumns({ board, me, opponent }, pool, plies, budget) };
}

/** `last` is the disc that `opponent` has just dropped. */
interface Node {
  board: Board;
  me: PlayerId;
  opponent: PlayerId;
  last?: Place;
}

function scoreColumns(
  root: Node,
  columns: readonly number[],
  depth: number,
  budget: BotBudget,
): ScoredCandidate<number>[] {
  const { negamax } = createSearch(searchSpec(budget), budget);
  const scored: ScoredCandidate<number>[] = [];
  for (const column of columns) {
    const next = childOf(root, column);
    // The score is for the opponent, who moves next, so its sign is flipped. Each column gets the
    // full window, so a good earlier column doesn't turn later scores into mere bounds.
    const score = -negamax(next, depth - 1, -SEARCH_INFINITY, SEARCH_INFINITY);
    // The interrupted column's score is unreliable and is dropped; finished columns stay.
    if (budget.expired()) break;
    scored.push({ candidate: column, score });
  }
  return scored;
}

/**
 * Swaps the two players, so `me` is always the side to move and `last` belongs to `opponent`. The
 * column must have room, as the landing row is taken to be non-null.
 */
function childOf({ board, me, opponent }: Node, column: number): Node {
  const last = { row: fourLandingRow(board, column)!, column };
  return { board: fourDrop(board, column, me), me: opponent, opponent: me, last };
}

function searchSpec(budget: BotBudget): SearchSpec<Node, number> {
  const scoreOf = ({ board, me, opponent }: Node) => staticScore(board, me, opponent);
  return {
    moves: ({ board }) => openColumns(board),
    child: childOf,
    evaluate: scoreOf,
    // The win test comes before the full board, because the last disc can also win.
    cutoff(node, depth) {
      const { board, opponent, last } = node;
      // An earlier win scores higher.
      if (last && fourWinsAt(board, last.row, last.column, opponent)) {
        // `depth` is what remains. In a search of 4 plies, a win by the second disc is met with 2
        // left and one by the fourth with 0, so the earlier one weighs 2 more.
        return -(FOUR_WIN_SCORE + depth);
      }
      if (fourBoardFull(board)) return 0;
      // `spend` stands first so that positions at depth 0 are charged to the budget as well.
      return budget.spend() || depth <= 0 ? scoreOf(node) : null;
    },
  };
}

const DECIDED_EFFORT = 0.2;
const OPENING_DISCS = 4;
const OPENING_FACTOR = 0.4;

/** Close scores make the bot take longer, as a person would. */
function effortOf(analysis: Analysis | undefined, discs: number): number | undefined {
  // Without an analysis or a score there is nothing to judge, so the result is undefined and not
  // 0, which stands for a forced move.
  if (!analysis) return undefined;
  if (analysis.forced) return 0;
  const [best, second] = analysis.scored.map(({ score }) => score).sort((a, b) => b - a);
  if (best === undefined) return undefined;
  if (Math.abs(best) >= DECIDED_SCORE) return DECIDED_EFFORT;
  // A lone candidate counts as a clear choice. For scores 30 and 18 the gap is 12, closeness is
  // 0.5 and effort is 0.2 + 0.8 × 0.5 = 0.6; with fewer than four discs on the board it falls to
  // 0.24.
  const gap = second === undefined ? FOUR_BAND.tolerance : best - second;
  const closeness = 1 - Math.min(1, gap / FOUR_BAND.tolerance);
  const effort = DECIDED_EFFORT + (1 - DECIDED_EFFORT) * closeness;
  return discs < OPENING_DISCS ? effort * OPENING_FACTOR : effort;
}
