/*
 * Chooses an Othello move by scoring the legal placements and passing the scores to a picker with
 * the level's tolerance band. The bot's own discs are side 1 on the search board, whatever its
 * player id is. Scores come from counting flips, from one search at fixed depth, or from a search
 * that deepens step by step. `choose` leaves its scores in `context.analysis`, and `effort` reads
 * them there, so it has to run afterwards with the same context.
 */
import { fields, listOf, nullOr, oneOf } from "@/core/checks";
import { isCount } from "@/core/numbers";
import { deepenRoot, type RootSearch, scoreRoot } from "@/runtime/bots/deepening";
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
import { boardOf, type Spot } from "@/runtime/grid/spots";
import { FINISHED_PHASE } from "@/runtime/rules/state";
import { othelloEmptyCount, SIZE } from "./board";
import { evaluateOthello, othelloTerminalScore, other, WIN_SCORE } from "./evaluation";
import type { OthelloState } from "./rules";
import {
  type Cells,
  cellsOf,
  countDiscs,
  hasPlacement,
  isCorner,
  mobility,
  placed,
  placements,
  type Side,
  spotOf,
  squareOf,
} from "./searchBoard";

type Place = { type: "move" } & Spot;
type Context = BotContext<View, Scored>;
type Scored = ScoredCandidate<Place>[];

type View = Pick<OthelloState, "turn" | "phase" | "board">;

interface Tuning {
  /** Lookahead depth in plies. */
  depth: number;
  /** With this many empty squares or fewer, search to the end of the game. */
  endgame: number;
  /**
   * Goes to `pickPlausible`; its tolerances also widen the margin of the deepening search.
   */
  band: PlausibleBand;
  /** Chances to overlook the rival's replies, and a winning endgame. */
  lapses: { threat: number; win: number };
  /**
   * Enables iterative deepening, with limits on the number of positions. Without it, there is one
   * search at full depth.
   */
  deepening?: { nodes: number; endgameNodes: number };
}

/**
 * Medium uses this band as it is and easy a scaled one. Its tolerance is also the least search
 * margin and the gap that `effortOf` regards as a close call.
 */
const OTHELLO_BASE_BAND: PlausibleBand = {
  tolerance: 900,
  slip: { chance: 0.06, tolerance: 2000 },
};

/**
 * Easy has no `deepening` entry, so its search starts and ends at depth 1 without a node limit: it
 * judges the position right after its own move.
 */
const levels: Readonly<Record<BotLevel, Tuning>> = {
  easy: {
    depth: 1,
    endgame: 0,
    band: scaleBand(OTHELLO_BASE_BAND, { tolerance: 2.5, slipChance: 2, slipTolerance: 2.5 }),
    lapses: DEFAULT_LAPSES,
  },
  medium: { depth: 2, endgame: 6, band: OTHELLO_BASE_BAND, lapses: { threat: 0, win: 0 } },
  expert: {
    depth: 6,
    endgame: 10,
    band: { tolerance: 0 },
    lapses: { threat: 0, win: 0 },
    deepening: { nodes: 5000, endgameNodes: 80_000 },
  },
};

export const strategy: BotStrategy<View, Place, Scored> = {
  gameId: "othello",
  levels,

  readState: (raw) => (isView(raw) ? raw : null),

  actions({ state, playerId }) {
    // A finished game or another player's turn gives an empty list. `choose` needs at least one
    // action, since its fallback is the first one.
    if (state.phase === FINISHED_PHASE || state.turn !== playerId) return [];
    const cells = cellsOf(state.board, playerId);
    return placements(cells, 1).map((square) => ({ type: "move", ...spotOf(square) }));
  },

  choose(context, actions, budget) {
    const tuning = forLevel(levels, context);
    // Both lapses are rolled before any search, the win first. Swapping them would change the
    // decisions made with a given random sequence.
    const missesWin = rollChance(budget.random, tuning.lapses.win);
    const missesThreat = rollChance(budget.random, tuning.lapses.threat);
    const candidates = candidatesOf(context, actions);
    // A bot that misses the threat doesn't search at all: a move that flips 4 discs simply scores
    // 4 * 2250 = 9000.
    const scored = missesThreat
      ? candidates.map(({ action, flips }) => ({ candidate: action, score: flips * FLIP_SCORE }))
      : context.level === "easy" || context.level === "expert"
        ? deepeningScores(context, candidates, budget, tuning, missesWin)
        : fixedDepthScores(context, candidates, budget, tuning);
    // Must be set before returning, because `effort` has no other source for the scores.
    context.analysis = scored;
    // The scores are empty if the budget ran out before the first candidate was finished.
    return scored.length > 0 ? pickPlausible(scored, budget.random, tuning.band) : actions[0]!;
  },

  effort: (context, _actions, chosen) =>
    effortOf(context.analysis ?? [], chosen, othelloEmptyCount(context.state.board)),

  assess({ state, playerId }, chosen) {
    const cells = cellsOf(state.board, playerId);
    const square = squareOf(chosen);
    if (!placements(cells, 1).includes(square)) return null;
    // `tanh` squeezes the score into the range from -1 to 1: a score of 15,000 gives about 0.76.
    const standing = Math.tanh(evaluateOthello(placed(cells, square, 1), 1) / STANDING_SCALE);
    return isCorner(chosen) ? { standing, gain: true } : { standing };
  },
};

const isView = fields({
  players: listOf(isCount, 2),
  turn: nullOr(isCount),
  phase: oneOf("move", FINISHED_PHASE),
  board: boardOf(SIZE, SIZE, isCount),
});

const STANDING_SCALE = 15_000;
/**
 * Bounds the full search window, so it must stay above any score that a position can get.
 */
const INFINITE_SCORE = 4 * WIN_SCORE;
/**
 * Scores this far from zero are treated as a game already won or lost.
 */
const DECIDED_SCORE = WIN_SCORE / 2;
/** The value of a flipped disc when the bot overlooks the rival's replies. */
const FLIP_SCORE = 2250;

/**
 * The two sides keep their numbers through the whole search; only `side` alternates.
 */
interface Node {
  cells: Cells;
  /** The side to move. */
  side: Side;
}

interface Candidate {
  action: Place;
  flips: number;
  /** The position after the move. */
  child: Node;
}

/**
 * Passes the turn even if the rival can't move. `noMovesScore` sorts that out later.
 */
function childOf({ cells, side }: Node, square: number): Node {
  return { cells: placed(cells, square, side), side: other(side) };
}

function candidatesOf({ state, playerId }: Context, actions: readonly Place[]): Candidate[] {
  const root: Node = { cells: cellsOf(state.board, playerId), side: 1 };
  const discs = countDiscs(root.cells, 1);
  return placements(root.cells, 1).flatMap((square) => {
    // The result follows the order of `placements`, and squares that weren't offered are left out.
    const action = actions.find((offered) => squareOf(offered) === square);
    if (!action) return [];
    const child = childOf(root, square);
    // The new disc isn't a flip: with 4 own discs before and 7 after, 7 - 4 - 1 = 2 were flipped.
    return [{ action, child, flips: countDiscs(child.cells, 1) - discs - 1 }];
  });
}

const SEARCH: SearchSpec<Node, number> = {
  moves: ({ cells, side }) => placements(cells, side),
  child: childOf,
  evaluate: ({ cells, side }) => evaluateOthello(cells, side),
  // For a skipped turn the window is negated and swapped, as for a normal change of side. The
  // check for a placement also prevents two sides without moves from passing to each other
  // forever.
  noMovesScore({ cells, side }, depth, alpha, beta, negamax) {
    // A skipped turn doesn't reduce the depth.
    return hasPlacement(cells, other(side))
      ? -negamax({ cells, side: other(side) }, depth, -beta, -alpha)
      : othelloTerminalScore(cells, side);
  },
  infinity: INFINITE_SCORE,
};

function fixedDepthScores(
  { state }: Context,
  candidates: readonly Candidate[],
  budget: BotBudget,
  { depth, endgame }: Tuning,
): Scored {
  const { negamax } = createSearch(SEARCH, budget);
  const empty = othelloEmptyCount(state.board);
  // For medium, 6 empty squares mean 6 plies, and 7 empty squares mean the usual 2.
  const plies = empty <= endgame ? empty : depth;
  const scored: Scored = [];
  for (const { action, child } of candidates) {
    // The candidate's own move is the first ply, hence the `- 1`. The full window keeps the scores
    // of all candidates comparable.
    const score = -negamax(child, plies - 1, -INFINITE_SCORE, INFINITE_SCORE);
    // Checked before storing, because a search cut short by the budget gives an unreliable score.
    if (budget.expired()) break;
    scored.push({ candidate: action, score });
  }
  return scored;
}

/** The node limit applies only to deeper searches. */
const SHALLOW_DEPTH = 2;

/**
 * Tries to search to the end of the game first, then deepens step by step until the node limit is
 * reached.
 */
function deepeningScores(
  { state }: Context,
  candidates: readonly Candidate[],
  budget: BotBudget,
  { depth, endgame, band, deepening }: Tuning,
  missesWin: boolean,
): Scored {
  // `nodes` and `limit` are shared by `cutoff`, `isSpent` and `mayBegin` below, which together
  // decide when to stop.
  let nodes = 0;
  let limit = Infinity;
  const { negamax } = createSearch(
    {
      ...SEARCH,
      cutoff(node, left) {
        nodes += 1;
        if (budget.spend() || nodes > limit) return SEARCH.evaluate(node);
        if (left > 0) return null;
        // At the last ply the mobility is counted once and reused by the evaluation. Without a
        // move the answer is null, so that a skipped turn or the end of the game is still resolved
        // by `noMovesScore`.
        const { cells, side } = node;
        const choices = mobility(cells, side);
        return choices > 0 ? evaluateOthello(cells, side, choices) : null;
      },
    },
    budget,
  );
  // For expert the margin is 1 + max(0, 0, 900) = 901. It exceeds the close-call gap even though
  // expert's own tolerance is 0.
  const search: RootSearch<Candidate> = {
    scoreOf({ child }, plies, floor) {
      // The floor is in the bot's view, so it becomes the rival's upper bound with its sign
      // changed: a floor of 500 gives -500. The minimum replaces an infinite bound with the
      // search's own.
      const score = -negamax(child, plies - 1, -INFINITE_SCORE, Math.min(-floor, INFINITE_SCORE));
      // Only wins can be missed. They get the plain evaluation of the position instead, so they no
      // longer stand out.
      const isMissed = missesWin && score >= DECIDED_SCORE;
      return isMissed ? -SEARCH.evaluate(child) : score;
    },
    margin: 1 + Math.max(band.tolerance, band.slip?.tolerance ?? 0, OTHELLO_BASE_BAND.tolerance),
    isSpent: () => nodes > limit || budget.expired(),
  };
  const played = (scored: ScoredCandidate<Candidate>[]): Scored =>
    scored.map(({ candidate, score }) => ({ candidate: candidate.action, score }));

  const empty = othelloEmptyCount(state.board);
  if (empty <= endgame) {
    limit = deepening?.endgameNodes ?? Infinity;
    const { scored, isComplete } = scoreRoot(candidates, empty, search);
    // An incomplete result is kept only if the whole budget is gone. If just the endgame limit was
    // hit, the normal deepening follows.
    if (isComplete || budget.expired()) return played(scored);
    // Otherwise the endgame's nodes would count against the deepening, and `mayBegin` would refuse
    // the deeper steps.
    nodes = 0;
  }

  const scored = deepenRoot(candidates, search, {
    from: deepening ? 1 : depth,
    to: depth,
    mayBegin(plies) {
      const deep = plies > SHALLOW_DEPTH;
      // For expert, a step beyond depth 2 begins only if at most 5000 / 4 = 1250 nodes are used.
      // The count runs on across steps, so 5000 is their common limit.
      if (deep && deepening && nodes > deepening.nodes / 4) return false;
      limit = deep && deepening ? deepening.nodes : Infinity;
      return true;
    },
  });
  return played(scored);
}

const CLOSE_CALL = OTHELLO_BASE_BAND.tolerance;
const EFFORTS = { decided: 0.3, corner: 0.15, least: 0.2 };
const OPENING = { emptyAbove: 55, factor: 0.4 };

/** Estimates a human player's thinking time: longer if the two best scores are close. */
function effortOf(scored: Scored, chosen: Spot, empty: number): number | undefined {
  const [best, second] = scored.map(({ score }) => score).sort((a, b) => b - a);
  if (best === undefined) return undefined;
  if (Math.abs(best) >= DECIDED_SCORE) return EFFORTS.decided;
  if (isCorner(chosen)) return EFFORTS.corner;
  // A single scored move counts as a clear choice and gives the least effort.
  const gap = second === undefined ? CLOSE_CALL : best - second;
  // A gap of 450 is half a close call: 0.2 + 0.8 * 0.5 = 0.6. With more than 55 empty squares that
  // drops to 0.24.
  const effort = EFFORTS.least + (1 - EFFORTS.least) * (1 - Math.min(1, gap / CLOSE_CALL));
  return empty > OPENING.emptyAbove ? effort * OPENING.factor : effort;
}
