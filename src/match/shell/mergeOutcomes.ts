import type { TableOutcome } from "@/runtime/contract";

/**
 * Merges the official result with the board's own. The official one takes precedence; details that
 * it lacks are taken from the other if both agree.
 */
export function mergeOutcomes(
  own: TableOutcome | null,
  referee: TableOutcome | null | undefined,
): TableOutcome | null {
  if (!referee) return own;
  return {
    ...referee,
    subtitle: referee.subtitle ?? (own && sameWinner(own, referee) ? own.subtitle : undefined),
    tiers: referee.tiers ?? (own && sameRanking(own, referee) ? own.tiers : undefined),
  };
}

function sameWinner(a: TableOutcome, b: TableOutcome): boolean {
  if (Boolean(a.draw) !== Boolean(b.draw)) return false;
  return Boolean(a.draw) || a.ranking[0] === b.ranking[0];
}

function sameRanking(a: TableOutcome, b: TableOutcome): boolean {
  return (
    a.ranking.length === b.ranking.length &&
    a.ranking.every((player, place) => player === b.ranking[place])
  );
}
