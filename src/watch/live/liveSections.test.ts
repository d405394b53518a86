/*
 * Checks how filter and game divide the matches between the two sections, and that matches which
 * can't be shown appear in neither.
 */
import { expect, it } from "vitest";
import type { LiveFilter, LiveMatch } from "@/social/watching/liveMatch";
import { liveSections } from "./liveSections";

const players = [{ publicId: "a", seat: 0, name: "a" }];
const table = (matchId: string, gameId = "chess", reason = "public"): LiveMatch => ({
  matchId,
  gameId,
  reason,
  players,
  startedAt: 0,
  spectators: 0,
});
/**
 * Missing from the server's list, so it can only appear through merging.
 */
const ofFriend = { matchId: "f", gameId: "hex", startedAt: 0, friendIds: ["a"], players };

// "f" is a hex match, so choosing chess removes it. Under "friends" even "open" counts as a
// friend's match, whatever its reason. Under "popular" nothing is merged, and "listed" stays among
// the others despite its reason.
it.each([
  ["all", null, "f,listed", "open"],
  ["all", "chess", "listed", "open"],
  ["friends", null, "f,listed,open", ""],
  ["popular", null, "", "listed,open"],
] as const)(
  "under %s, of the game %s, friends have %s and others %s",
  (filter, game, ...sections) => {
    // The last two must vanish: one has a game the catalog doesn't know, the other has no players.
    const listed = [
      table("listed", "chess", "friend"),
      table("open"),
      table("unheard-of", "game-of-tomorrow"),
      { ...table("deserted"), players: [] },
    ];
    const { friends, others } = liveSections(listed, [ofFriend], {
      filter: filter as LiveFilter,
      game,
    });
    const ids = (list: readonly LiveMatch[]) => list.map(({ matchId }) => matchId).join();
    expect([ids(friends), ids(others)]).toEqual(sections);
  },
);
