import { isNumber, oneOf } from "@/core/checks";
import { isRecord } from "@/core/isRecord";
import { type Fields, fieldsOf, itemsOf, numberOf, textOf } from "@/core/requests/readFields";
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
  if (!isRecord(data) || !Array.isArray(data.games)) return null;
  return data.games.flatMap((game) => {
    const own = isRecord(game) && catalogGames.get(game.id as string);
    return own ? [asBuilt(readProfile(game, own))] : [];
  });
}

/** What the answer leaves out or garbles is as this client's own catalog has it. */
function readProfile(game: Fields, own: CatalogEntry): GameProfile {
  const names = fieldsOf(game.names);
  const capacity = fieldsOf(game.capacity);
  const { available, matchmaking, ranked, status } = fieldsOf(game.availability);
  const presentation = fieldsOf(game.presentation);
  const categories = itemsOf(oneOf(...GAME_CATEGORIES), presentation.categories);
  return {
    id: own.id,
    names: { fa: textOf(names.fa, own.names.fa), en: textOf(names.en, own.names.en) },
    modes: itemsOf(oneOf(...GAME_MODES), game.modes),
    capacity: {
      min: numberOf(capacity.min, own.players.min),
      max: numberOf(capacity.max, own.players.max),
      seating: textOf(capacity.seating, ""),
      teamSizes: itemsOf(isNumber, capacity.teamSizes),
    },
    roomSeatCounts: itemsOf(isNumber, game.roomSeatCounts),
    localSeatCounts: itemsOf(isNumber, game.localSeatCounts),
    botSeatCounts: itemsOf(isNumber, game.botSeatCounts),
    popularity: numberOf(game.popularity, null),
    ranking: readRanking(game.ranking),
    online: isRecord(game.online)
      ? { capacity: numberOf(game.online.capacity, own.players.min) }
      : null,
    availability: {
      available: available === true,
      matchmaking: matchmaking === true,
      ranked: ranked === true,
      status: textOf(status, ""),
    },
    presentation: {
      hubKey: textOf(presentation.hubKey, own.hubKey),
      artwork: textOf(presentation.artwork, own.artwork),
      categories: categories.length > 0 ? categories : own.categories,
      supportsSpectators: presentation.supportsSpectators === true,
      featured: presentation.featured === true,
    },
  };
}

function readRanking(ranking: unknown): GameProfile["ranking"] {
  if (!isRecord(ranking)) return null;
  const [signal = "skill"] = itemsOf(oneOf(...RANKING_SIGNALS), [ranking.signal]);
  return { signal, weight: numberOf(ranking.weight, 1) };
}

/** The server may be ahead of this build: what cannot be opened here is not offered here. */
function asBuilt(profile: GameProfile): GameProfile {
  if (!isComing(profile)) {
    return { ...profile, modes: profile.modes.filter((mode) => isBuilt(profile, mode)) };
  }
  const closed = { available: false, matchmaking: false, ranked: false, status: "coming" };
  return { ...profile, availability: closed };
}
