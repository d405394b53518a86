/*
 * Checks where a mission sends the player, given the list of games and the player's matches. Each
 * row of the table holds the game that is asked for, the matches, and the expected path and
 * `advances`. Two undefined values stand for a null destination.
 */
import { expect, it } from "vitest";
import type { MyMatches } from "@/account/myMatches";
import type { GameProfile } from "@/catalog/online/gameProfile";
import { missionDestination } from "./missionDestination";

const game = (id: string, ranked: boolean, available = true) =>
  ({
    id,
    modes: ["quick"],
    availability: { available, matchmaking: true, ranked },
  }) as unknown as GameProfile;
/**
 * `hex` is unranked and `pool` is unavailable, so only `chess` and `ludo` count for missions, in
 * this order.
 */
const games = [
  game("hex", false),
  game("chess", true),
  game("ludo", true),
  game("pool", true, false),
];
/**
 * For an open table, `rated` matters and the game's `ranked` flag doesn't, so even one of `hex`
 * can advance a mission.
 */
const playing = (gameId: string, rated = true) =>
  ({ active: [{ gameId, rated, myTurn: true }], finished: [] }) as unknown as MyMatches;
/**
 * The first id stands for the latest match. With `hex`, `ludo`, `chess`, the unranked `hex` is
 * skipped and `ludo` is chosen, although `chess` comes first in `games`.
 */
const played = (...ids: string[]) =>
  ({ active: [], finished: ids.map((gameId) => ({ gameId })) }) as unknown as MyMatches;

it.each([
  ["the open table", null, playing("hex"), "/g/hex/quick?resume=1", true],
  [
    "the open table, though another game is asked for",
    "ludo",
    playing("hex"),
    "/g/hex/quick?resume=1",
    false,
  ],
  [
    "an open table that counts for nothing",
    null,
    playing("hex", false),
    "/g/hex/quick?resume=1",
    false,
  ],
  ["nowhere from a table that is closed", null, playing("pool"), undefined, undefined],
  ["the latest game that counts", null, played("hex", "ludo", "chess"), "/g/ludo?mission=1", true],
  ["the first game that counts", null, null, "/g/chess?mission=1", true],
  ["the game that is asked for", "ludo", null, "/g/ludo?mission=1", true],
  ["nowhere while that one doesn't count", "hex", played("ludo"), undefined, undefined],
])("a mission opens %s", (_, gameId, matches, path, advances) => {
  const destination = missionDestination({ destination: { gameId } }, games, matches);
  expect([destination?.path, destination?.advances]).toEqual([path, advances]);
});
