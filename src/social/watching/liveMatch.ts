import { isNumber, isText } from "@/core/checks";
import { itemsOf, or, recordReader, strictReader } from "@/core/reading";
import { CARD_FIELDS, type PlayerCard } from "@/domain/people";

/** A player of a match that can be watched. */
export interface LivePlayer extends Pick<PlayerCard, "avatar" | "avatarUrl" | "appearance"> {
  /** Null or undefined for bots. */
  publicId?: string | null;
  /** Starts at 0. */
  seat: number;
  name: string;
  team?: number | null;
}

export interface LiveMatch {
  matchId: string;
  gameId: string;
  /** Epoch seconds. */
  startedAt: number | null;
  /** Why the match is in the list. */
  reason: "friend" | (string & {});
  /** Public ids of the viewer's friends in the match. */
  friendIds?: readonly string[];
  spectators: number;
  players: readonly LivePlayer[];
}

/** An entry in the list of friends' matches, which has fewer fields. */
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
