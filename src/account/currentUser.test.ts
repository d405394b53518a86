/*
 * Runs the user store against a session and requests that the test controls. Each test opens its
 * own store, starts reads and then answers them by index, so answers can arrive in another order
 * than the reads began. Changing the token between these steps shows which answers the store still
 * accepts.
 */
import { expect, test } from "vitest";
import type { ApiResult } from "@/core/requests/request";
import { createListeners } from "@/core/store";
import { createUserStore } from "./currentUser";

/** A store whose requests the test answers in any order. */
function open(signedIn: string | null) {
  let held = signedIn;
  let ended: string | null = null;
  const marked: string[] = [];
  const reads: ((result: ApiResult) => void)[] = [];
  const tokens = createListeners<string | null>();
  // Cached and fresh reads share one queue, so an index counts both kinds in the order they
  // started.
  const read = () => new Promise<ApiResult<never>>((resolve) => reads.push(resolve as never));
  const store = createUserStore({
    getCached: read,
    getFresh: read,
    token: { get: () => held, subscribe: tokens.add, endedSession: () => ended },
    markRegistered: (token) => marked.push(token),
    // Time stands still, so a stored user stays younger than the 30 seconds that `freshMe` allows.
    now: () => 0,
  });
  return {
    ...store,
    reads,
    marked,
    setToken(token: string | null, endedId: string | null = null) {
      held = token;
      ended = endedId;
      tokens.notify(token);
    },
  };
}

const user = (name: string, more = {}): ApiResult => ({
  status: 200,
  ok: true,
  data: { id: 1, publicId: "AB12CD", name, nameChosen: true, ...more },
});

test("a read that started before a change never overwrites newer data", async () => {
  const { ensureMe, reloadMe, peekMe, reads } = open("1|a");
  const early = ensureMe();
  const late = reloadMe({ afterChange: true });
  reads[1]!(user("new name"));
  await late;
  // This answer is dropped, but `ensureMe` takes its result from the store afterwards and so
  // returns the new name too.
  reads[0]!(user("old name"));
  expect((await early).me?.name).toBe("new name");
  expect(peekMe()?.name).toBe("new name");
});

test("a user belongs to one session", async () => {
  const { ensureMe, peekMe, endedSessionPublicId, setToken, reads, marked } = open("1|a");
  const first = ensureMe();
  reads[0]!(user("Sara"));
  await first;
  expect(marked).toEqual(["1|a"]);

  setToken(null, "1");
  expect(peekMe()).toBeNull();
  expect(endedSessionPublicId()).toBe("AB12CD");
  // Without a token no request is sent, so the next read is still `reads[1]`.
  expect(await ensureMe()).toEqual({ me: null, status: 401 });

  setToken("2|b");
  const second = ensureMe();
  setToken("3|c");
  // The read began for `2|b`, but the session is now `3|c`, so its user must not be stored.
  reads[1]!(user("Omid"));
  expect((await second).me).toBeNull();
  expect(peekMe()).toBeNull();
});

test("ignores responses that aren't a user, such as a Wi-Fi login page", async () => {
  const { ensureMe, reads, marked } = open("1|a");
  const read = ensureMe();
  reads[0]!({ status: 200, ok: true, data: null });
  expect(await read).toEqual({ me: null, status: 200 });
  expect(marked).toEqual([]);
});

test("repeats a failed read, even if older data is still shown", async () => {
  const { freshMe, peekMe, reads } = open("1|a");
  const failure = { status: 503, ok: false, data: null, retryAfter: 5 } as ApiResult;
  const first = freshMe();
  reads[0]!(failure);
  expect(await first).toEqual({ ok: false, status: 503, retryAfter: 5 });

  // A Wi-Fi login page answers all requests.
  const second = freshMe();
  reads[1]!({ status: 200, ok: true, data: null });
  // Status 0 replaces the 200, which would look like a success without a user.
  expect(await second).toEqual({ ok: false, status: 0 });

  const third = freshMe();
  reads[2]!(user("Sara"));
  expect(await third).toMatchObject({ ok: true, value: { name: "Sara" } });
  // The user is 0 ms old, so no fourth request starts.
  await freshMe();
  expect(reads).toHaveLength(3);
  expect(peekMe()?.name).toBe("Sara");
});
