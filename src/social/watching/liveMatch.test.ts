/*
 * Checks that the readers keep players who have no public id and that a match without `friendIds`
 * gets an empty list.
 */
import { expect, it } from "vitest";
import { readFriendMatches, readLiveMatches } from "./liveMatch";

it("lists matches with all players, including those without an account", () => {
  const players = [
    { seat: 0, publicId: "abc123", name: "او", camp: 3, isBot: false, team: null },
    { seat: 1, publicId: null, name: "ربات", isBot: true, team: 1 },
  ];
  const match = { matchId: "m", gameId: "hex", startedAt: null, players };
  const live = { ...match, reason: "finals", spectators: 2 };
  // `toMatchObject` compares array lengths too, so the null entry has to be dropped.
  expect(readLiveMatches([live, null])).toMatchObject([{ ...live, friendIds: [] }]);
  expect(readFriendMatches([{ ...match, friendIds: ["abc123"] }])).toMatchObject([
    { ...match, friendIds: ["abc123"] },
  ]);
});
