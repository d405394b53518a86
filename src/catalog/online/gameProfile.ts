import { isRecord } from "@/core/isRecord";
import { isBuilt, isComing } from "../builtModes";
import { GAME_IDS, type GameCategory, type GameMode } from "../games";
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

/** One game as the server offers it now. */
export interface GameProfile {
  id: string;
  names: { fa: string; en: string };
  modes: readonly GameMode[];
  capacity: PlayerCapacity;
  roomSeatCounts: readonly number[];
  localSeatCounts: readonly number[];
  botSeatCounts: readonly number[];
  requiresPrivacyHandoff: boolean;
  /** A rank, lower first. */
  popularity: number | null;
  /** Null for a game without online play. */
  online: { capacity: number } | null;
  availability: GameAvailability;
  /** Null for a game without standings. */
  ranking: { signal: "skill" | "mixed" | "chance"; weight: number } | null;
  presentation: {
    hubKey: string;
    artwork: string;
    categories: readonly GameCategory[];
    featured: boolean;
    handoverMs: number;
    supportsSpectators: boolean;
    supportsRematch: boolean;
  };
}

/** The games of an answer that this client knows, or null for an answer without a list. */
export function readGameProfiles(data: unknown): GameProfile[] | null {
  if (!isRecord(data) || !Array.isArray(data.games)) return null;
  const known = data.games.filter((game) => isRecord(game) && GAME_IDS.includes(game.id as string));
  return (known as GameProfile[]).map(asBuilt);
}

/** The server may be ahead of this build: what cannot be opened here is not offered here. */
function asBuilt(profile: GameProfile): GameProfile {
  if (!isComing(profile)) {
    return { ...profile, modes: profile.modes.filter((mode) => isBuilt(profile, mode)) };
  }
  const closed = { available: false, matchmaking: false, ranked: false, status: "coming" };
  return { ...profile, availability: closed };
}
