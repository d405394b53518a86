import { isNumber, isText } from "@/core/checks";
import { itemsOf, lenientReader, or, recordReader } from "@/core/reading";
import { pathSegment } from "@/core/requests/pathSegment";
import { type ApiResult, apiRequest } from "@/core/requests/request";
import { sessionToken } from "@/core/session/sessionToken";
import { PLAYER_FIELDS, type PlayerCard, type RelationshipStatus } from "@/domain/people";
import { type PlayerStanding, readHonor, readStanding } from "@/domain/standing";
import type { Honor } from "@/domain/vocabulary";
import { readStatus } from "../friends/relationship";

/** State of the profile's location that shows only the player's records. */
export const RECORD_ONLY = "ranked-record";

export interface PlayerProfile extends PlayerCard {
  honor?: Honor | null;
  bio?: string | null;
  /** A key of `provinces`. */
  province?: string | null;
  /** A game id. */
  favoriteGame?: string | null;
  /** Epoch seconds. */
  memberSince?: number | null;
  standing?: PlayerStanding | null;
  stats?: RankedStats | null;
  games: readonly GameRecord[];
  /** The relationship between the viewer and this player. */
  friendship: RelationshipStatus;
}

/** Only finished ranked matches. */
export interface RankedStats {
  games: number;
  wins: number;
  /** Percent. */
  winRate: number;
}

export interface GameRecord extends RankedStats {
  gameId: string;
}

/** Guests get the same profile without the relationship. */
export function fetchPlayerProfile(publicId: string): Promise<ApiResult<unknown>> {
  const id = pathSegment(publicId);
  if (sessionToken.get() === null) return apiRequest(`/public/players/${id}`, { auth: false });
  return apiRequest(`/users/${id}`);
}

const STATS_FIELDS = { games: or(isNumber, 0), wins: or(isNumber, 0), winRate: or(isNumber, 0) };

/** Fields that public and own profiles share. */
export const PROFILE_FIELDS = {
  ...PLAYER_FIELDS,
  honor: readHonor,
  bio: or(isText, null),
  province: or(isText, null),
  favoriteGame: or(isText, null),
  memberSince: or(isNumber, null),
  standing: readStanding,
  stats: recordReader(STATS_FIELDS),
};

export const readPlayerProfile = lenientReader<PlayerProfile>({
  ...PROFILE_FIELDS,
  games: itemsOf(recordReader({ gameId: or(isText, ""), ...STATS_FIELDS })),
  friendship: (status) => readStatus(status) ?? "none",
});
