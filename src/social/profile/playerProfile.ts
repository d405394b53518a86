import { fieldsOf } from "@/core/reading";
import { pathSegment } from "@/core/requests/pathSegment";
import { type ApiResult, apiRequest } from "@/core/requests/request";
import { sessionToken } from "@/core/session/sessionToken";
import type { PlayerCard, RelationshipStatus } from "@/domain/people";
import type { PlayerStanding } from "@/domain/standing";
import type { Honor } from "@/domain/vocabulary";

/** Hands a profile's screen this state where the player only wants to see their own record. */
export const RECORD_ONLY = "ranked-record";

/** What everybody may read about a player. */
export interface PlayerProfile extends PlayerCard {
  honor?: Honor | null;
  bio?: string | null;
  /** A slug of `provinces`. */
  province?: string | null;
  /** A game id. */
  favoriteGame?: string | null;
  /** Epoch seconds. */
  memberSince?: number | null;
  standing?: PlayerStanding;
  stats?: RankedStats;
  games: readonly GameRecord[];
  /** How the player who asks stands to this one. */
  friendship: RelationshipStatus;
}

/** Rated matches that were played to their end. */
export interface RankedStats {
  games: number;
  wins: number;
  /** Percent. */
  winRate: number;
}

export interface GameRecord extends RankedStats {
  gameId: string;
}

/** Guests read the same, but for how the two stand. */
export function fetchPlayerProfile(publicId: string): Promise<ApiResult<unknown>> {
  const id = pathSegment(publicId);
  if (sessionToken.get() === null) return apiRequest(`/public/players/${id}`, { auth: false });
  return apiRequest(`/users/${id}`);
}

export function readPlayerProfile(data: unknown): PlayerProfile {
  const fields = fieldsOf(data);
  return {
    ...(fields as unknown as PlayerProfile),
    games: Array.isArray(fields.games) ? fields.games : [],
    friendship: (fields.friendship as RelationshipStatus | undefined) ?? "none",
  };
}
