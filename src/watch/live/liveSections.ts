/*
 * Prepares the live list for display in two sections. Matches of friends are merged in if the
 * filter allows it, unsuitable ones are removed, and each remaining match goes into exactly one
 * section.
 */
import type { FriendMatch, LiveFilter, LiveMatch } from "@/social/watching/liveMatch";
import { canShowGame } from "./canShowGame";
import { showsFriendGames, withFriendGames } from "./liveMatches";

export interface LiveSections {
  friends: readonly LiveMatch[];
  others: readonly LiveMatch[];
}

/** Splits the list into matches of friends and others. */
export function liveSections(
  tables: readonly LiveMatch[],
  friendMatches: readonly FriendMatch[],
  { filter, game }: { filter: LiveFilter; game: string | null },
): LiveSections {
  const merged = showsFriendGames(filter) ? withFriendGames(tables, friendMatches, game) : tables;
  // Under "friends" the whole list belongs to the first section; under "all" the reason decides,
  // which merging sets to "friend".
  const ofFriends = ({ reason }: LiveMatch) =>
    filter === "friends" || (filter === "all" && reason === "friend");
  // Checked after merging, because a friend's match without players may have received those of its
  // listed copy.
  const shown = merged.filter(isPresentable);
  return {
    friends: shown.filter(ofFriends),
    others: shown.filter((table) => !ofFriends(table)),
  };
}

/** Whether there is enough data to show a match. */
export const isPresentable = ({ gameId, players }: LiveMatch) =>
  canShowGame(gameId) && players.length > 0;
