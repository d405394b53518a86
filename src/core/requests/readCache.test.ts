/*
 * Tests the read cache with a fake session, a settable time and requests that stay pending until
 * the test answers them. That makes it possible to let a store, a write, a session change or a
 * second read overtake a response. The last table checks separately which reads each written path
 * makes stale.
 */
import { expect, test } from "vitest";
import { readsChangedBy } from "./invalidation";
import { createReadCache } from "./readCache";
import type { ApiResult } from "./request";

/** A cache whose requests the test answers by hand, in any order. */
function createScene() {
  const requests: { path: string; answer: (data: unknown, ok?: boolean) => Promise<void> }[] = [];
  const session = { token: "1|a", notify: () => {} };
  const time = { now: 0 };
  const cache = createReadCache({
    request: (path) =>
      new Promise<ApiResult>((resolve) => {
        requests.push({
          path,
          async answer(data, ok = true) {
            resolve({ status: ok ? 200 : 500, ok, data });
            // `setImmediate` fires after the queued promise callbacks, so the cache has handled
            // the response before the test goes on.
            await new Promise(setImmediate);
          },
        });
      }),
    token: {
      get: () => session.token,
      subscribe: (listener) => {
        session.notify = listener;
      },
    },
    now: () => time.now,
  });
  return { cache, requests, session, time };
}

test("callers share one request, and its response while it is fresh", async () => {
  const { cache, requests, time } = createScene();
  const both = [cache.getCached("/friends"), cache.getCached("/friends", { freshMs: 30_000 })];
  await requests[0]!.answer("friends");
  expect((await Promise.all(both)).map((result) => result.data)).toEqual(["friends", "friends"]);

  time.now = 30_000;
  // The copy was stored at time 0, so its age equals `freshMs`, which is still accepted. One
  // millisecond later a new request starts.
  expect((await cache.getCached("/friends", { freshMs: 30_000 })).data).toBe("friends");
  expect(requests).toHaveLength(1);
  time.now = 30_001;
  void cache.getCached("/friends", { freshMs: 30_000 });
  await requests[1]!.answer(null, false);
  // A failed response isn't stored, so the old copy stays, and without a maximum age it is
  // returned however old it is.
  expect(cache.peekCached("/friends")).toBe("friends");
});

test("a retry doesn't wait for a hanging request, but shares one that has just started", async () => {
  const { cache, requests, time } = createScene();
  void cache.getCached("/seasons/current");
  time.now = 5000;
  // The first request is 5000 ms old, beyond the 1000 ms limit for sharing, so the first call
  // starts another. The second call finds that one 0 ms old and shares it.
  const again = [1, 2].map(() => cache.getCached("/seasons/current", { again: true }));
  expect(requests).toHaveLength(2);
  await requests[1]!.answer("standings");
  expect((await Promise.all(again)).map(({ data }) => data)).toEqual(["standings", "standings"]);
});

test("conversations are never cached, but callers share a running request", () => {
  const { cache, requests } = createScene();
  cache.putCached("/chat/global", "a second ago");
  // The stored copy is 0 ms old, yet a chat path skips it and sends a request.
  void cache.getCached("/chat/global", { freshMs: 30_000 });
  void cache.getCached("/chat/global", { freshMs: 30_000 });
  expect(requests).toHaveLength(1);
});

test.each<[string, (scene: ReturnType<typeof createScene>) => void, unknown]>([
  ["a direct store", ({ cache }) => cache.putCached("/matches/live", "newer"), "newer"],
  ["a write", ({ cache }) => cache.invalidateCached("/matches/live"), null],
  [
    "a new session",
    ({ session }) => {
      session.token = "2|b";
      session.notify();
    },
    null,
  ],
])("%s wins over an older response that is still pending", async (_name, happen, kept) => {
  const scene = createScene();
  scene.cache.putCached("/matches/live", "old");
  const read = scene.cache.getCached("/matches/live");
  // The pending read has number 2, after the store of "old". A direct store takes number 3, which
  // 2 can't replace. The other two cases remove the running entry, so the response is no longer
  // current. The caller receives it all the same.
  happen(scene);
  await scene.requests[0]!.answer("overtaken");
  expect((await read).data).toBe("overtaken");
  expect(scene.cache.peekCached("/matches/live")).toBe(kept);
});

test("of two overlapping reads, the one that started last is kept", async () => {
  const { cache, requests } = createScene();
  void cache.getCached("/user");
  // Unlike `getCached`, this doesn't share the running request, but takes its place as the current
  // one for the path.
  void cache.getFresh("/user");
  await requests[1]!.answer("renamed");
  await requests[0]!.answer("before the change");
  expect(cache.peekCached("/user")).toBe("renamed");
});

const READS = [
  "/alliances/mine?full=1",
  "/dm/AB12CD",
  "/economy/missions",
  "/friends",
  "/friends/AB12CD",
  "/matches/live",
  "/matches/mine",
  "/me/profile",
  "/me/saved-games",
  "/seasons/current/alliances",
  "/store",
];

test.each([
  ["/matches/91/moves", ["/economy/missions", "/matches/live", "/matches/mine"]],
  ["/matches/91/spectators/leave", ["/matches/live"]],
  ["/friends/AB12CD/accept", ["/dm/AB12CD", "/friends", "/matches/live"]],
  ["/alliances/4/members/AB12CD", ["/alliances/mine?full=1", "/seasons/current/alliances"]],
  ["/alliance-invitations/7/accept", ["/alliances/mine?full=1", "/seasons/current/alliances"]],
  ["/alliances/4/chat", []],
  ["/me/avatar", ["/me/profile"]],
  ["/me/settings", []],
  ["/store/items/7/buy", ["/economy/missions", "/me/profile", "/store"]],
])("a write to %s invalidates the right reads", (written, stale) => {
  const tests = readsChangedBy(written);
  // The filter keeps the order of `READS`, so the expected lists must follow it too.
  expect(READS.filter((path) => tests.some((affects) => affects(path)))).toEqual(stale);
});
