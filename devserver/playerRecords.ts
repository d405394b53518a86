/*
 * Turns the counts that a standing keeps per game into figures for display, using the same
 * conversion for the totals as for single games.
 */
import type { Standing } from "./season/standing";

interface Counts {
  matches: number;
  wins: number;
}

/** Results of rated matches, in total and per game. */
export function recordsOf({ games }: Standing) {
  const all = [...games.values()];
  const total = (count: keyof Counts) => all.reduce((sum, record) => sum + record[count], 0);
  return {
    stats: recordOf({ matches: total("matches"), wins: total("wins") }),
    games: [...games].map(([gameId, counts]) => ({ gameId, ...recordOf(counts) })),
  };
}

/**
 * With 0 matches, `&&` yields 0 and avoids the NaN of 0 / 0. With 2 wins in 3 matches the rate is
 * 67.
 */
const recordOf = ({ matches, wins }: Counts) => ({
  games: matches,
  wins,
  /** Whole percent. */
  winRate: matches && Math.round((100 * wins) / matches),
});
