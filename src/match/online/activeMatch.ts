import { isFlag, isText } from "@/core/checks";
import { or, type Reader, strictReader } from "@/core/reading";
import { apiRequest } from "@/core/requests/request";

/** A match that the player who is signed in has not finished. */
export interface ActiveMatch {
  matchId: string;
  gameId: string | null;
  myTurn: boolean;
}

/** Looks among the player's matches of this game, or of all; null also when the server didn't say. */
export async function findActiveMatch(
  gameId: string | null,
  request?: typeof apiRequest,
): Promise<ActiveMatch | null> {
  return (await askForActiveMatch(gameId, request)).match;
}

/** The same for whoever must know whether there is none, or only no answer. */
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
