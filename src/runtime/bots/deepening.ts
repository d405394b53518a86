import type { ScoredCandidate } from "./plausible";

/** How a strategy scores its candidate moves. */
export interface RootSearch<Candidate> {
  /**
   * Scores the candidate by a search of `plies` plies. Below `floor`, the exact score doesn't
   * matter.
   */
  scoreOf(candidate: Candidate, plies: number, floor: number): number;
  /**
   * Candidates within this distance of the best may still be played, so their scores must be exact.
   */
  margin: number;
  /** True if the budget ran out during the last score, which is then invalid. */
  isSpent(): boolean;
}

export interface RootScores<Candidate> {
  scored: ScoredCandidate<Candidate>[];
  /** True if every candidate has a score. */
  isComplete: boolean;
}

export function scoreRoot<Candidate>(
  candidates: readonly Candidate[],
  plies: number,
  { scoreOf, margin, isSpent }: RootSearch<Candidate>,
): RootScores<Candidate> {
  const scored: ScoredCandidate<Candidate>[] = [];
  let best = -Infinity;
  for (const candidate of candidates) {
    const score = scoreOf(candidate, plies, best - margin);
    if (isSpent()) return { scored, isComplete: false };
    scored.push({ candidate, score });
    best = Math.max(best, score);
  }
  return { scored, isComplete: true };
}

/**
 * Searches deeper step by step and orders the candidates by their last scores. Returns the scores
 * of the deepest complete pass, or partial scores if even the first pass was cut short.
 */
export function deepenRoot<Candidate>(
  candidates: readonly Candidate[],
  search: RootSearch<Candidate>,
  depths: { from: number; to: number; mayBegin(plies: number): boolean },
): ScoredCandidate<Candidate>[] {
  let kept: ScoredCandidate<Candidate>[] = [];
  let order = candidates;
  for (let plies = depths.from; plies <= depths.to && depths.mayBegin(plies); plies++) {
    const { scored, isComplete } = scoreRoot(order, plies, search);
    if (isComplete || kept.length === 0) kept = scored;
    if (!isComplete) break;
    order = [...scored].sort((a, b) => b.score - a.score).map(({ candidate }) => candidate);
  }
  return kept;
}
