import { isNumber, isText } from "@/core/checks";
import { itemsOf, or, recordReader, strictReader } from "@/core/reading";
import { CARD_FIELDS, type PlayerCard } from "@/domain/people";

/** Who plays in a match that others may watch. */
export interface LivePlayer extends Pick<PlayerCard, "avatar" | "avatarUrl" | "appearance"> {
  /** Null or absent for a seat that no account plays. */
  publicId?: string | null;
  /** 0-based. */
  seat: number;
  name: string;
  team?: number | null;
}

/** A match that can be watched right now. */
export interface LiveMatch {
  matchId: string;
  gameId: string;
  /** Epoch seconds. */
  startedAt: number | null;
  /** Why it is listed. */
  reason: "friend" | (string & {});
  /** Public ids of the friends among its players. */
  friendIds?: readonly string[];
  spectators: number;
  players: readonly LivePlayer[];
}

/** A match of friends, as the list of these matches has it. */
export type FriendMatch = Pick<LiveMatch, "matchId" | "gameId" | "startedAt" | "players"> & {
  friendIds: readonly string[];
};

export const LIVE_FILTERS = ["all", "friends", "popular", "pros"] as const;
export type LiveFilter = (typeof LIVE_FILTERS)[number];

const readFriendIds = itemsOf(or(isText, null));

const MATCH_FIELDS = {
  gameId: or(isText, ""),
  startedAt: or(isNumber, null),
  players: itemsOf(
    recordReader<LivePlayer>({
      ...CARD_FIELDS,
      publicId: or(isText, null),
      seat: or(isNumber, 0),
      team: or(isNumber, null),
    }),
  ),
};

export const readLiveMatches = itemsOf(
  strictReader(
    { matchId: isText },
    {
      ...MATCH_FIELDS,
      reason: or(isText, ""),
      friendIds: readFriendIds,
      spectators: or(isNumber, 0),
    },
  ),
);

export const readFriendMatches = itemsOf(
  strictReader({ matchId: isText }, { ...MATCH_FIELDS, friendIds: readFriendIds }),
);
