/*
 * Covers the requests for live matches and the pure functions that merge, order and describe them.
 * The request tests replace the global `fetch`, which is restored after each test; the others work
 * on small matches built by the helpers below.
 */
import { afterEach, expect, it, vi } from "vitest";
import type { LiveMatch, LivePlayer } from "@/social/watching/liveMatch";
import {
  fetchLivePage,
  keepLiveOrder,
  liveMatchup,
  minutesSince,
  requestLivePage,
  withFriendGames,
} from "./liveMatches";

/**
 * Uses each id as the name too and numbers the seats in the order given, with alternating teams.
 */
const seats = (...ids: string[]): LivePlayer[] =>
  ids.map((publicId, seat) => ({ publicId, seat, name: publicId, team: seat % 2 }));

/**
 * `more` is spread last, so it can override any default.
 */
const table = (matchId: string, gameId = "chess", more: Partial<LiveMatch> = {}): LiveMatch => ({
  matchId,
  gameId,
  startedAt: 5,
  reason: "popular",
  spectators: 3,
  players: seats("a", "b"),
  ...more,
});

const ids = (list: readonly LiveMatch[]) => list.map(({ matchId }) => matchId).join();

/**
 * Answers each `fetch` with the same status and body, and returns the mock so that a test can read
 * the requested address.
 */
function answer(status: number, body: unknown) {
  const asked = vi.fn(async () => new Response(JSON.stringify(body), { status }));
  vi.stubGlobal("fetch", asked);
  return asked as unknown as { mock: { calls: [string][] } };
}
afterEach(() => vi.unstubAllGlobals());

// Status 422 means an expired cursor only if a cursor was sent. Without one there is no earlier
// page to go back to, so it is an ordinary failure.
it.each([
  [422, "c1", "stale"],
  [422, null, "failed"],
  [500, "c1", "failed"],
] as const)("a refusal %i of the page at %s is %s", async (status, cursor, kind) => {
  answer(status, {});
  expect(await requestLivePage("all", null, cursor)).toEqual({ kind });
});

// Both fields have the wrong type here, and each falls back by itself: `matches` to an empty list,
// `cursor` to null. The `&` inside the cursor must arrive as `%26`, or it would start another
// parameter.
it("requests a page with one encoded query, and treats an invalid response as an empty last page", async () => {
  const asked = answer(200, { matches: {}, cursor: 7 });
  const page = await fetchLivePage("pros", "chess", "a&b");
  expect(page).toEqual({ matches: [], cursor: null });
  expect(asked.mock.calls[0]![0]).toMatch(/live\?view=all&filter=pros&game=chess&cursor=a%26b$/);
});

// "three" is dropped because it isn't chess. "two" has no players in the friend's entry, so
// players and spectators come from the listed copy. The friends move to the front in seat order,
// not in the order of `friendIds`, and all seats are numbered anew.
it("lists matches of friends first, each once", () => {
  const players = seats("x", "ali", "y", "sara");
  const listed = [table("one", "ludo"), table("two", "chess", { players, spectators: 9 })];
  const ofFriends = [
    { matchId: "two", gameId: "chess", startedAt: 5, friendIds: ["sara", "ali"], players: [] },
    { matchId: "three", gameId: "hokm", startedAt: 5, friendIds: [], players: [] },
  ];
  const merged = withFriendGames(listed, ofFriends, "chess");
  expect(ids(merged)).toBe("two,one");
  expect(merged[0]).toMatchObject({ reason: "friend", spectators: 9 });
  expect(merged[0]!.players.map(({ name, seat, team }) => [name, seat, team])).toEqual([
    ["ali", 0, null],
    ["sara", 1, null],
    ["x", 2, null],
    ["y", 3, null],
  ]);
});

// A and C keep their places 0 and 2, and D, being unknown, sorts behind them at 3. B is gone from
// the new list, and the second C is dropped.
it("keeps known matches in place when the list is reloaded", () => {
  const next = ["D", "C", "A", "C"].map((id) => table(id));
  expect(ids(keepLiveOrder([table("A"), table("B"), table("C")], next))).toBe("A,C,D");
});

// The seat decides who is first, not the position in the array.
it("names two sides, or one player and the number of others", () => {
  const [a, b, c] = seats("a", "b", "c") as [LivePlayer, LivePlayer, LivePlayer];
  expect(liveMatchup([])).toBeNull();
  expect(liveMatchup([a])).toEqual({ first: a, others: 0 });
  expect(liveMatchup([b, a])).toEqual({ first: a, second: b, others: 0 });
  expect(liveMatchup([c, b, a])).toEqual({ first: a, others: 2 });
});

// 59 minutes and 59 seconds count as 59. A time before the start gives 0 instead of a negative
// number; only an unknown start gives null.
it("counts whole minutes, and returns nothing before the start", () => {
  expect(minutesSince(1000, (1000 + 59 * 60 + 59) * 1000)).toBe(59);
  expect(minutesSince(1000, 0)).toBe(0);
  expect(minutesSince(null, 0)).toBeNull();
});
