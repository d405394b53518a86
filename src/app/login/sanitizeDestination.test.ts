/*
 * Passes each address through `sanitizeDestination` twice, once for the running page and once as
 * an intent to store. The rows cover malformed addresses, unknown screens and queries, and
 * addresses that are accepted but rewritten into their canonical form.
 */
import { describe, expect, it } from "vitest";
import { sanitizeDestination } from "./sanitizeDestination";

/**
 * Has the form of a UUID, which `/watch` accepts; in the query of a quick game, the match is cut
 * off.
 */
const MATCH = "0b0f6c1e-9a54-4c3b-8d21-5e7f90a1b2c3";

/** An address, and the expected results for the running page and, if different, for an intent. */
const ADDRESSES: [address: string, here: string | null, intent?: string | null][] = [
  ["/", "/"],
  ["/games", "/games"],
  ["/games?x=1", null],
  ["/login", null],
  ["games", null],
  ["//tarnivo.example", null],
  ["/\\tarnivo.example", null],
  ["/g/chess#x", null],
  ["/g/che ss", null],
  ["/g/%2e%2e/user", null],
  [`/g/chess?tab=${"x".repeat(250)}`, null],
  ["/settings/help?panel=support", "/settings/help?panel=support"],
  ["/settings/sound", "/settings/sound"],
  ["/settings/Help", null],
  ["/leaderboards?board=alliances", "/leaderboards?board=alliances"],
  ["/leaderboards?game=damavand", "/leaderboards?game=damavand"],
  ["/leaderboards?game=alliances", null],
  ["/leaderboards?game=unknown", null],
  ["/seasons/hall?season=1404%2F2", "/seasons/hall?season=1404%2F2", null],
  [`/seasons/hall?season=${"x".repeat(17)}`, null],
  ["/g/chess?tab=play", "/g/chess"],
  ["/g/chess?tab=ranking&mission=1", "/g/chess?mission=1&tab=ranking"],
  ["/g/chess?tab=play&tab=howto", null],
  ["/g/chess?tab=play?x", null],
  ["/g/chess?tab=shop", null],
  ["/g/unknown", null],
  ["/g/chess/quick?resume=1", "/g/chess/quick?resume=1"],
  ["/g/chess/quick?resume=0", "/g/chess/quick?resume=0"],
  [`/g/chess/quick?resume=1&match=${MATCH}`, "/g/chess/quick?resume=1"],
  ["/g/chess/bot?resume=1", null],
  ["/g/chess/bot/1/hard", "/g/chess/bot/1/hard"],
  ["/g/chess/bot/7", null],
  ["/g/ludo/room/new/4", "/g/ludo/room/new/4"],
  ["/g/ludo/room/abc123", "/g/ludo/room/ABC123", null],
  ["/join/abcdef", "/join/ABCDEF", null],
  ["/party/join/abcde", null],
  ["/players/ab12cd?action=report", "/players/ab12cd?action=report", null],
  ["/players/ab12cd?action=block", null],
  ["/dm/ab12cd", "/dm/ab12cd", null],
  [`/watch/${MATCH}`, `/watch/${MATCH}`, null],
  ["/watch/latest", null],
];

// Some rows sit just beyond a limit: the long tab address has 13 + 250 = 263 characters where 256
// are allowed, and the long season has 17 where 16 are. The season `1404%2F2` is refused for an
// intent because of its percent sign.
describe("an address from outside", () => {
  // The default replaces only a missing third column; an explicit null stays null.
  it.each(ADDRESSES)("%s", (address, here, intent = here) => {
    expect(sanitizeDestination(address)).toBe(here);
    expect(sanitizeDestination(address, true)).toBe(intent);
  });
});
