import type { ScoredCandidate } from "./plausible";

/** How a strategy looks at the moves that it may play now. */
export interface RootSearch<Candidate> {
  /**
   * The candidate's score, searched so many plies deep. One below `floor` is not going to be played,
   * so any score below it will do.
   */
  scoreOf(candidate: Candidate, plies: number, floor: number): number;
  /** Candidates so near the best may still be played: their scores must be exact. */
  margin: number;
  /** The budget ended during the last score, which says nothing then. */
  isSpent(): boolean;
}

export interface RootScores<Candidate> {
  scored: ScoredCandidate<Candidate>[];
  /** Every candidate has its score. */
  whole: boolean;
}

/** Scores the candidates in their order. */
export function scoreRoot<Candidate>(
  candidates: readonly Candidate[],
  plies: number,
  { scoreOf, margin, isSpent }: RootSearch<Candidate>,
): RootScores<Candidate> {
  const scored: ScoredCandidate<Candidate>[] = [];
  let best = -Infinity;
  for (const candidate of candidates) {
    const score = scoreOf(candidate, plies, best - margin);
    if (isSpent()) return { scored, whole: false };
    scored.push({ candidate, score });
    best = Math.max(best, score);
  }
  return { scored, whole: true };
}

/**
 * Looks deeper and deeper, at the best candidates first. Answers with the deepest look that reached
 * every candidate, or with whatever the first one reached.
 */
export function deepenRoot<Candidate>(
  candidates: readonly Candidate[],
  search: RootSearch<Candidate>,
  depths: { from: number; to: number; mayBegin(plies: number): boolean },
): ScoredCandidate<Candidate>[] {
  let kept: ScoredCandidate<Candidate>[] = [];
  let order = candidates;
  for (let plies = depths.from; plies <= depths.to && depths.mayBegin(plies); plies++) {
    const { scored, whole } = scoreRoot(order, plies, search);
    if (whole || kept.length === 0) kept = scored;
    if (!whole) break;
    order = [...scored].sort((a, b) => b.score - a.score).map(({ candidate }) => candidate);
  }
  return kept;
}
