// @vitest-environment happy-dom
import { afterEach, beforeEach, expect, it } from "vitest";
import { createManualClock, type ManualClock } from "@/core/manualClock";
import type { ApiRequestOptions, ApiResult } from "@/core/requests/request";
import { registration } from "@/core/session/registration";
import { sessionToken } from "@/core/session/sessionToken";
import { writeCheckpoint } from "@/device/checkpoints/checkpoint";
import { readProgressRecord } from "@/device/checkpoints/progressRecord";
import { progressStorage } from "@/device/checkpoints/progressStorage";
import { currentProgressScope, setProgressScope } from "@/device/checkpoints/scope";
import { createProgressSync, type ProgressSync, type SyncStatus } from "./progressSync";

const TOKEN = "7|secret";
const OWNER = "aB3xY9";
/**
 * These two must be keys of `SLOT_GAME_IDS`, because the sync ignores a server save of any other
 * slot.
 */
const PEGS = "tarnivo.solo.codepegs";
const SNAKE = "tarnivo.solo.snake";

/** A save whose snapshot is only a name. */
const save = (snapshot: string, game = "codepegs") =>
  writeCheckpoint({ game, version: 1, revision: 1, best: 0, snapshot });

/** A fake server that stores the account's saves. */
function createServer() {
  const saves = new Map<string, { revision: number; save: string }>();
  // One counter for all slots, because the client asks for everything after a single revision.
  let revision = 0;
  let owner = OWNER;
  /**
   * The outcome of the next requests. With `lost`, the server handles the request, but its response
   * is lost. With `silent`, there is never a response.
   */
  const fates: ("lost" | "busy" | "broken" | "silent")[] = [];
  const calls: string[] = [];

  function answer(path: string, { method = "GET", body }: ApiRequestOptions): ApiResult {
    if (method === "GET") {
      const after = Number(path.split("=")[1]);
      const newer = [...saves].map(([slot, held]) => ({ slot, ...held }));
      const page = newer.filter((held) => held.revision > after);
      // `takeAll` refuses a revision that isn't above its cursor, so the order matters. If PEGS is
      // stored as 1, SNAKE as 2 and PEGS again as 3, the map still lists PEGS first, and SNAKE's 2
      // would come after 3.
      page.sort((one, other) => one.revision - other.revision);
      return { ok: true, status: 200, data: { owner, saves: page, more: false } };
    }
    const sent = body as { slot: string; base: number; save: string };
    const held = saves.get(sent.slot);
    // An upload with base 0 is refused if revision 1 is held, but one with base 1 replaces it.
    if (held && held.revision > sent.base) {
      const data = { conflict: held.save, revision: held.revision };
      return { ok: false, status: 409, data };
    }
    revision += 1;
    saves.set(sent.slot, { revision, save: sent.save });
    return { ok: true, status: 200, data: { revision } };
  }

  return {
    calls,
    fates,
    belongTo(next: string) {
      owner = next;
    },
    held: (slot: string) => saves.get(slot)?.save,
    /** Another device has stored this save. */
    put(slot: string, text: string) {
      // Skips the check of `base`, so it can overtake a change on this device and cause a
      // conflict.
      revision += 1;
      saves.set(slot, { revision, save: text });
    },
    async request(path: string, options: ApiRequestOptions = {}): Promise<ApiResult> {
      calls.push(options.method ?? "GET");
      // Each request uses up one fate, whether GET or PUT. Tests that want an upload to fail
      // therefore add the fate after `start`, whose download would take it otherwise.
      const fate = fates.shift();
      if (fate === "busy") return { ok: false, status: 503, data: null, retryAfter: 60 };
      if (fate === "broken") return { ok: false, status: 500, data: null };
      if (fate === "silent") return new Promise(() => {});
      // Runs before the check for `lost`, so the save is stored although the client sees a
      // failure.
      const result = answer(path, options);
      return fate === "lost" ? { ok: false, status: 0, data: null } : result;
    },
  };
}

let clock: ManualClock;
let server: ReturnType<typeof createServer>;
let statuses: SyncStatus[];
let sync: ProgressSync | null = null;
/** Slots whose game is open in a tab. */
const open = new Set<string>();

const locks = {
  // Mimics `ifAvailable`: the callback gets null at once if the lock is held, instead of waiting
  // for it.
  request: async (name: string, _options: unknown, use: (lock: unknown) => unknown) =>
    use(open.has(name) ? null : {}),
} as unknown as LockManager;

async function start(playing = false): Promise<void> {
  // Starting again acts like a page reload: the old sync's listeners go, while local storage
  // stays.
  sync?.stop();
  const world = { request: server.request, clock, locks, isOffline: () => false };
  sync = createProgressSync(TOKEN, (status) => statuses.push(status), playing, world);
  // Lets the first run finish, which the sync schedules with no delay.
  await clock.advance(0);
}

const record = (slot = PEGS) => readProgressRecord(OWNER, slot);

beforeEach(() => {
  localStorage.clear();
  open.clear();
  clock = createManualClock(1_000_000);
  server = createServer();
  statuses = [];
  sessionToken.set(TOKEN);
  registration.mark(TOKEN);
  // Makes the owner known before the first response, so tests can write progress at once.
  setProgressScope(TOKEN, OWNER);
});
// A sync left running would still listen to progress writes and react to those of the next test.
afterEach(() => sync?.stop());

it("uploads changes after a short delay in one request, and downloads those of other devices", async () => {
  server.put(SNAKE, save("elsewhere", "snake"));
  await start();
  expect(progressStorage.getItem(SNAKE)).toBe(save("elsewhere", "snake"));
  progressStorage.setItem(PEGS, save("one"));
  await clock.advance(3000);
  // The second write doesn't restart the timer of the first, so the upload happens at 4000 ms and
  // not at 7000 ms.
  progressStorage.setItem(PEGS, save("two"));
  await clock.advance(1000);
  expect(server.held(PEGS)).toBe(save("two"));
  expect(server.calls).toEqual(["GET", "PUT"]);
  expect([record()?.dirty, statuses.at(-1)]).toEqual([false, { state: "saved" }]);
});

it.each([
  ["local", "here"],
  ["remote", "there"],
] as const)(
  "reports a conflict if two devices have changed a save; choosing %s keeps %s",
  async (keep, kept) => {
    await start();
    progressStorage.setItem(PEGS, save("here"));
    server.put(PEGS, save("there"));
    // This run downloads nothing. The upload with base 0 is refused, and the refusal carries the
    // other save with revision 1.
    await clock.advance(4000);
    const conflict = { slot: PEGS, revision: 1, local: save("here"), remote: save("there") };
    expect(statuses.at(-1)).toEqual({ state: "conflict", ...conflict });
    // The refused slot has left the pending set, so nothing is sent until the player chooses.
    await clock.advance(60_000);
    expect([progressStorage.getItem(PEGS), server.held(PEGS)]).toEqual([
      save("here"),
      save("there"),
    ]);

    // Both choices move the record to base 1. Keeping the local save also marks it as changed, and
    // its upload is now accepted as revision 2.
    sync?.resolve(PEGS, keep);
    await clock.advance(4000);
    expect([progressStorage.getItem(PEGS), server.held(PEGS)]).toEqual([save(kept), save(kept)]);
    expect(statuses.at(-1)?.state).not.toBe("conflict");
  },
);

it("a conflict that is resolved after the game was continued here keeps the latest save", async () => {
  await start();
  progressStorage.setItem(PEGS, save("here"));
  server.put(PEGS, save("there"));
  // Finds the conflict by downloading, before the upload timer fires.
  sync?.refresh();
  await clock.advance(0);
  sync?.play(true);
  progressStorage.setItem(PEGS, save("further"));
  await clock.advance(4000);
  sync?.play(false);
  await clock.advance(0);
  // Each report reads the local save anew. `choose` compares the record with that text, so with
  // the old text it would drop the player's choice.
  expect(statuses.at(-1)).toMatchObject({ state: "conflict", local: save("further") });
  sync?.resolve(PEGS, "local");
  await clock.advance(4000);
  expect([server.held(PEGS), statuses.at(-1)?.state]).toEqual([save("further"), "saved"]);
});

it("reports no conflict if only a response was lost, even after a reload", async () => {
  await start();
  progressStorage.setItem(PEGS, save("one"));
  server.fates.push("lost");
  await clock.advance(4000);
  expect(statuses.at(-1)).toEqual({ state: "failed" });
  progressStorage.setItem(PEGS, save("two"));
  // The server holds "one" as revision 1, while the record has "two" with base 0. The stored mark
  // of "one" shows that it came from here, so "two" moves to base 1 and is uploaded.
  await start();
  await clock.advance(10_000);
  expect([server.held(PEGS), record()?.dirty]).toEqual([save("two"), false]);
  expect(statuses.some(({ state }) => state === "conflict")).toBe(false);
});

it("changes no save while its game is open, and downloads it afterwards", async () => {
  await start(true);
  server.put(PEGS, save("there"));
  await clock.advance(60_000);
  expect(server.calls).toEqual([]);
  // Now `playing` no longer holds back the download, but the lock does, as if another tab had the
  // game open. The cursor stays at 0, so the next refresh requests the save again.
  open.add(PEGS);
  sync?.play(false);
  await clock.advance(0);
  expect(record()).toBeNull();
  open.clear();
  sync?.refresh();
  await clock.advance(0);
  expect(progressStorage.getItem(PEGS)).toBe(save("there"));
});

it("waits as long as the server asks", async () => {
  server.fates.push("busy");
  await start();
  await clock.advance(59_000);
  // A refresh can't shorten the wait: the run only schedules itself for the remaining 1000 ms.
  sync?.refresh();
  await clock.advance(0);
  expect(server.calls).toEqual(["GET"]);
  await clock.advance(1000);
  expect(server.calls).toEqual(["GET", "GET"]);
});

it("waits as long as the server asks, even if another save has failed before", async () => {
  await start();
  progressStorage.setItem(PEGS, save("one"));
  progressStorage.setItem(SNAKE, save("two", "snake"));
  server.fates.push("broken", "busy");
  // Both uploads start at 4000 ms. The first failure asks for no wait, so the second save is still
  // tried, and its 60 seconds move the retry to 64,000 ms instead of 9000 ms.
  await clock.advance(63_000);
  expect(server.calls).toEqual(["GET", "PUT", "PUT"]);
  await clock.advance(1000);
  expect([server.held(PEGS), server.held(SNAKE)]).toEqual([save("one"), save("two", "snake")]);
});

it("waits before it sends a refused save again", async () => {
  await start();
  progressStorage.setItem(PEGS, save("one"));
  server.fates.push("broken");
  // The upload fails at 4000 ms and the first retry comes 5000 ms later, at 9000 ms.
  await clock.advance(8000);
  expect([server.calls, statuses.at(-1)]).toEqual([["GET", "PUT"], { state: "failed" }]);
  await clock.advance(1000);
  expect(server.held(PEGS)).toBe(save("one"));
});

it("goes on if the player returns and the upload from before gets no response", async () => {
  await start();
  progressStorage.setItem(PEGS, save("one"));
  server.fates.push("silent");
  window.dispatchEvent(new Event("pagehide"));
  // The upload counts as failed after 15 seconds and is retried 5 seconds later. Without that
  // limit, the unfinished run would block all others.
  await clock.advance(30_000);
  expect(server.held(PEGS)).toBe(save("one"));
});

it("gets the owner of the saves from the server, and doesn't use a guest's saves before", async () => {
  // Undoes the scope from the setup, so the owner is unknown until the first download.
  localStorage.removeItem("tarnivo.progress.session");
  localStorage.setItem(PEGS, save("guest"));
  expect(progressStorage.getItem(PEGS)).toBeNull();
  expect(() => progressStorage.setItem(PEGS, save("mine"))).toThrow();
  await start();
  expect(currentProgressScope()).toBe(OWNER);
  progressStorage.setItem(PEGS, save("mine"));
  // The account's save has its own storage key, so the guest's entry stays as it was.
  expect(localStorage.getItem(PEGS)).toBe(save("guest"));
});

it("ignores the saves of another account", async () => {
  server.belongTo("zzzzzz");
  server.put(PEGS, save("theirs"));
  await start();
  // The owner is compared before any save of the page is taken, so nothing is written.
  expect([record(), statuses.at(-1)]).toEqual([null, { state: "failed" }]);
});

it("replaces a record that can't be read", async () => {
  localStorage.setItem(`tarnivo.progress.${OWNER}.${PEGS}`, "?");
  server.put(PEGS, save("there"));
  // An unusable save is reported as failed, but the cursor moves past it and the download goes on.
  server.put(SNAKE, "no save at all");
  await start();
  expect(progressStorage.getItem(PEGS)).toBe(save("there"));
});
