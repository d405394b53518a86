/** What there is to beat in a slot, over all its runs. */
export interface Best {
  best: number;
  /** Where fewest is best: some run has been completed. */
  bestSet: boolean;
  /** The last save set a new best where fewest is best. */
  improved: boolean;
}

/** The best after this run has come so far. */
export type BestRule<Session> = (before: Best, session: Session) => Best;

export function highestScore<Session>(score: (session: Session) => number): BestRule<Session> {
  return ({ best, bestSet }, session) => ({
    best: Math.max(best, countedScore(score(session)) ?? 0),
    bestSet,
    improved: false,
  });
}

/** An unfinished run has not shown yet how few it takes. */
export function fewestOfCompleted<Session>(
  score: (session: Session) => number,
  isCompleted: (session: Session) => boolean | undefined,
): BestRule<Session> {
  return ({ best, bestSet }, session) => {
    const count = isCompleted(session) ? countedScore(score(session)) : null;
    const improved = count !== null && (!bestSet || count < best);
    return { best: improved ? count : best, bestSet: bestSet || count !== null, improved };
  };
}

function countedScore(score: number): number | null {
  return Number.isFinite(score) && score >= 0 ? score : null;
}
