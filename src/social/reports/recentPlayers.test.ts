/*
 * Checks how recentPlayers orders, filters and deduplicates people, and how matchesPlayer searches
 * them. The two helpers build people and matches with just the fields that matter here.
 */
import { expect, it } from "vitest";
import type { MatchPerson, MyMatches } from "@/account/myMatches";
import { matchesPlayer, recentPlayers } from "./recentPlayers";

/**
 * A null id stands for somebody without a profile, who must not be listed.
 */
const person = (publicId: string | null, isBot = false): MatchPerson => ({
  publicId,
  name: `${publicId}`,
  username: `${publicId}_1`,
  isBot,
});
/**
 * The cast of an empty object makes the result fit both active and finished matches. One time
 * serves as start and finish.
 */
const match = (at: string | null, partners: MatchPerson[], opponents: MatchPerson[]) => ({
  ...({} as MyMatches["active"][number] & MyMatches["finished"][number]),
  startedAt: at,
  finishedAt: at,
  partners,
  opponents,
});

// Lina comes from 3 March and Omid from the active match of 2 March. Mina's match has no finish,
// so its start at 12:00 on 1 March counts, ahead of Sara's at 10:00. Kian's match has no time and
// comes last.
it("lists each player with a profile once, the latest first", () => {
  const [lina, omid] = [person("lina11"), person("omid11")];
  const [sara, mina] = [person("sara11"), person("mina11")];
  const players = recentPlayers({
    active: [match("2026-03-02T10:00:00Z", [], [omid, person("bot111", true)])],
    finished: [
      match("2026-03-03T10:00:00Z", [], [lina, person(null)]),
      match("2026-03-01T10:00:00Z", [lina], [omid, sara]),
      { ...match("2026-03-01T12:00:00Z", [], [mina]), finishedAt: null },
      match(null, [], [person("kian11")]),
    ],
    nextCursor: null,
  });
  expect(players.map(({ publicId }) => publicId)).toEqual([
    "lina11",
    "omid11",
    "mina11",
    "sara11",
    "kian11",
  ]);
  // The search drops the @ and ignores case, so it finds the username "sara11_1".
  expect(players.filter((player) => matchesPlayer(player, "@SARA11_"))).toEqual([sara]);
});
