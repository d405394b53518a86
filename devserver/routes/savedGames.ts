import { GAME_IDS } from "../../src/catalog/games";
import type { Account } from "../accounts";
import { type Family, refuse, signedIn } from "../family";

/** The games that a player pinned, in the order in which they did. */
export default function savedGames(): Family {
  const pins = new Map<Account, Map<string, string>>();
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
        if (!saved) mine.delete(gameId);
        else if (!mine.has(gameId)) mine.set(gameId, new Date().toISOString());
        return { gameId, saved, savedAt: mine.get(gameId) ?? null };
      },
    },
  };
}
