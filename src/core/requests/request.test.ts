/*
 * Runs `sendRequest` against a world made of plain functions, so the tests need neither a network
 * nor real time. `createWorld` wires an `Answer` in place of `fetch`, and records the requests,
 * the raised events and the session token for later checks. Time passes only through
 * `clock.advance`, which decides when a timeout fires. The hold on updates and
 * `globalThis.qebShell` live outside that world and are shared by the tests, so each must be back
 * in its initial state when a test ends.
 */
import { afterEach, expect, test } from "vitest";
import { createManualClock } from "../manualClock";
import { updateHeld } from "../update/updateHolds";
import { type ApiRequestOptions, type RequestWorld, sendRequest } from "./request";
import { scrambleBody, unscrambleAnswer } from "./scramble";

type Answer = (url: string, init: RequestInit) => Promise<Response>;

/** A server with the given response. Records all raised events. */
function createWorld(answer: Answer, token: string | null = "7|secret") {
  const raised: string[] = [];
  const clock = createManualClock();
  // Mutable, so that a test can replace the token while a request is running. `sendRequest`
  // compares the token it started with to the one held when the response arrives.
  const session = { token };
  const sent: RequestInit[] = [];
  const world: RequestWorld = {
    fetch: (url, init) => {
      // Recorded before the answer, so requests that never finish count too, and one stopped
      // before `fetch` leaves no entry.
      sent.push(init!);
      return answer(String(url), init!);
    },
    clock,
    token: {
      get: () => session.token,
      clear: () => {
        session.token = null;
      },
    },
    raise: (name, detail) => void raised.push(detail ? `${name} ${detail}` : name),
  };
  const send = (path: string, options: ApiRequestOptions = {}) => sendRequest(path, options, world);
  return { send, clock, raised, session, sent };
}

/**
 * Settles only when the request's own timeout aborts the signal, rejecting as the real `fetch`
 * would.
 */
const silent: Answer = (_url, { signal }) =>
  new Promise((_resolve, reject) => {
    signal!.addEventListener("abort", () => reject(signal!.reason));
  });

/**
 * Builds a new `Response` per call, because a body can be read only once and some tests send
 * several requests to one world.
 */
const answering =
  (status: number, data: unknown = {}, headers = {}): Answer =>
  async () =>
    new Response(JSON.stringify(data), { status, headers });

const LOST = { status: 0, ok: false, data: null };

test.each<[string, ApiRequestOptions, number, string[]]>([
  ["/friends", {}, 15_000, ["tarnivo.api-transport-failed"]],
  ["/me/avatar", { body: new FormData() }, 60_000, ["tarnivo.api-transport-failed"]],
  ["/party", { body: {}, timeoutMs: 500 }, 500, ["tarnivo.api-transport-failed"]],
  ["/auth/journey", { body: {} }, 2000, []],
])("%s times out, and no longer blocks a waiting update", async (path, options, ms, events) => {
  const { send, clock, raised } = createWorld(silent);
  let result: unknown;
  void send(path, options).then((answer) => {
    result = answer;
  });
  // Stopping one millisecond early pins the exact limit: `/party` must still be pending at 499 ms
  // and lost at 500.
  await clock.advance(ms - 1);
  expect(result).toBeUndefined();
  // Reads and sign-in reports never hold an update, so just these two writes do.
  expect(updateHeld()).toBe(path === "/me/avatar" || path === "/party");
  await clock.advance(1);
  expect(result).toEqual(LOST);
  expect(raised).toEqual(events);
  expect(updateHeld()).toBe(false);
});

test("a connection lost within the body counts as a lost response, not as an empty one", async () => {
  const broken = new ReadableStream({
    // Status 200 arrives first and the body fails afterwards, so `response.text()` rejects when
    // the write has already been announced.
    start(controller) {
      controller.enqueue(new TextEncoder().encode('{"half":'));
      controller.error(new TypeError("network error"));
    },
  });
  const { send, raised } = createWorld(async () => new Response(broken));
  expect(await send("/me/profile", { method: "PATCH", body: {} })).toEqual(LOST);
  // The server has applied the write, so cached reads are stale.
  expect(raised).toContain("tarnivo.api-wrote /me/profile");
});

test("an invalid token ends its own session, but never a newer one", async () => {
  const world = createWorld(answering(401));
  // `sendRequest` reads the token before its first `await`, so this request carries "7|secret"
  // although the token changes before its 401 is handled.
  const old = world.send("/user");
  world.session.token = "8|newer";
  await old;
  expect(world.session.token).toBe("8|newer");
  // Sent without a token, so its 401 says nothing about the session.
  await world.send("/user", { auth: false });
  await world.send("/auth/journey", { body: {} });
  // A 401 while signing out is expected.
  await world.send("/me/presence", { method: "DELETE" });
  await world.send("/auth/logout", { method: "POST" });
  expect(world.session.token).toBe("8|newer");
  // The counterpart to the cases above: an ordinary request with the current token does end the
  // session.
  await world.send("/user");
  expect(world.session.token).toBeNull();
});

test("announces only successful writes, by their path without query", async () => {
  const accepted = createWorld(answering(200));
  await accepted.send("/friends/AB12CD?from=card", { method: "DELETE" });
  await accepted.send("/friends");
  expect(accepted.raised).toEqual([
    "tarnivo.api-reachable",
    "tarnivo.api-wrote /friends/AB12CD",
    "tarnivo.api-reachable",
  ]);
  // A refusal still proves that the server can be reached, but a write that isn't `ok` is not
  // announced.
  const refused = createWorld(answering(426, { message: "appUpdate.errors.required" }));
  await refused.send("/rooms", { body: {} });
  expect(refused.raised).toEqual(["tarnivo.api-reachable", "tarnivo.update-required"]);
});

test("encodes bodies in both directions, and returns responses that can't be decoded unchanged", async () => {
  // Characters beyond Latin-1 matter here: `btoa` rejects them unless the text is turned into
  // UTF-8 bytes first.
  const world = createWorld(answering(200, { p: scrambleBody('{"name":"سارا"}') }));
  const { data } = await world.send("/me/profile", { body: { bio: "شب‌بیدار" } });
  expect(data).toEqual({ name: "سارا" });
  expect(unscrambleAnswer(JSON.parse(String(world.sent[0]!.body)))).toEqual({ bio: "شب‌بیدار" });

  // A `Retry-After` of 0 must leave out `retryAfter` altogether, as `toEqual` would fail on a 0.
  const odd = createWorld(answering(200, { p: "not scrambled" }, { "Retry-After": "0" }));
  expect(await odd.send("/status")).toEqual({
    status: 200,
    ok: true,
    data: { p: "not scrambled" },
  });
});

test("an invalid entry of a list doesn't remove the others", async () => {
  const friends = [null, { name: "Sara" }, 7];
  const state = { cells: [null, { piece: "k" }] };
  // `invites` holds only nulls and becomes empty. `seats` has neither records nor nulls, so it
  // counts as a list of plain values and stays, as does `state`, whose list is nested.
  const { send } = createWorld(answering(200, { friends, invites: [null], seats: [1, 0], state }));
  const { data } = await send("/friends");
  expect(data).toEqual({ friends: [{ name: "Sara" }], invites: [], seats: [1, 0], state });
});

afterEach(() => {
  globalThis.qebShell = undefined;
});

test("on Android, no table opens before the requests can include the native build", async () => {
  // `getIdentity` reads this variable at each call, so the assignment further down affects the
  // next load.
  let identity: Promise<unknown> = new Promise(() => {});
  const distribution = { getIdentity: () => identity, getInstallOrigin: async () => null };
  globalThis.qebShell = { platform: "android", plugins: { QebDistribution: distribution } };
  const { send, clock, sent } = createWorld(answering(200));

  // Withdrawing readiness isn't joining a table, so this is sent without waiting for the identity.
  await send("/party/ready", { method: "PATCH", body: { ready: false } });
  expect(sent).toHaveLength(1);

  const waiting = send("/matchmaking/queue", { body: { gameId: "chess" } });
  // Well below the request's own 15 seconds, so it is the identity load that gives up here, and
  // `fetch` is never called.
  await clock.advance(3000);
  expect(await waiting).toEqual(LOST);
  expect(sent).toHaveLength(1);

  identity = Promise.resolve({ channel: "direct", versionCode: 15 });
  await send("/rooms/4821/join", { body: {} });
  await send("/friends");
  // Skips the first request, which left before the identity was known. `/friends` doesn't wait for
  // the identity, but includes it once it is loaded.
  for (const request of sent.slice(1)) {
    expect(request.headers).toMatchObject({ "X-Tarnivo-Native": "direct/15" });
  }
});
