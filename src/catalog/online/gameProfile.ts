import { isFlag, isNumber, isText, oneOf } from "@/core/checks";
import { fieldsOf, itemsOf, lenientReader, or, type Reader, recordReader } from "@/core/reading";
import { isBuilt, isComing } from "../builtModes";
import {
  type CatalogEntry,
  catalogGames,
  GAME_CATEGORIES,
  GAME_MODES,
  type GameCategory,
  type GameMode,
} from "../games";
import type { PlayerCapacity } from "../playerCountText";

export interface GameAvailability {
  available: boolean;
  /** True if the queue for quick matches is open. */
  matchmaking: boolean;
  /** True if results count for the ranking. */
  ranked: boolean;
  /** A short reason if the game isn't available. */
  status: string;
}

export const RANKING_SIGNALS = ["skill", "mixed", "chance"] as const;

/** How much skill decides a game. Results of games of chance count less. */
export type RankingSignal = (typeof RANKING_SIGNALS)[number];

/** The server's current data about a game. */
export interface GameProfile {
  id: string;
  names: { fa: string; en: string };
  modes: readonly GameMode[];
  capacity: PlayerCapacity;
  roomSeatCounts: readonly number[];
  localSeatCounts: readonly number[];
  botSeatCounts: readonly number[];
  /** A rank, starting with the most popular game. */
  popularity: number | null;
  /** Number of seats in quick matches. Null if the game can't be played online. */
  online: { capacity: number } | null;
  availability: GameAvailability;
  /** Null if the game has no ranking. `weight` is 0 to 1. */
  ranking: { signal: RankingSignal; weight: number } | null;
  presentation: {
    hubKey: string;
    artwork: string;
    categories: readonly GameCategory[];
    /** True if matches can be watched. */
    supportsSpectators: boolean;
    /** True if new players see this game among the first. */
    featured: boolean;
  };
}

/** Skips games that this client doesn't know. Returns null if the response has no list. */
export function readGameProfiles(data: unknown): GameProfile[] | null {
  const { games } = fieldsOf(data);
  if (!Array.isArray(games)) return null;
  return games.flatMap((game) => {
    const { id } = fieldsOf(game);
    const own = isText(id) && catalogGames.get(id);
    return own ? [asBuilt(profileOf(own)(game))] : [];
  });
}

/** Uses the client's own catalog for missing or invalid fields. */
const profileOf = (own: CatalogEntry): Reader<GameProfile> =>
  lenientReader({
    id: () => own.id,
    names: lenientReader({ fa: or(isText, own.names.fa), en: or(isText, own.names.en) }),
    modes: itemsOf(or(oneOf(...GAME_MODES), null)),
    capacity: lenientReader({
      min: or(isNumber, own.players.min),
      max: or(isNumber, own.players.max),
      seating: or(isText, ""),
      teamSizes: itemsOf(or(isNumber, null)),
    }),
    roomSeatCounts: itemsOf(or(isNumber, null)),
    localSeatCounts: itemsOf(or(isNumber, null)),
    botSeatCounts: itemsOf(or(isNumber, null)),
    popularity: or(isNumber, null),
    ranking: recordReader({
      signal: or(oneOf(...RANKING_SIGNALS), "skill"),
      weight: or(isNumber, 1),
    }),
    online: recordReader({ capacity: or(isNumber, own.players.min) }),
    availability: lenientReader({
      available: or(isFlag, false),
      matchmaking: or(isFlag, false),
      ranked: or(isFlag, false),
      status: or(isText, ""),
    }),
    presentation: lenientReader({
      hubKey: or(isText, own.hubKey),
      artwork: or(isText, own.artwork),
      categories(value) {
        const known = readCategories(value);
        return known.length > 0 ? known : own.categories;
      },
      supportsSpectators: or(isFlag, false),
      featured: or(isFlag, false),
    }),
  });

const readCategories = itemsOf(or(oneOf(...GAME_CATEGORIES), null));

/** Removes modes that this build doesn't support, because the server may be newer. */
function asBuilt(profile: GameProfile): GameProfile {
  if (!isComing(profile)) {
    return { ...profile, modes: profile.modes.filter((mode) => isBuilt(profile, mode)) };
  }
  const closed = { available: false, matchmaking: false, ranked: false, status: "coming" };
  return { ...profile, availability: closed };
}
