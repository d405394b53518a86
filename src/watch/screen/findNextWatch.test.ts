import { expect, it } from "vitest";
import type { WatchList } from "@/social/watching/watchState";
import { findNextWatch } from "./findNextWatch";
import { createRecentlyWatched } from "./recentlyWatched";

/** Parses a list of `game id`; the current match is `shown`. */
const listed = (matches = "") =>
  matches.split(", ").flatMap((match) => {
    const [gameId, matchId] = match.split(" ");
    return matchId ? [{ gameId, matchId }] : [];
  });

interface Lists {
  friends?: string;
  home?: string;
  pages?: (string | null)[];
}

async function search(list: WatchList | null, { friends, home, pages = [] }: Lists) {
  const seen = createRecentlyWatched({ subscribe() {} });
  seen.remember("seen");
  const asked: string[] = [];
  const found = await findNextWatch(
    { matchId: "shown", list, isKnownGame: (gameId) => gameId !== "newgame" },
    {
      seen,
      fetchWatchable: async () => listed(friends) as never,
      fetchLiveHome: async () => listed(home) as never,
      async fetchLivePage(filter, game, cursor) {
        asked.push(`${filter} ${game} ${cursor}`);
        const page = pages[asked.length - 1];
        if (page === null || page === undefined) return null;
        const hasMore = asked.length < pages.length;
        return { matches: listed(page) as never, cursor: hasMore ? `${asked.length}` : null };
      },
    },
  );
  return [found?.matchId ?? null, ...asked];
}

it.each<[string, WatchList | null, Lists, (string | null)[]]>([
  ["friends first", null, { friends: "hex a", home: "hex b" }, ["a"]],
  ["then those of the first screen", null, { friends: "hex seen", home: "hex b" }, ["b"]],
  [
    "then all",
    null,
    { pages: ["hex shown", "newgame x, hex c"] },
    ["c", "all null null", "all null 1"],
  ],
  [
    "the list's own game",
    { filter: "friends", game: "hex" },
    { friends: "chess a", home: "hex b", pages: ["hex c"] },
    ["c", "friends hex null"],
  ],
  [
    "no friends where the list has none",
    { filter: "popular", game: null },
    { friends: "hex a", home: "hex b", pages: ["hex c"] },
    ["c", "popular null null"],
  ],
  [
    "nothing after three pages",
    { filter: "pros", game: null },
    { pages: ["hex seen", "hex seen", "hex seen", "hex d"] },
    [null, "pros null null", "pros null 1", "pros null 2"],
  ],
  ["nothing when a page fails", null, { pages: [null, "hex c"] }, [null, "all null null"]],
])("finds %s", async (_, list, lists, expected) => {
  expect(await search(list, lists)).toEqual(expected);
});

it("stores the last matches of one visitor", () => {
  let changeSession = () => {};
  const seen = createRecentlyWatched({
    subscribe(forget) {
      changeSession = forget;
    },
  });
  for (let match = 0; match < 32; match++) seen.remember(`${match}`);
  seen.remember("0");
  seen.remember("new");
  expect(["0", "1", "2", "new"].map(seen.has)).toEqual([true, false, true, true]);
  changeSession();
  expect(seen.has("new")).toBe(false);
});
