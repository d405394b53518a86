import { isText } from "@/core/checks";
import { lenientReader, or } from "@/core/reading";
import { CACHE_FRESH_MS, getCached, peekCached } from "@/core/requests/readCache";
import { apiRequest } from "@/core/requests/request";
import {
  type FriendMatch,
  type LiveFilter,
  type LiveMatch,
  type LivePlayer,
  readLiveMatches,
} from "@/social/watching/liveMatch";

export interface LiveListPage {
  matches: readonly LiveMatch[];
  /** For loading the next page; null on the last one. */
  cursor: string | null;
}

/** Whether matches of friends are shown with this filter. */
export const showsFriendGames = (filter: LiveFilter) => filter === "all" || filter === "friends";

const LIST = "/matches/live";
const HOME = `${LIST}?view=home`;

/** Loads the short list for the home screen. Returns null if that fails. */
export async function fetchLiveHome(freshMs = 0): Promise<readonly LiveMatch[] | null> {
  const answer = await getCached(HOME, { freshMs });
  return answer.ok ? pageOf(answer.data).matches : null;
}

/** Cached list for the home screen. */
export function cachedLiveHome(): readonly LiveMatch[] | null {
  const copy = peekCached(HOME, CACHE_FRESH_MS);
  return copy === null ? null : pageOf(copy).matches;
}

export type LivePageAnswer =
  | { kind: "page"; page: LiveListPage }
  /** The cursor is no longer valid: start again from the first page. */
  | { kind: "stale" }
  | { kind: "failed" };

export async function requestLivePage(
  filter: LiveFilter,
  game: string | null,
  cursor: string | null,
): Promise<LivePageAnswer> {
  const query = new URLSearchParams({
    view: "all",
    filter,
    ...(game !== null && { game }),
    ...(cursor !== null && { cursor }),
  });
  const answer = await apiRequest(`${LIST}?${query}`);
  if (answer.ok) return { kind: "page", page: pageOf(answer.data) };
  return { kind: answer.status === 422 && cursor !== null ? "stale" : "failed" };
}

export async function fetchLivePage(
  ...request: Parameters<typeof requestLivePage>
): Promise<LiveListPage | null> {
  const answer = await requestLivePage(...request);
  return answer.kind === "page" ? answer.page : null;
}

const pageOf = lenientReader<LiveListPage>({ matches: readLiveMatches, cursor: or(isText, null) });

/** Puts the matches of friends first. Of these, only matches of the selected game are added. */
export function withFriendGames(
  tables: readonly LiveMatch[],
  friendMatches: readonly FriendMatch[],
  game: string | null,
): readonly LiveMatch[] {
  const listed = new Map(tables.map((table) => [table.matchId, table]));
  const ofFriends = friendMatches
    .filter(({ gameId }) => game === null || gameId === game)
    .map(({ matchId, gameId, startedAt, friendIds, players }): LiveMatch => {
      const table = listed.get(matchId);
      return {
        matchId,
        gameId,
        startedAt,
        friendIds,
        reason: "friend",
        spectators: table?.spectators ?? 0,
        players: friendsFirst(table?.players ?? players, friendIds),
      };
    });
  return uniqueByMatch([...ofFriends, ...tables]);
}

function friendsFirst(players: readonly LivePlayer[], friendIds: readonly string[]) {
  const isFriend = ({ publicId }: LivePlayer) => friendIds.includes(publicId ?? "");
  const others = players.filter((player) => !isFriend(player));
  return [...players.filter(isFriend), ...others].map((player, seat) => ({
    ...player,
    seat,
    team: null,
  }));
}

export function uniqueByMatch(list: readonly LiveMatch[]): readonly LiveMatch[] {
  const seen = new Set<string>();
  return list.filter(({ matchId }) => !seen.has(matchId) && seen.add(matchId));
}

/**
 * Keeps the order of matches already shown and appends new ones, so that nothing moves while
 * reading.
 */
export function keepLiveOrder(
  previous: readonly LiveMatch[],
  next: readonly LiveMatch[],
): readonly LiveMatch[] {
  const places = new Map(previous.map(({ matchId }, place) => [matchId, place]));
  const placeOf = ({ matchId }: LiveMatch) => places.get(matchId) ?? previous.length;
  return [...uniqueByMatch(next)].sort((one, other) => placeOf(one) - placeOf(other));
}

/** Whole minutes since the start; null if it isn't known. */
export function minutesSince(startedAt: number | null, nowMs: number): number | null {
  if (startedAt === null) return null;
  return Math.max(0, Math.floor((nowMs / 1000 - startedAt) / 60));
}

export interface LiveMatchup {
  first: LivePlayer;
  /** Set only if exactly two play. */
  second?: LivePlayer;
  /** Number of players besides the first, if more than two play. */
  others: number;
}

/** The players of a match in the short form for a card. */
export function liveMatchup(players: readonly LivePlayer[]): LiveMatchup | null {
  const [first, second, ...more] = [...players].sort((one, other) => one.seat - other.seat);
  if (!first) return null;
  if (second && more.length === 0) return { first, second, others: 0 };
  return { first, others: players.length - 1 };
}
