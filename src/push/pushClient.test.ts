/*
 * Runs the push client against an in-memory browser, service worker and server. The fakes share
 * module variables that `beforeEach` resets, so a test sets the scene by assigning to them and
 * later reads back what the client has changed. Pages opened with `openPage` have their own client
 * but share storage, token, device and server, which is how later visits and other tabs are
 * played. The client starts many steps without returning their promise, so the tests often wait
 * with `vi.waitFor` until the expected state arrives.
 */
import { beforeEach, expect, it, vi } from "vitest";
import type { TextStore } from "@/core/storage";
import { createStore, type Store } from "@/core/store";
import { createPushClient, type PushClient } from "./pushClient";
import type { Permission, PushDevice } from "./pushDevice";
import { openPushMemory, PUSH_KEYS } from "./pushMemory";
import type { PushPayload } from "./pushMessage";
import type { PushAnswer, PushServer } from "./pushServer";
import type { PushTapTarget } from "./pushTapTarget";

const PARTY: PushTapTarget = { kind: "party", available: true };

let stored: Map<string, string>;
let token: Store<string | null>;
let now: number;
let online: boolean;
/** The state of the browser, its service worker and the server. */
let permission: Permission;
let subscribed: boolean;
let worker: { revision: string; generation: string | null };
let tap: PushPayload | null;
let registration: { generation: string | null; registered: boolean };
/**
 * How many of the next writes the server refuses with 409, as if another request had been faster.
 */
let conflicts: number;
let serverCalls: string[];
let subscribing: Promise<void>;
/**
 * `hear` and `moved` belong to the page that listened last, so with several pages open just that
 * one gets the event.
 */
let hear: (kind: "arrived" | "tapped", payload: PushPayload) => void;
let moved: () => void;
/** Null when the service worker is ready. Otherwise, call it to make the worker ready. */
let workerComes: (() => void) | null;
let address: string;
let reachable: boolean;
const ids = { last: 0 };
const newId = () => {
  ids.last += 1;
  return `00000000-0000-4000-8000-${String(ids.last).padStart(12, "0")}`;
};

const device: PushDevice = {
  isWeb: true,
  async prepare(ready) {
    if (!workerComes) return null;
    workerComes = ready;
    return "unavailable";
  },
  permission: async () => permission,
  async askPermission() {
    if (permission === "undecided") permission = "granted";
    return permission;
  },
  // A claim makes earlier revisions stale and stops the previous generation's messages until
  // `commit` names the new one.
  async claim() {
    worker = { revision: newId(), generation: null };
    return worker.revision;
  },
  async subscribe() {
    await subscribing;
    subscribed = true;
    return { body: {}, text: address };
  },
  existing: async () => (subscribed ? { body: {}, text: address } : null),
  async commit(revision, { generation }) {
    if (worker.revision !== revision) throw new Error("late");
    worker.generation = generation;
  },
  async clear(generation, revision) {
    if (!reachable) throw new Error("no network");
    // Either match is enough. The revision finds an attempt that was claimed but never committed,
    // and the generation finds a registration whose revision a later page no longer knows. If
    // neither fits, nothing changes, so a late clear leaves a newer registration alone.
    const isMeant =
      worker.revision === revision || (generation && worker.generation === generation);
    if (isMeant) worker = { revision: newId(), generation: null };
  },
  async unsubscribe() {
    subscribed = false;
  },
  shown: async () => worker.generation,
  listen(listener, onMoved) {
    hear = listener;
    moved = onMoved;
    return () => {};
  },
  async takeTap() {
    const taken = tap;
    tap = null;
    return taken;
  },
};

/**
 * Succeeds only if `expected` names the generation stored now, and then replaces it. Removing
 * stores a new generation too, with `registered` false: after A is removed by writing B, a request
 * that still expects A gets 409.
 */
function write(generation: string, expected: string | null, registered: boolean): PushAnswer {
  if (conflicts > 0 || registration.generation !== expected) {
    conflicts -= 1;
    return { status: 409, state: null };
  }
  registration = { generation, registered };
  return answer();
}

const answer = (): PushAnswer => ({
  status: 200,
  state: { available: true, applicationServerKey: "key", ...registration },
});

const server: PushServer = {
  async read() {
    serverCalls.push("read");
    return answer();
  },
  async register(_address, generation, expected) {
    serverCalls.push("register");
    return write(generation, expected, true);
  },
  // Accepts just the current bearer, so the registration must be removed before the token changes.
  // Afterwards the answer is 401 and nothing changes.
  async remove(generation, expected, bearer) {
    serverCalls.push("remove");
    return bearer === token.get()
      ? write(generation, expected, false)
      : { status: 401, state: null };
  },
  open: async () => PARTY,
};

/** Another page of the same browser shares its storage. */
function openPage(own: Partial<PushDevice> = {}): PushClient {
  const store: TextStore = {
    get: (key) => stored.get(key) ?? null,
    set: (key, text) => Boolean(stored.set(key, text)),
    remove: (key) => stored.delete(key) || true,
  };
  return createPushClient({
    device: { ...device, ...own },
    server,
    memory: openPushMemory(store),
    token,
    isOnline: () => online,
    now: () => now,
    newId,
    // Depends on the text's length alone, so addresses that must differ need different lengths, as
    // "here" with 4 and "elsewhere" with 9 letters.
    digest: async (text) => text.length.toString(16).padStart(64, "0"),
    async runInOneTab(run) {
      await run();
      return true;
    },
    inboxChanged() {},
  });
}

const status = (page: PushClient) => page.state.get().status;
const becomes = (page: PushClient, wanted: string) =>
  vi.waitFor(() => expect(status(page)).toBe(wanted));

async function enabledPage(): Promise<PushClient> {
  const page = openPage();
  page.setContext(true, true);
  await becomes(page, "disabled");
  await page.enable();
  expect(page.state.get()).toMatchObject({ status: "enabled", error: null });
  return page;
}

beforeEach(() => {
  stored = new Map();
  token = createStore<string | null>("7|secret");
  now = 0;
  online = true;
  permission = "undecided";
  subscribed = false;
  address = "here";
  reachable = true;
  worker = { revision: "initial", generation: null };
  tap = null;
  registration = { generation: null, registered: false };
  conflicts = 0;
  serverCalls = [];
  subscribing = Promise.resolve();
  workerComes = null;
});

it("never asks for permission without a click, and stays on at later visits", async () => {
  await enabledPage();
  expect(worker.generation).toBe(registration.generation);
  const later = openPage();
  later.setContext(true, true);
  await becomes(later, "enabled");
  expect(serverCalls.filter((call) => call === "register")).toHaveLength(1);
});

it("can be turned on, and is offered, as soon as the service worker of a slow first visit is ready", async () => {
  workerComes = () => {};
  const page = openPage();
  page.setContext(true, true);
  await becomes(page, "unavailable");
  page.offer("7|secret");
  expect(page.state.get().offer).toBe(false);
  // `prepare` has put the client's callback here. It is taken out before the reset, because null
  // must already mean "ready" when the callback starts the next sync.
  const come = workerComes;
  workerComes = null;
  come();
  await becomes(page, "disabled");
  expect(page.state.get().offer).toBe(true);
});

it("registers automatically if notifications were allowed before, unless the player turned them off", async () => {
  permission = "granted";
  const page = openPage();
  page.setContext(true, true);
  await becomes(page, "enabled");
  await page.disable(true);
  expect(status(page)).toBe("disabled");
  expect([registration.registered, worker.generation, subscribed]).toEqual([false, null, false]);
  // The new page reads the renewed stop as its own starting value, so that one doesn't hold it
  // back. It is the stored choice "off" that prevents registering, although permission is still
  // granted.
  const later = openPage();
  later.setContext(true, true);
  await vi.waitFor(() => expect(serverCalls.at(-1)).toBe("read"));
  await becomes(later, "disabled");
});

it("removes everything when the player signs out, but not if that fails", async () => {
  const page = await enabledPage();
  await page.disable();
  // No click is needed: permission is granted by now, and a plain `disable` leaves the choice at
  // "asked", so the sync started here registers by itself.
  page.resume();
  await becomes(page, "enabled");
  // Signing out doesn't wait long for `disable`, so it may still be running.
  const disabled = page.disable();
  page.resume();
  await disabled;
  await becomes(page, "enabled");
  await page.disable();
  token.set(null);
  expect([stored.has(PUSH_KEYS.marker), worker.generation, subscribed]).toEqual([
    false,
    null,
    false,
  ]);

  token.set("7|secret");
  const again = openPage();
  again.setContext(true, true);
  await becomes(again, "enabled");
  // The session is replaced without a sign-out, as when it ends elsewhere.
  token.set("8|another");
  await vi.waitFor(() => expect(worker.generation).toBeNull());
  expect(stored.has(PUSH_KEYS.marker)).toBe(false);
});

it("clears later what couldn't be cleared while offline", async () => {
  const page = await enabledPage();
  reachable = false;
  await page.disable();
  token.set(null);
  expect(worker.generation).not.toBeNull();
  // A visitor opens the application again. At first there is no network.
  const later = openPage();
  await later.clearLeftovers();
  expect(worker.generation).not.toBeNull();
  reachable = true;
  // Creating a client is enough to retry the leftover. No `setContext` follows, because a visitor
  // has no session.
  openPage();
  await vi.waitFor(() => expect([worker.generation, subscribed]).toEqual([null, false]));
  await vi.waitFor(() => expect(stored.has(PUSH_KEYS.leftover)).toBe(false));
});

it("the cleanup of an earlier player's registration doesn't end a newer one", async () => {
  let cleared = 0;
  const shell: Partial<PushDevice> = {
    isWeb: false,
    async clear() {
      if (!reachable) throw new Error("no network");
      cleared += 1;
    },
  };
  permission = "granted";
  const page = openPage(shell);
  page.setContext(true, true);
  await becomes(page, "enabled");
  reachable = false;
  await page.disable();
  token.set("8|another");
  const next = openPage(shell);
  next.setContext(true, true);
  await becomes(next, "enabled");
  reachable = true;
  await next.clearLeftovers();
  // The newer generation uses the shell's address, so the old leftover is dropped without calling
  // the device, and `cleared` stays 0.
  expect([cleared, stored.has(PUSH_KEYS.leftover), status(next)]).toEqual([0, false, "enabled"]);
});

it("clears a registration that the shell's page didn't finish before it was closed", async () => {
  const pending = { v: 1, sessionRef: "7", generation: newId() };
  stored.set(PUSH_KEYS.pending, JSON.stringify(pending));
  token.set(null);
  const clear = vi.fn(async () => {});
  openPage({ isWeb: false, clear });
  await vi.waitFor(() => expect(clear).toHaveBeenCalledWith(pending.generation, null));
  // The pending entry first becomes a leftover, which is removed only after a successful clear, so
  // an empty store shows that both steps are done.
  await vi.waitFor(() => expect(stored.size).toBe(0));
});

it("turns off at once even if the push service doesn't respond, and ignores a late response", async () => {
  const page = openPage();
  page.setContext(true, true);
  await becomes(page, "disabled");
  let answerLate = () => {};
  subscribing = new Promise((resolve) => {
    answerLate = resolve;
  });
  const enabling = page.enable();
  // The revision leaves "initial" once the attempt has claimed the worker, so `disable` really
  // meets a running registration.
  await vi.waitFor(() => expect(worker.revision).not.toBe("initial"));
  await page.disable(true);
  expect(status(page)).toBe("disabled");
  answerLate();
  await enabling;
  // The late response sets `subscribed` to true after `disable` has finished, so the cancelled
  // attempt must have undone its own subscription by the time `enable` resolves.
  expect([status(page), registration.registered, worker.generation, subscribed]).toEqual([
    "disabled",
    false,
    null,
    false,
  ]);
});

it("retries once after a click if another request was faster", async () => {
  // The first write gets 409 and the second succeeds. Without a retry, `enabledPage` itself would
  // fail.
  conflicts = 1;
  await enabledPage();
  expect(registration.registered).toBe(true);
});

it("sends a new device address to the server at once", async () => {
  await enabledPage();
  address = "elsewhere";
  serverCalls = [];
  moved();
  // One read is enough, because `sync` hands its answer on to `register`.
  await vi.waitFor(() => expect(serverCalls).toEqual(["read", "register"]));
});

it("reports that the server has another registration", async () => {
  await enabledPage();
  // The stored marker still names the old generation. This mismatch causes the error, even though
  // the server says `registered`.
  registration = { generation: newId(), registered: true };
  const later = openPage();
  later.setContext(true, true);
  await vi.waitFor(() =>
    expect(later.state.get()).toMatchObject({ status: "error", error: "changed" }),
  );
  expect(stored.has(PUSH_KEYS.marker)).toBe(false);
});

it("shows the last known state while offline", async () => {
  const page = await enabledPage();
  page.setContext(false, null);
  expect(status(page)).toBe("enabled");
  const offline = openPage();
  offline.setContext(false, null);
  expect(status(offline)).toBe("enabled");
});

it("stops if another tab has turned it off, without a request", async () => {
  const [one, other] = [await enabledPage(), openPage()];
  other.setContext(true, true);
  await becomes(other, "enabled");
  await one.disable(true);
  serverCalls = [];
  // In a browser a `storage` event leads here, but the fake store sends none. `other` still holds
  // the stop it read when it opened, which differs from the one that `one` has just renewed.
  other.followOtherTab();
  expect(status(other)).toBe("disabled");
  expect(serverCalls).toEqual([]);
});

it("offers push messages once, to undecided players, and not at a table", async () => {
  const page = openPage();
  page.setContext(true, true);
  await becomes(page, "disabled");
  const shows = () => page.state.get().offer;
  // A page without a marker shows "disabled" from the start, so only the read proves that the sync
  // has reached the server.
  await vi.waitFor(() => expect(serverCalls).toContain("read"));
  page.pauseOffers(true);
  page.offer("7|secret");
  expect(shows()).toBe(false);
  page.pauseOffers(false);
  expect(shows()).toBe(true);
  page.dismissOffer();
  page.offer("7|secret");
  expect(shows()).toBe(false);
});

it("opens a tapped notification when the account has loaded, but not after two minutes", async () => {
  const page = await enabledPage();
  const onTap = vi.fn();
  page.taps.listen(onTap);
  /** The worker keeps each tap until a page has taken it. */
  const payload = (): PushPayload => {
    const { generation } = registration;
    tap = { v: "2", destination: "inbox", generation: generation!, notificationId: newId() };
    return tap;
  };
  hear("tapped", payload());
  await vi.waitFor(() => expect(onTap).toHaveBeenLastCalledWith(PARTY));

  // The page first loads the account.
  onTap.mockClear();
  // Being signed out sets the active generation to null, so the next tap has no confirmed
  // registration to match and must wait.
  page.setContext(false, null);
  hear("tapped", payload());
  await Promise.resolve();
  expect(onTap).not.toHaveBeenCalled();
  page.setContext(true, true);
  await vi.waitFor(() => expect(onTap).toHaveBeenCalledWith(PARTY));

  onTap.mockClear();
  page.setContext(false, null);
  page.taps.setOnDevicePath(true);
  hear("tapped", payload());
  await vi.waitFor(() => expect(onTap).toHaveBeenCalledWith(null));
  // The tap arrived when `now` was 0, so it is 121 seconds old and past the limit of 120. Neither
  // confirming nor loading the account opens it, and the count stays at the one call with null.
  now = 121_000;
  page.taps.confirm();
  page.setContext(true, true);
  await becomes(page, "enabled");
  expect(onTap).toHaveBeenCalledTimes(1);

  // Without a network the tap isn't dropped: the page gets an inbox target marked as not available
  // instead of the server's `PARTY`.
  online = false;
  hear("tapped", payload());
  await vi.waitFor(() =>
    expect(onTap).toHaveBeenLastCalledWith({ kind: "inbox", available: false }),
  );
});
