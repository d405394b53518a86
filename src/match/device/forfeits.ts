import type { GameResult, PlayerId } from "@/runtime/rules/state";

/** Moves forfeited players to the end of the ranking; the first to forfeit is last. */
export function resultWithForfeits(result: GameResult, forfeited: readonly PlayerId[]): GameResult {
  if (forfeited.length === 0) return result;
  return {
    ...result,
    rankings: rankWithForfeits(result.rankings, forfeited),
    tiers: result.draw
      ? [result.rankings.length]
      : tiersWithForfeits(result.rankings, result.tiers, forfeited),
  };
}

export function rankWithForfeits(
  ranking: readonly PlayerId[],
  forfeited: readonly PlayerId[],
): PlayerId[] {
  return [...ranking.filter((seat) => !forfeited.includes(seat)), ...forfeited.toReversed()];
}

/** Recounts the tied groups. Each forfeited player has a rank of their own. */
function tiersWithForfeits(
  ranking: readonly PlayerId[],
  tiers: readonly number[],
  forfeited: readonly PlayerId[],
): number[] {
  if (tiers.length === 0) return [];
  const counted: number[] = [];
  let start = 0;
  while (start < ranking.length) {
    const end = start + (tiers[counted.length] ?? 1);
    counted.push(ranking.slice(start, end).filter((seat) => !forfeited.includes(seat)).length);
    start = end;
  }
  const groups = [...counted.filter((size) => size > 0), ...forfeited.map(() => 1)];
  return groups.some((size) => size > 1) ? groups : [];
}
