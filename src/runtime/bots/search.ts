import type { BotBudget } from "./strategy";

/** Returns the score of a node for the side to move, searched `depth` plies deep. */
export type Negamax<Node> = (node: Node, depth: number, alpha: number, beta: number) => number;

/**
 * The rules of a two-player game for the search. A node is the strategy's own type of position.
 * Scores are from the view of the side to move; higher is better.
 */
export interface SearchSpec<Node, Move> {
  /** Empty if the side to move has no moves. */
  moves(node: Node): readonly Move[];
  /** The position after the move, with the other side to move. */
  child(node: Node, move: Move): Node;
  evaluate(node: Node): number;
  /**
   * Called first for each node; a returned number becomes its score. Replaces the default check of
   * the budget, so it must call `budget.spend()` itself.
   */
  cutoff?(node: Node, depth: number): number | null;
  /** Replaces the default score of a move, which is the negated score of `child`. */
  scoreMove?(
    node: Node,
    move: Move,
    depth: number,
    alpha: number,
    beta: number,
    negamax: Negamax<Node>,
  ): number;
  /**
   * The score if the side to move has no moves. By default it has lost; games with passing continue
   * the search here.
   */
  noMovesScore?(
    node: Node,
    depth: number,
    alpha: number,
    beta: number,
    negamax: Negamax<Node>,
  ): number;
  /** All scores must lie strictly between ± this value. */
  infinity?: number;
}

/** Uses up one decision's budget, so create one per decision. */
export interface Search<Node, Move> {
  negamax: Negamax<Node>;
  /** Of equally good moves, returns the earliest. */
  bestMove(node: Node, moves: readonly Move[], depth: number): Move;
  /** Returns the best move of the deepest search that was completed. */
  iterativeBestMove(node: Node, moves: readonly Move[], maxDepth: number): Move;
}

const DEFAULT_INFINITY = 4_000_000;
const STUCK_SCORE = -1_000_000;
/** With less than this share of the initial time left, a deeper search wouldn't finish. */
const MIN_TIME_SHARE = 0.25;

export function createSearch<Node, Move>(
  spec: SearchSpec<Node, Move>,
  budget: BotBudget,
): Search<Node, Move> {
  const infinity = spec.infinity ?? DEFAULT_INFINITY;

  function earlyScore(node: Node, depth: number): number | null {
    if (spec.cutoff) return spec.cutoff(node, depth);
    return budget.spend() ? spec.evaluate(node) : null;
  }

  function scoreOf(node: Node, move: Move, depth: number, alpha: number, beta: number): number {
    if (spec.scoreMove) return spec.scoreMove(node, move, depth, alpha, beta, negamax);
    return -negamax(spec.child(node, move), depth - 1, -beta, -alpha);
  }

  function negamax(node: Node, depth: number, alpha: number, beta: number): number {
    const early = earlyScore(node, depth);
    if (early !== null) return early;

    // Checked before the depth limit: a side without moves has lost at depth 0 too.
    const moves = spec.moves(node);
    if (moves.length === 0) {
      return spec.noMovesScore?.(node, depth, alpha, beta, negamax) ?? STUCK_SCORE - depth;
    }
    if (depth <= 0) return spec.evaluate(node);

    let best = -Infinity;
    let floor = alpha;
    for (const move of moves) {
      const score = scoreOf(node, move, depth, floor, beta);
      if (score > best) best = score;
      if (best > floor) floor = best;
      if (floor >= beta || budget.expired()) break;
    }
    return best;
  }

  function bestMove(node: Node, moves: readonly Move[], depth: number): Move {
    if (moves.length === 0) throw new Error("bestMove() needs at least one candidate");
    let best: Move = moves[0]!;
    let bestScore = -Infinity;
    let alpha = -infinity;
    for (const move of moves) {
      const score = scoreOf(node, move, depth, alpha, infinity);
      // The budget ran out during this score, so it is invalid.
      if (budget.expired()) break;
      if (score > bestScore) {
        best = move;
        bestScore = score;
      }
      if (score > alpha) alpha = score;
    }
    return best;
  }

  function iterativeBestMove(node: Node, moves: readonly Move[], maxDepth: number): Move {
    if (moves.length === 0) throw new Error("iterativeBestMove() needs at least one candidate");
    const leastMs = budget.remainingMs() * MIN_TIME_SHARE;
    let order = moves;
    let best: Move = moves[0]!;
    for (let depth = 1; depth <= maxDepth; depth++) {
      if (budget.expired() || (depth > 1 && budget.remainingMs() < leastMs)) break;
      const found = bestMove(node, order, depth);
      if (budget.expired()) break;
      best = found;
      order = [best, ...order.filter((move) => move !== best)];
    }
    return best;
  }

  return { negamax, bestMove, iterativeBestMove };
}
