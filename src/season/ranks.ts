import type { Ladder, PlayerStanding } from "@/domain/standing";
import { RANK_TIERS } from "@/domain/vocabulary";

export interface RankedGame {
  gameId: string;
  ladder: Ladder;
}

/** Sorts a player's games by rank, the best first. Provisional ranks come last. */
export function compareRanks(one: Ladder | undefined, other: Ladder | undefined): number {
  if (!one || !other) return Number(!one) - Number(!other);
  return (
    tierIndex(other) - tierIndex(one) ||
    other.matches - one.matches ||
    playedAt(other) - playedAt(one)
  );
}

/** Returns null if the player has no rank yet. `accept` filters the games. */
export function bestRankedGame(
  standing: PlayerStanding | null | undefined,
  accept: (gameId: string) => boolean,
): RankedGame | null {
  const placed = rankedGames(standing, accept).filter(({ ladder }) => tierIndex(ladder) >= 0);
  return placed.sort((one, other) => compareRanks(one.ladder, other.ladder))[0] ?? null;
}

/** The game in which the player's rank changed last. */
export function latestRankedGame(
  standing: PlayerStanding | null | undefined,
  accept: (gameId: string) => boolean,
): RankedGame | null {
  const latestFirst = (one: RankedGame, other: RankedGame) =>
    playedAt(other.ladder) - playedAt(one.ladder) || other.ladder.matches - one.ladder.matches;
  return rankedGames(standing, accept).sort(latestFirst)[0] ?? null;
}

function rankedGames(
  standing: PlayerStanding | null | undefined,
  accept: (gameId: string) => boolean,
): RankedGame[] {
  return Object.entries(standing?.ranks ?? {})
    .filter(([gameId]) => accept(gameId))
    .map(([gameId, ladder]) => ({ gameId, ladder }));
}

/** Position of the tier, starting at 0 for the lowest, or -1 for a provisional rank. */
function tierIndex({ provisional, tier }: Ladder): number {
  return provisional || tier === null ? -1 : RANK_TIERS.indexOf(tier);
}

const playedAt = ({ lastPlayedAt = 0 }: Ladder) => lastPlayedAt;
