import { fieldsOf, textOf } from "@/core/requests/readFields";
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

function readActiveMatch(data: unknown): ActiveMatch | null {
  const { matchId, gameId, myTurn } = fieldsOf(data);
  if (typeof matchId !== "string") return null;
  return { matchId, gameId: textOf(gameId, "") || null, myTurn: myTurn === true };
}
