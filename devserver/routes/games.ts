import { existsSync } from "node:fs";
import { join } from "node:path";
import {
  type CatalogEntry,
  type GameMode,
  gameCatalog,
  seatCountsOf,
} from "../../src/catalog/games";
import { DEVICE_PROFILES } from "../../src/device/profiles";
import { createMatches } from "../matches/matches";
import type { Platform, RouteGroup } from "../routeGroup";
import { weightOf } from "../season/gameWeights";

const GAMES_FOLDER = join(import.meta.dirname, "../../src/games");

/** The calls that each mode needs; other modes need no server. */
const MODE_CALLS: Partial<Record<GameMode, readonly string[]>> = {
  quick: ["POST /matchmaking/queue", "POST /matches/:id/moves", "POST /matches/:id/chat"],
  room: ["POST /party", "POST /matches/:id/moves", "POST /matches/:id/chat"],
};

/** The available games and their modes. A game is listed as soon as its files exist. */
export default function games(platform: Platform): RouteGroup {
  const matches = platform.part(createMatches);
  const isOffered = (mode: GameMode) => (MODE_CALLS[mode] ?? []).every(platform.serves);

  function profileOf(game: CatalogEntry) {
    const available = ["package.ts", "solo.ts"].some((file) =>
      existsSync(join(GAMES_FOLDER, game.id, file)),
    );
    const modes = game.modes.filter(isOffered);
    const isOnline = modes.includes("quick");
    const { presentation, ...device } = DEVICE_PROFILES[game.id] ?? SOLO_ONLY;
    return {
      ...device,
      id: game.id,
      names: game.names,
      modes,
      roomSeatCounts: modes.includes("room") ? seatCountsOf(game) : [],
      popularity: game.catalogOrder,
      online: isOnline ? { capacity: game.players.min } : null,
      availability: {
        available,
        matchmaking: available && isOnline,
        ranked: available && isOnline && matches.rating.on,
        status: available ? "open" : "coming",
      },
      ranking: isOnline ? weightOf(game.id) : null,
      presentation: {
        ...presentation,
        hubKey: game.hubKey,
        artwork: game.artwork,
        categories: game.categories,
        featured: game.showcase > 0,
        supportsSpectators: isOnline && platform.serves("GET /matches/:id/watch"),
      },
    };
  }

  return { calls: { "GET /games": () => ({ games: gameCatalog.map(profileOf) }) } };
}

/** For games that are only played solo. */
const SOLO_ONLY = {
  capacity: { min: 1, max: 1, seating: "free-for-all", teamSizes: [] },
  botSeatCounts: [],
  localSeatCounts: [],
  requiresPrivacyHandoff: false,
  presentation: { handoverMs: 0, supportsRematch: false },
};
