/*
 * Lets signed-in players pin and unpin games of the catalogue. Both calls work on one shared map
 * from account to pins: PUT checks the body before it changes anything, and GET lists the entries
 * in the order in which the map received them.
 */
import { GAME_IDS } from "../../src/catalog/games";
import type { Account } from "../accounts";
import { type Platform, type RouteGroup, refuse, signedIn } from "../routeGroup";

/** Each player's pinned games, in the order of pinning, with the time. */
export const createPins = () => new Map<Account, Map<string, string>>();

export default function savedGames(platform: Platform): RouteGroup {
  const pins = platform.part(createPins);
  return {
    calls: {
      "GET /me/saved-games": (call) => {
        const mine = pins.get(signedIn(call).account) ?? [];
        return { games: [...mine].map(([gameId, savedAt]) => ({ gameId, savedAt })) };
      },
      "PUT /me/saved-games": (call) => {
        const { account } = signedIn(call);
        const { gameId, saved } = call.body;
        if (
          typeof gameId !== "string" ||
          !GAME_IDS.includes(gameId) ||
          typeof saved !== "boolean"
        ) {
          refuse(422, { message: "savedGames.errors.write" });
        }
        const mine = pins.get(account) ?? new Map<string, string>();
        pins.set(account, mine);
        // Pinning a game twice keeps its first time and place. Unpinning it and pinning it again
        // gives it a new time and moves it to the end.
        if (!saved) mine.delete(gameId);
        else if (!mine.has(gameId)) mine.set(gameId, new Date().toISOString());
        return { gameId, saved, savedAt: mine.get(gameId) ?? null };
      },
    },
  };
}
