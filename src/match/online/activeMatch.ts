import { isFlag, isText } from "@/core/checks";
import { or, type Reader, strictReader } from "@/core/reading";
import { apiRequest } from "@/core/requests/request";

/** An unfinished match of the signed-in player. */
export interface ActiveMatch {
  matchId: string;
  gameId: string | null;
  myTurn: boolean;
}

/**
 * Finds a running match of this game, or of any game if `gameId` is null. Also returns null if the
 * request failed.
 */
export async function findActiveMatch(
  gameId: string | null,
  request?: typeof apiRequest,
): Promise<ActiveMatch | null> {
  return (await askForActiveMatch(gameId, request)).match;
}

/** Like `findActiveMatch`, but also returns whether the server answered. */
export async function askForActiveMatch(
  gameId: string | null,
  request: typeof apiRequest = apiRequest,
): Promise<{ match: ActiveMatch | null; answered: boolean }> {
  const query = gameId === null ? "" : `?${new URLSearchParams({ gameId })}`;
  const { ok, data } = await request(`/matches/active${query}`);
  return { match: ok ? readActiveMatch(data) : null, answered: ok };
}

const readActiveMatch: Reader<ActiveMatch | null> = strictReader(
  { matchId: isText },
  { gameId: (id) => or(isText, null)(id) || null, myTurn: or(isFlag, false) },
);
