/*
 * Tests the queue search against a scripted server and a clock that moves only when told to. A
 * helper builds the search and writes both its requests and its callbacks to one log, so a test
 * can check what happened and in which order. Most of the cases concern answers that come late,
 * get lost or contradict what the player did meanwhile. Each test opens its own search, so no
 * state carries over.
 */
import { expect, it } from "vitest";
import { createManualClock } from "@/core/manualClock";
import { addTexts } from "@/i18n/translation";
import { createQueueSearch } from "./queueSearch";

// `errorKeyOf` passes on a key only if a text exists for it. This registers the one that the
// cooldown test expects to get back.
addTexts("fa", { matches: { errors: { queue_cooldown: "کمی بعد" } } });

/**
 * Status 0 stands for a request whose response never came.
 */
type Answer = { status: number; data?: unknown; unsent?: boolean };

/** `answers`: the responses for each method and path, in order. The last one is repeated. */
function openSearch(answers: Record<string, (Answer | Promise<Answer>)[]>) {
  // Times in the expected results count from this start.
  const clock = createManualClock(1_000_000);
  const log: string[] = [];
  // Holds the callback for each watched game, so that a test can play the live channel and push
  // news itself.
  const pushNews: Record<string, (news: object) => void> = {};
  // Read through functions on each call, so a test can hide the page or change the account in the
  // middle of a search.
  const page = { hidden: false, token: "1|one" };
  const search = createQueueSearch(
    {
      gameId: "hex",
      matchStarted: () => false,
      isLive: () => false,
      watchQueue(gameId, callback) {
        pushNews[gameId] = callback;
        return () => {};
      },
      // Stands the search down on a match, as the owner of a search would. Using `search` here is
      // fine because the callback runs only after the assignment.
      onMatched(id) {
        log.push(`match ${id}`);
        search.standDown();
      },
      onMatchedElsewhere: (id) => log.push(`elsewhere ${id}`),
      onTableAfterExit: (id) => log.push(`after exit ${id}`),
      onRefused: ({ errorKey, cooldownUntil }) => log.push(`${errorKey} ${cooldownUntil}`),
      onQueueChanged: () => {},
    },
    {
      clock,
      token: () => page.token,
      isHidden: () => page.hidden,
      request: (async (
        path: string,
        { method = "", body }: { method?: string; body?: object } = {},
      ) => {
        // Without an explicit method, a body makes it a POST and no body a GET. The key must match
        // the one in `answers` exactly, including the query.
        const key = `${method || (body ? "POST" : "GET")} ${path}`;
        // Logged before the answer is awaited, so a request that is still open already appears. A
        // missing body is written as {}.
        log.push(`${key} ${JSON.stringify(body ?? {})}`);
        // A path that the test does not script succeeds with empty data.
        const queue = answers[key] ?? [{ status: 200, data: {} }];
        // Two scripted answers a and b are given out as a, b, b and so on. An entry can also be a
        // promise, which keeps the request open until the test resolves it.
        const answer = await (queue.length > 1 ? queue.shift()! : queue[0]!);
        return { data: null, ok: answer.status === 200, ...answer };
      }) as never,
    },
  );
  return { search, clock, log, pushNews, page };
}

/**
 * Compared with whole log lines, so the order of the keys in the body matters.
 */
const JOIN = 'POST /matchmaking/queue {"gameId":"hex"}';
const QUEUED = { status: 200, data: { status: "queued", searchId: "s1", waiting: 1, required: 2 } };

it("reloads the search soon after an event, but only once for several", async () => {
  const standing = { searching: true, searchId: "s1", waiting: 1 };
  const { search, clock, log, pushNews } = openSearch({
    "POST /matchmaking/queue": [QUEUED],
    "POST /matchmaking/status": [{ status: 200, data: standing }],
  });
  await search.join();
  const reads = () => log.filter((line) => line.includes("/status")).length;
  pushNews.hex!({ waiting: 5, required: 2 });
  // The pushed numbers show at once, before any status request.
  expect(search.view.get().queue).toMatchObject({ waiting: 5, required: 2 });
  pushNews.hex!({ waiting: 4 });
  // Two events have arrived, yet one read follows. The third event comes at 250 ms, and its read
  // waits until 2250: none at 2249, one a millisecond later.
  await clock.advance(250);
  expect(reads()).toBe(1);
  pushNews.hex!({ waiting: 6 });
  await clock.advance(1999);
  expect(reads()).toBe(1);
  await clock.advance(1);
  expect(reads()).toBe(2);
});

it("finds a table that was announced before the live channel was open", async () => {
  const { search, log } = openSearch({
    "POST /matchmaking/queue": [QUEUED],
    "GET /matches/active?gameId=hex": [{ status: 200, data: { matchId: "7", gameId: "hex" } }],
  });
  // Before joining there is no search to find a table for, so this check must not open the match.
  // The same call after the join does.
  search.checkForTable();
  await search.join();
  expect(log).not.toContain("match 7");
  search.checkForTable();
  // `checkForTable` is not awaited, so the log has to be polled for the result.
  await expect.poll(() => log).toContain("match 7");
});

it("searches again if the server has lost the search twice", async () => {
  const { search, clock, log } = openSearch({
    "POST /matchmaking/queue": [QUEUED],
    "POST /matchmaking/status": [{ status: 200, data: { searching: false } }],
  });
  await search.join();
  // After 10 seconds the search has not been sent again, although the server denies knowing it.
  // Only after 20 does a second join follow.
  await clock.advance(10_000);
  expect(log.filter((line) => line === JOIN)).toHaveLength(1);
  await clock.advance(10_000);
  expect(log.filter((line) => line === JOIN)).toHaveLength(2);
});

it("searches again only while visible, because the player may have searched in another tab", async () => {
  const { search, clock, log, page } = openSearch({
    "POST /matchmaking/queue": [QUEUED],
    "POST /matchmaking/status": [{ status: 200, data: { searching: false } }],
  });
  await search.join();
  page.hidden = true;
  // A minute is far more than the 20 seconds that suffice on a visible page, and still nothing is
  // sent. Once visible, the search is repeated within 10 seconds.
  await clock.advance(60_000);
  expect(log.filter((line) => line === JOIN)).toHaveLength(1);
  page.hidden = false;
  await clock.advance(10_000);
  expect(log.filter((line) => line === JOIN)).toHaveLength(2);
});

it("doesn't end the search of another member who has signed in", async () => {
  const { search, log, page } = openSearch({ "POST /matchmaking/queue": [QUEUED] });
  await search.join();
  // The token now belongs to someone else, so a request to leave would act on their account. The
  // log must hold nothing but the first join.
  page.token = "2|two";
  search.abandon(false);
  expect(log).toEqual([JOIN]);
});

// No answer names a game in the second case, hence the `null` in its expected line.
it.each<[string, unknown, string]>([
  ["withdraws a place", QUEUED.data, 'DELETE /matchmaking/queue {"gameId":"hex","searchId":"s1"}'],
  ["takes the player to a table", { status: "matched", matchId: "7" }, "after exit null"],
])("%s that arrives after the player cancelled", async (_, data, last) => {
  // The promise replaces this placeholder as soon as it is created. Calling `come` later delivers
  // the answer to the join, after the cancellation.
  let come = (_answer: Answer) => {};
  const late = new Promise<Answer>((resolve) => {
    come = resolve;
  });
  const { search, log } = openSearch({ "POST /matchmaking/queue": [late] });
  const joining = search.join();
  await search.cancel();
  come({ status: 200, data });
  await joining;
  expect(log.at(-1)).toBe(last);
});

/**
 * Unlike the withdrawal above, this has no search id. If the response to the join was lost, none
 * was ever received.
 */
const LEAVE = 'DELETE /matchmaking/queue {"gameId":"hex"}';

// The second column answers the request to leave that follows the lost join. Only a confirmed exit
// or a table settles it. After status 0, `abandon` has to send the request once more.
it.each<[string, Answer, string[]]>([
  ["leaves the queue", { status: 200, data: { status: "left" } }, ["demo.error null"]],
  ["leaves the queue when the player goes back", { status: 0 }, ["demo.error null", LEAVE]],
  ["tries to leave again", { status: 0, unsent: true }, ["demo.error null", LEAVE]],
  ["opens the table", { status: 200, data: { status: "matched", matchId: "7" } }, ["match 7"]],
])("%s if the response to a search was lost", async (_, answer, outcome) => {
  const { search, log } = openSearch({
    "POST /matchmaking/queue": [{ status: 0 }],
    "DELETE /matchmaking/queue": [answer],
  });
  await search.join();
  search.abandon(false);
  // Compares the whole log, so an unneeded second request to leave would fail the test too.
  expect(log).toEqual([JOIN, LEAVE, ...outcome]);
});

it("leaves the queue if the player cancelled before more games were confirmed", async () => {
  let lose = (_answer: Answer) => {};
  const lost = new Promise<Answer>((resolve) => {
    lose = resolve;
  });
  // The first answer serves the join, the second the widening. The latter stays open through the
  // cancellation and then gets lost, so nobody knows whether the server added the game.
  const { search, log } = openSearch({ "POST /matchmaking/queue": [QUEUED, lost] });
  await search.join();
  const widening = search.widen(["chess"]);
  await search.cancel();
  lose({ status: 0 });
  await widening;
  expect(log.at(-1)).toBe(LEAVE);
});

it("shows the end of a cooldown, at least one second ahead", async () => {
  const data = { message: "matches.errors.queue_cooldown", retryAfter: 0 };
  const { search, log } = openSearch({ "POST /matchmaking/queue": [{ status: 409, data }] });
  await search.join();
  // The clock stands at 1,000,000 and `retryAfter` is 0, which is raised to one second: 1,001,000.
  expect(log.at(-1)).toBe("matches.errors.queue_cooldown 1001000");
  expect(search.view.get().searching).toBe(false);
});

// Neither a lost response nor `idle` counts as a confirmation, so the first two attempts fail.
// Only `left` runs the callback, and `botExit` then stays pending.
it("leaves the queue for a bot game only if the server confirms it", async () => {
  const { search, log } = openSearch({
    "POST /matchmaking/queue": [QUEUED],
    "DELETE /matchmaking/queue": [
      { status: 0 },
      { status: 200, data: { status: "idle" } },
      { status: 200, data: { status: "left" } },
    ],
    "GET /matches/active": [{ status: 200, data: { matchId: null } }],
  });
  await search.join();
  for (let attempts = 0; attempts < 3; attempts++) {
    await search.switchToBot(() => log.push("to the bots"));
    log.push(search.view.get().botExit);
  }
  // Requests contain a space and a slash, so this leaves only the callback and the states logged
  // in the loop.
  expect(log.filter((line) => !line.includes(" /"))).toEqual([
    "failed",
    "failed",
    "to the bots",
    "pending",
  ]);
});

// The answer about the match lacks its game, and with two games searched it could be either. The
// lookup is therefore sent without a game id, and its answer names chess.
it.each([
  ["while the player waits", false, "elsewhere chess"],
  ["for a player who has just left", true, "after exit chess"],
])("learns in which of several games a table was found %s", async (_, leaves, outcome) => {
  const { search, clock, log } = openSearch({
    "POST /matchmaking/queue": [
      QUEUED,
      { status: 200, data: { ...QUEUED.data, also: [{ gameId: "chess" }] } },
    ],
    "POST /matchmaking/status": [{ status: 0 }],
    "DELETE /matchmaking/queue": [{ status: 200, data: { status: "matched", matchId: "7" } }],
    "GET /matches/active": [{ status: 200, data: { matchId: "7", gameId: "chess" } }],
  });
  await search.join();
  await search.widen(["chess"]);
  // Leaving learns of the match from the answer to the exit. Waiting learns of it after the status
  // request has failed.
  if (leaves) await search.cancel();
  else await clock.advance(10_000);
  expect(log.at(-1)).toBe(outcome);
});
