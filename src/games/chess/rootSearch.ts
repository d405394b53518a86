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
  /** Plies to look ahead, and how long an exchange is followed after them. */
  depth: number;
  capturePlies: number;
  /** Plies to look ahead in a won ending with few pieces. */
  techniqueDepth: number;
  /** The opening book is used for so many plies. */
  bookPlies: number;
  band: PlausibleBand;
  /** Chances to overlook what a move gives away, or a mate. */
  lapses: { threat: number; win: number };
  /** Looks deeper and deeper, for so many positions; else once, at the full depth. */
  deepening?: { nodes: number };
}

export interface Mood {
  tuning: Tuning;
  missesWin: boolean;
  missesThreat: boolean;
}

/** With so few pieces, kings included, a won ending can be looked at more deeply. */
const FEW_PIECES = 4;
/** Up to here, a look ahead is never cut short by the number of positions. */
const SHALLOW_DEPTH = 2;
/** Scores this close to the best one are always exact. */
const LEAST_MARGIN = 40;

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

/** Scores the candidates at one depth; `whole` is false when time or nodes ended it early. */
export function scoreRootMoves(
  position: ChessPosition,
  candidates: readonly Move[],
  depth: number,
  { tuning: { band }, missesWin }: Mood,
  context: SearchContext,
): { scored: ScoredMoves; whole: boolean } {
  const margin = Math.max(band.tolerance, band.slip?.tolerance ?? 0, LEAST_MARGIN);
  const scored: ScoredMoves = [];
  let best = -INFINITE_SCORE;
  for (const candidate of candidates) {
    // Far from the best one, it is enough to know that much.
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

/** Looks one ply further each time, the best candidates first, while positions are left. */
export function deepenRoot(
  position: ChessPosition,
  candidates: readonly Move[],
  mood: Mood,
  context: SearchContext,
): ScoredMoves {
  const { tuning } = mood;
  const mostNodes = tuning.deepening!.nodes;
  const deepest = depthFor(position, tuning, context.technical);
  let order = candidates;
  let kept: ScoredMoves = [];
  for (let depth = 1; depth <= deepest; depth++) {
    if (depth > SHALLOW_DEPTH) {
      if (context.nodes > mostNodes / 4) break;
      context.mostNodes = mostNodes;
    }
    const { scored, whole } = scoreRootMoves(position, order, depth, mood, context);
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
