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

/** Whether a game can be played right now. */
export interface GameAvailability {
  available: boolean;
  /** The queue for a quick match is open. */
  matchmaking: boolean;
  /** Results count for the ranking. */
  ranked: boolean;
  /** Why the game is unavailable, in a word. */
  status: string;
}

export const RANKING_SIGNALS = ["skill", "mixed", "chance"] as const;

/** What decides a game: results of games of chance count for less. */
export type RankingSignal = (typeof RANKING_SIGNALS)[number];

/** One game as the server offers it now. */
export interface GameProfile {
  id: string;
  names: { fa: string; en: string };
  modes: readonly GameMode[];
  capacity: PlayerCapacity;
  roomSeatCounts: readonly number[];
  localSeatCounts: readonly number[];
  botSeatCounts: readonly number[];
  /** A rank, lower first. */
  popularity: number | null;
  /** The seats of a table that the queue fills; null for a game that is not played online. */
  online: { capacity: number } | null;
  availability: GameAvailability;
  /** Null for a game without a ranking; the weight is 0 to 1. */
  ranking: { signal: RankingSignal; weight: number } | null;
  presentation: {
    hubKey: string;
    artwork: string;
    categories: readonly GameCategory[];
    /** Its matches can be watched. */
    supportsSpectators: boolean;
    /** One of the games that newcomers are shown first. */
    featured: boolean;
  };
}

/** The games of an answer that this client knows, or null for an answer without a list. */
export function readGameProfiles(data: unknown): GameProfile[] | null {
  const { games } = fieldsOf(data);
  if (!Array.isArray(games)) return null;
  return games.flatMap((game) => {
    const { id } = fieldsOf(game);
    const own = isText(id) && catalogGames.get(id);
    return own ? [asBuilt(profileOf(own)(game))] : [];
  });
}

/** What the answer leaves out or garbles is as this client's own catalog has it. */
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

/** The server may be ahead of this build: what cannot be opened here is not offered here. */
function asBuilt(profile: GameProfile): GameProfile {
  if (!isComing(profile)) {
    return { ...profile, modes: profile.modes.filter((mode) => isBuilt(profile, mode)) };
  }
  const closed = { available: false, matchmaking: false, ranked: false, status: "coming" };
  return { ...profile, availability: closed };
}
