/*
 * Chooses moves for the Quoridor bot. `choose` rolls the lapses, then `searchRoot` returns a
 * winning step, scores the moves one ply deep or runs a negamax search, and `pickPlausible` picks
 * from the scored moves. The result is kept on the context, where `weighed` and `effort` read it,
 * so they have to run after `choose` to describe its decision. `actions` lists the step that gets
 * closest to the goal first, which is the fallback when the budget leaves no scores.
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
import { FINISHED_PHASE } from "@/runtime/rules/state";
import { buildGraph, goalRow, pawnTargets, rowOf, stepsToGoal, wallFields } from "./board";
import {
  MAX_MOVES,
  MAX_REPEATS,
  positionFields,
  positionKey,
  type QuoridorMove,
  type QuoridorState,
} from "./rules";
import {
  childNode,
  evaluate,
  moveTo,
  type Node,
  orderedMoves,
  scoreMoves,
  WIN_SCORE,
  wallsOf,
} from "./search";

type Context = BotContext<View, Analysis>;

type View = Pick<
  QuoridorState,
  | "turn"
  | "phase"
  | "moveNumber"
  | "pawns"
  | "walls"
  | "reserves"
  | "positions"
  | "legalMoves"
  | "legalWalls"
>;

interface Tuning {
  /** Number of moves searched at the root, and below it. */
  rootBeam: number;
  /**
   * Not read at depth 1, where `scoreOnce` answers without a search.
   */
  beam: number;
  /** Lookahead depth in plies. */
  depth: number;
  /** Which walls are searched below the root: all, or only those on the rival's shortest path. */
  fences: "every" | "route";
  /** Enables pruning of moves that can't come close to the best one. */
  prunes: boolean;
  /**
   * If set, the bot places walls only if the rival is within this many steps of its goal, and
   * always keeps this many walls.
   */
  fenceLate: { within: number; keep: number } | null;
  /** The score of each wall in hand. */
  fence: number;
  play: PlausibleBand;
  overlook: { threat: number; win: number };
}

const BASE_BAND: PlausibleBand = { tolerance: 25, slip: { chance: 0.06, tolerance: 60 } };
const ATTENTIVE = { threat: 0, win: 0 };

/**
 * With a fence of 12, a wall that costs the rival one step is worth 100 - 12 = 88, against 100 for
 * a step ahead; with 30 it is worth 70.
 */
const levels: Readonly<Record<BotLevel, Tuning>> = {
  easy: {
    rootBeam: 8,
    beam: 0,
    depth: 1,
    fences: "every",
    prunes: false,
    fence: 12,
    fenceLate: { within: 2, keep: 8 },
    play: scaleBand(BASE_BAND, { tolerance: 2, slipChance: 3, slipTolerance: 2 }),
    overlook: DEFAULT_LAPSES,
  },
  medium: {
    rootBeam: 8,
    beam: 6,
    depth: 2,
    fences: "every",
    prunes: false,
    fence: 12,
    fenceLate: null,
    play: BASE_BAND,
    overlook: ATTENTIVE,
  },
  expert: {
    rootBeam: 10,
    beam: 6,
    depth: 4,
    fences: "route",
    prunes: true,
    fence: 30,
    fenceLate: null,
    overlook: ATTENTIVE,
    play: scaleBand(BASE_BAND, { tolerance: 0.5, slipChance: 0 }),
  },
};

export const strategy: BotStrategy<View, QuoridorMove, Analysis> = {
  gameId: "quoridor",
  levels,

  readState: (raw) => (isView(raw) ? raw : null),

  actions(context) {
    const { state, playerId } = context;
    if (state.phase === FINISHED_PHASE || state.turn !== playerId) return [];
    const { graph, me } = nodeOf(context, 0);
    const left = (cell: number) =>
      stepsToGoal(
        graph,
        state.pawns.map((pawn, seat) => (seat === me ? cell : pawn)),
        me,
      );
    // Sorts a copy, so the state's own list keeps its order. `choose` falls back on the first
    // entry.
    return [
      ...[...state.legalMoves].sort((a, b) => left(a) - left(b)).map(moveTo),
      ...state.legalWalls.map((wall) => ({ type: "wall" as const, ...wall })),
    ];
  },

  choose(context, actions, budget) {
    const tuning = forLevel(levels, context);
    // Both are rolled for each decision, in this order; swapping them would change the moves for a
    // given random stream.
    const lapses = {
      win: rollChance(budget.random, tuning.overlook.win),
      threat: rollChance(budget.random, tuning.overlook.threat),
    };
    const analysis = searchRoot(context, budget, tuning, lapses);
    context.analysis = analysis;
    if (analysis.forced) return analysis.forced;
    if (analysis.scored.length === 0) return actions[0]!;
    return pickPlausible(analysis.scored, budget.random, tuning.play);
  },

  weighed(context, actions) {
    const analysis = context.analysis;
    if (!analysis) return actions.length;
    return analysis.forced ? 1 : analysis.scored.length;
  },

  // Rates the decision by how close the scores are. With 100, 90 and 40 the gap of 10 gives a
  // closeness of 0.6 and one rival lies within 25, so the result is 0.2 + 0.125 + 0.18 = 0.505, or
  // 0.202 during the first two moves.
  effort(context) {
    const analysis = context.analysis;
    if (!analysis) return undefined;
    if (analysis.forced) return 0;
    const scores = analysis.scored.map(({ score }) => score);
    // Equal scores count once here, so `second` is truly lower; ties show up in `rivals`.
    const [best, second] = [...new Set(scores)].sort((a, b) => b - a);
    if (best === undefined) return undefined;
    // Won and lost positions score 1,000,000 shifted by an evaluation or a depth, so half of that
    // separates them from ordinary ones.
    if (Math.abs(best) >= WIN_SCORE / 2) return 0.2;
    const gap = second === undefined ? CLOSE_CALL : best - second;
    const closeness = 1 - Math.min(1, gap / CLOSE_CALL);
    const rivals = scores.filter((score) => score >= best - CLOSE_CALL).length - 1;
    const opening = context.state.moveNumber < 2 ? 0.4 : 1;
    return (0.2 + 0.5 * Math.min(1, rivals / 4) + 0.3 * closeness) * opening;
  },

  assess(context, chosen) {
    // `me` is taken before the move, because `childNode` swaps it.
    const { me } = nodeOf(context, 0);
    const { graph, pawns } = childNode(nodeOf(context, 0), chosen);
    const [mine, theirs] = [stepsToGoal(graph, pawns, me), stepsToGoal(graph, pawns, 1 - me)];
    // Lies between -1 and 1: 2 steps against 6 gives 4 / 8 = 0.5. The lower bound of 1 prevents a
    // division by zero.
    const standing = (theirs - mine) / Math.max(1, theirs + mine);
    return mine === 0 ? { standing, gain: true } : { standing };
  },
};

const isView = fields({
  ...positionFields,
  players: listOf(isCount, 2),
  turn: nullOr(isCount),
  phase: oneOf("move", FINISHED_PHASE),
  moveNumber: isCount,
  legalMoves: listOf(isCount),
  legalWalls: listOf(fields(wallFields)),
});

/**
 * Must exceed the largest win score, `WIN_SCORE` plus the depth left.
 */
const SEARCH_INFINITY = 4 * WIN_SCORE;
const CLOSE_CALL = BASE_BAND.tolerance;

interface Analysis {
  /** A move that wins at once; no search is needed then. */
  forced: QuoridorMove | null;
  scored: ScoredCandidate<QuoridorMove>[];
}

function nodeOf({ state, seat }: Context, fence: number): Node {
  const { pawns, walls, reserves, positions, moveNumber } = state;
  const graph = buildGraph(walls);
  return { pawns, walls, reserves, positions, graph, me: seat, ply: moveNumber, fence };
}

function searchRoot(
  context: Context,
  budget: BotBudget,
  tuning: Tuning,
  misses: { win: boolean; threat: boolean },
): Analysis {
  const { rootBeam, depth, prunes, play, fence } = tuning;
  const root = nodeOf(context, fence);
  const steps = pawnTargets(root.graph, root.pawns, root.me);
  const winning = steps.find((cell) => rowOf(cell) === goalRow(root.me));
  if (winning !== undefined && !misses.win) return { forced: moveTo(winning), scored: [] };
  if (depth === 1) return { forced: null, scored: scoreOnce(root, steps, budget, tuning, misses) };

  const { negamax } = createSearch(searchSpec(tuning, budget), budget);
  // The pick may fall this far below the best, so scores within it must stay exact. A tolerance of
  // 25 with a possible slip of 60 gives 61.
  const margin = 1 + Math.max(play.tolerance, play.slip?.chance ? play.slip.tolerance : 0);
  const scored: ScoredCandidate<QuoridorMove>[] = [];
  let best = -SEARCH_INFINITY;
  for (const candidate of orderedMoves(root, rootBeam, "every", budget)) {
    // With a best of 200 and a margin of 61 the floor is 139: once a reply holds the move to 139
    // or less, its exact score no longer matters. The first move has no floor.
    const floor = prunes && scored.length > 0 ? best - margin : -SEARCH_INFINITY;
    const score = -negamax(childNode(root, candidate), depth - 1, -SEARCH_INFINITY, -floor);
    // A search cut short falls back on static evaluations, so its score is dropped. If that
    // happens on the first move, `scored` stays empty.
    if (budget.expired()) break;
    scored.push({ candidate, score });
    best = Math.max(best, score);
  }
  return { forced: null, scored };
}

/** One-ply evaluation for the easy level, with its restrictions on placing walls. */
function scoreOnce(
  root: Node,
  steps: readonly number[],
  budget: BotBudget,
  { rootBeam, fenceLate }: Tuning,
  misses: { win: boolean; threat: boolean },
): ScoredCandidate<QuoridorMove>[] {
  const { graph, pawns, reserves, me } = root;
  const left = reserves[me]!;
  // With `within` 2 and `keep` 8, the bot builds only with 10 or 9 walls left and the rival at
  // most 2 steps from its goal; a missed threat then rules out building.
  const builds =
    left > 0 &&
    (!fenceLate ||
      (!misses.threat &&
        left > fenceLate.keep &&
        stepsToGoal(graph, pawns, 1 - me) <= fenceLate.within));
  const walls = builds ? wallsOf(root, "every") : [];
  const others = steps.filter((cell) => rowOf(cell) !== goalRow(me));
  // Overlooking the win removes the goal cells, unless nothing else could be played.
  const walked = misses.win && others.length + walls.length > 0 ? others : steps;
  const moves = [
    ...walked.map(moveTo),
    ...walls.map((wall) => ({ type: "wall" as const, ...wall })),
  ];
  return scoreMoves(root, moves, budget, !misses.threat).slice(0, rootBeam);
}

function searchSpec({ beam, fences }: Tuning, budget: BotBudget): SearchSpec<Node, QuoridorMove> {
  return {
    moves: (node) => orderedMoves(node, beam, fences, budget),
    child: childNode,
    evaluate,
    // Returns a score for the seat to move, or null to search deeper. Only the rival is tested for
    // arrival, as it made the last move. A loss with 3 plies left scores -1,000,003, with 1 left
    // -1,000,001.
    cutoff(node, depth) {
      const rival = 1 - node.me;
      // Prefers faster wins and slower losses.
      if (rowOf(node.pawns[rival]!) === goalRow(rival)) return -(WIN_SCORE + depth);
      const repeats = node.positions[positionKey(node.pawns, node.me)] ?? 0;
      if (repeats >= MAX_REPEATS || node.ply >= MAX_MOVES) return 0;
      // Spends first, so nodes at depth 0 count against the budget too.
      return budget.spend() || depth <= 0 ? evaluate(node) : null;
    },
    noMovesScore: evaluate,
    infinity: SEARCH_INFINITY,
  };
}
