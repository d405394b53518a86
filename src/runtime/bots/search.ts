import type { BotBudget } from "./strategy";

/** The score of a node searched `depth` plies deep inside the window, for the side to move. */
export type Negamax<Node> = (node: Node, depth: number, alpha: number, beta: number) => number;

/**
 * What a two-player game tells the search. A node is whatever the strategy uses for a position;
 * scores are from the side to move, higher is better.
 */
export interface SearchSpec<Node, Move> {
  /** Empty means that the side cannot move. */
  moves(node: Node): readonly Move[];
  /** The position after the move, with the other side to move. */
  child(node: Node, move: Move): Node;
  evaluate(node: Node): number;
  /** A number ends the search of this node with that score. It counts the nodes by `spend`. */
  cutoff?(node: Node, depth: number): number | null;
  /** The score of a move for its mover, in place of the plain rule. */
  scoreMove?(
    node: Node,
    move: Move,
    depth: number,
    alpha: number,
    beta: number,
    negamax: Negamax<Node>,
  ): number;
  /** The score of a node whose side cannot move: where passing is allowed, the game goes on. */
  noMovesScore?(
    node: Node,
    depth: number,
    alpha: number,
    beta: number,
    negamax: Negamax<Node>,
  ): number;
  /** Every score lies strictly inside ± this value. */
  infinity?: number;
}

/** A search over one game, within one decision's budget. */
export interface Search<Node, Move> {
  negamax: Negamax<Node>;
  /** The best of the moves at this depth; ties keep the earlier one. */
  bestMove(node: Node, moves: readonly Move[], depth: number): Move;
  /** The best move of the deepest depth that was searched to its end. */
  iterativeBestMove(node: Node, moves: readonly Move[], maxDepth: number): Move;
}

const DEFAULT_INFINITY = 4_000_000;
const STUCK_SCORE = -1_000_000;
/** Below this share of the time there was at the start, a deeper search would not end. */
const LEAST_TIME_SHARE = 0.25;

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

    // The moves come first: a side that is stuck has lost, also at the horizon.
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
    if (moves.length === 0) throw new Error("selectBest() needs at least one candidate");
    let best: Move = moves[0]!;
    let bestScore = -Infinity;
    let alpha = -infinity;
    for (const move of moves) {
      const score = scoreOf(node, move, depth, alpha, infinity);
      // A score cut short by the budget says nothing.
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
    const leastMs = budget.remainingMs() * LEAST_TIME_SHARE;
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
