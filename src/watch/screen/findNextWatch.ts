import type { LiveMatch } from "@/social/watching/liveMatch";
import { fetchWatchable } from "@/social/watching/watchable";
import type { WatchList } from "@/social/watching/watchState";
import { fetchLiveHome, fetchLivePage, showsFriendGames } from "../live/liveMatches";
import { recentlyWatched } from "./recentlyWatched";

export type NextWatch = Pick<LiveMatch, "matchId" | "gameId">;

interface NextWatchQuestion {
  /** The current match. */
  matchId: string;
  /** The list from which it was opened. */
  list: WatchList | null;
  isKnownGame(gameId: string): boolean;
}

const MAX_PAGES = 3;

/**
 * Finds another match to watch: friends' matches first, then the list that the visitor came from.
 */
export async function findNextWatch(
  { matchId, list, isKnownGame }: NextWatchQuestion,
  reads = { fetchWatchable, fetchLiveHome, fetchLivePage, seen: recentlyWatched },
): Promise<NextWatch | null> {
  const { filter, game } = list ?? { filter: "all" as const, game: null };
  const pick = (matches: readonly NextWatch[] | null) =>
    matches?.find(
      (match) =>
        match.matchId !== matchId &&
        !reads.seen.has(match.matchId) &&
        (game === null || match.gameId === game) &&
        isKnownGame(match.gameId),
    );

  const ofFriends = showsFriendGames(filter) && pick(await reads.fetchWatchable());
  if (ofFriends) return ofFriends;
  const fromHome = !list && pick(await reads.fetchLiveHome());
  if (fromHome) return fromHome;

  let cursor: string | null = null;
  for (let page = 0; page < MAX_PAGES; page++) {
    const read = await reads.fetchLivePage(filter, game, cursor);
    const found = pick(read?.matches ?? null);
    if (found) return found;
    if (!read?.cursor) return null;
    ({ cursor } = read);
  }
  return null;
}
