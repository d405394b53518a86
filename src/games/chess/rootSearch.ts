import type { PlausibleBand, ScoredCandidate } from "@/runtime/bots/plausible";
import type { BotBudget } from "@/runtime/bots/strategy";
import { SQUARES } from "./board";
import { isMate } from "./mateInTwo";
import type { Move } from "./moves";
import { playMove, takeBack } from "./play";
import type { ChessPosition } from "./position";
import { INFINITE_SCORE, type SearchContext, searchNode, staticScore } from "./search";
import type { ChessState } from "./state";

export type ScoredMoves = ScoredCandidate<Move>[];

export interface Tuning {
  /** Search depth in plies, and how many plies of captures follow it. */
  depth: number;
  capturePlies: number;
  /** Search depth in won endings with few pieces. */
  techniqueDepth: number;
  /** The opening book is used up to this ply. */
  bookPlies: number;
  band: PlausibleBand;
  /** Probabilities of ignoring the opponent's replies, and of missing a mate. */
  lapses: { threat: number; win: number };
  /**
   * Searches deeper step by step, up to this many positions. Without it, searches once at full
   * depth.
   */
  deepening?: { nodes: number };
}

export interface DecisionOptions {
  tuning: Tuning;
  missesWin: boolean;
  missesThreat: boolean;
}

/** With at most this many pieces, kings included, `techniqueDepth` applies. */
const FEW_PIECES = 4;
/** Searches up to this depth ignore the limit on positions. */
const SHALLOW_DEPTH = 2;
/** Scores within this distance of the best must be exact. */
const MIN_MARGIN = 40;

export function newSearchContext(
  { repetition }: Pick<ChessState, "repetition">,
  budget: BotBudget,
  { capturePlies, deepening }: Tuning,
  technical: boolean,
): SearchContext {
  const twice = Object.entries(repetition ?? {}).filter(([, count]) => count >= 2);
  return {
    budget,
    technical,
    capturePlies,
    repeated: new Set(twice.map(([key]) => key)),
    nodes: 0,
    mostNodes: Number.POSITIVE_INFINITY,
    stopped: false,
    killers: deepening ? [] : null,
  };
}

export function depthFor({ board }: ChessPosition, tuning: Tuning, technical: boolean): number {
  const isSmall = SQUARES.filter((square) => board[square] !== 0).length <= FEW_PIECES;
  return technical && isSmall ? tuning.techniqueDepth : tuning.depth;
}

/** `whole` is false when the time or the limit on positions ended the search early. */
export function scoreRootMoves(
  position: ChessPosition,
  candidates: readonly Move[],
  depth: number,
  { tuning: { band }, missesWin }: DecisionOptions,
  context: SearchContext,
): { scored: ScoredMoves; whole: boolean } {
  const margin = Math.max(band.tolerance, band.slip?.tolerance ?? 0, MIN_MARGIN);
  const scored: ScoredMoves = [];
  let best = -INFINITE_SCORE;
  for (const candidate of candidates) {
    // Moves far below the best one don't need an exact score.
    const alpha = scored.length === 0 ? -INFINITE_SCORE : best - margin - 1;
    const overlooked = missesWin && isMate(position, candidate);
    const score = afterMove(position, candidate, () =>
      overlooked
        ? -staticScore(position, context)
        : -searchNode(position, depth - 1, -INFINITE_SCORE, -alpha, 1, context),
    );
    if (context.stopped) return { scored, whole: false };
    scored.push({ candidate, score });
    best = Math.max(best, score);
  }
  return { scored, whole: true };
}

/** Increases the depth step by step and searches the best moves of the last step first. */
export function deepenRoot(
  position: ChessPosition,
  candidates: readonly Move[],
  options: DecisionOptions,
  context: SearchContext,
): ScoredMoves {
  const { tuning } = options;
  const mostNodes = tuning.deepening!.nodes;
  const deepest = depthFor(position, tuning, context.technical);
  let order = candidates;
  let kept: ScoredMoves = [];
  for (let depth = 1; depth <= deepest; depth++) {
    if (depth > SHALLOW_DEPTH) {
      if (context.nodes > mostNodes / 4) break;
      context.mostNodes = mostNodes;
    }
    const { scored, whole } = scoreRootMoves(position, order, depth, options, context);
    if (whole || kept.length === 0) kept = scored;
    if (!whole) break;
    kept = [...scored].sort((a, b) => b.score - a.score);
    order = kept.map(({ candidate }) => candidate);
  }
  return kept;
}

export function afterMove(position: ChessPosition, move: Move, score: () => number): number {
  const undo = playMove(position, move);
  const found = score();
  takeBack(position, move, undo);
  return found;
}
