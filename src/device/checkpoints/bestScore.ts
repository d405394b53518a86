/** The best result of all runs in a slot. */
export interface Best {
  best: number;
  /** For games where the lowest score wins: true once a run has been completed. */
  bestSet: boolean;
  /** For games where the lowest score wins: true if the last save set a new best. */
  improved: boolean;
}

/** Returns the new best after a save. */
export type BestRule<Session> = (before: Best, session: Session) => Best;

export function highestScore<Session>(score: (session: Session) => number): BestRule<Session> {
  return ({ best, bestSet }, session) => ({
    best: Math.max(best, countedScore(score(session)) ?? 0),
    bestSet,
    improved: false,
  });
}

/** Ignores unfinished runs, because their score is still growing. */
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
