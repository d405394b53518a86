import type { Ladder, PlayerStanding } from "@/domain/standing";
import { RANK_TIERS } from "@/domain/vocabulary";

export interface RankedGame {
  gameId: string;
  ladder: Ladder;
}

/** Orders a player's games, the one they are best at first; a rank that still jumps comes last. */
export function compareRanks(one: Ladder | undefined, other: Ladder | undefined): number {
  if (!one || !other) return Number(!one) - Number(!other);
  return (
    heightOf(other) - heightOf(one) ||
    other.matches - one.matches ||
    playedAt(other) - playedAt(one)
  );
}

/** The game that a player is best at, of those that `accept` knows. */
export function bestRankedGame(
  standing: PlayerStanding | null | undefined,
  accept: (gameId: string) => boolean,
): RankedGame | null {
  const placed = rankedGames(standing, accept).filter(({ ladder }) => heightOf(ladder) >= 0);
  return placed.sort((one, other) => compareRanks(one.ladder, other.ladder))[0] ?? null;
}

/** The game whose rank a player moved last. */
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

/** The tier's place from below; less for a player who is still being placed. */
function heightOf({ provisional, tier }: Ladder): number {
  return provisional || tier === null ? -1 : RANK_TIERS.indexOf(tier);
}

const playedAt = ({ lastPlayedAt = 0 }: Ladder) => lastPlayedAt;
