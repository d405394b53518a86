/*
 * Runs the store against a fake world: storage in memory, a token that tests can change, and
 * requests that stay open until a test answers them. `asked` holds the requests in the order they
 * were sent, so a test can answer them in another order and check that outdated responses are
 * dropped.
 */
import { describe, expect, it, vi } from "vitest";
import type { ApiRequestOptions, ApiResult } from "@/core/requests/request";
import type { TextStore } from "@/core/storage";
import { createStore } from "@/core/store";
import { createSavedGames, readSavedGames } from "./savedGames";

/**
 * Has to equal the key in the store's module, which doesn't export it.
 */
const KEY = "tarnivo.saved-games.v1";
const hex = { gameId: "hex", savedAt: "2026-01-01T10:00:00.000Z" };
const chess = { gameId: "chess", savedAt: "2026-01-02T10:00:00.000Z" };

function memory(initial: Record<string, string> = {}): TextStore {
  const kept = new Map(Object.entries(initial));
  return {
    get: (key) => kept.get(key) ?? null,
    set: (key, text) => Boolean(kept.set(key, text)),
    remove: (key) => kept.delete(key),
  };
}

/** A store whose requests wait until the test answers them. */
function start({
  storage = memory(),
  session = "7|secret" as string | null,
  offline = false,
} = {}) {
  const token = createStore<string | null>(session);
  const asked: {
    options?: ApiRequestOptions;
    answer(data: unknown, ok?: boolean): Promise<void>;
  }[] = [];
  const pins = createSavedGames({
    token,
    storage,
    offline: () => offline,
    now: () => 0,
    offerReminders() {},
    request: (_path, options) =>
      new Promise<ApiResult>((resolve) => {
        asked.push({
          options,
          async answer(data, ok = true) {
            resolve({ ok, status: ok ? 200 : 500, data } as ApiResult);
            // A timer runs after the pending promise callbacks, so the store has handled the
            // response when `answer` resolves.
            await new Promise((done) => setTimeout(done));
          },
        });
      }),
  });
  return { pins, token, storage, asked, ids: () => pins.get().games.map((game) => game.gameId) };
}

describe("a player's pinned games", () => {
  it("load from the server, and are cached for the next start of the same session only", async () => {
    const first = start();
    void first.pins.read();
    // An unknown game is skipped without making the list invalid.
    await first.asked[0]?.answer({ games: [hex, { ...chess, gameId: "gone" }] });
    expect(first.ids()).toEqual(["hex"]);

    // This store sends no request; its state comes from the copy that the first one wrote.
    expect(start({ storage: first.storage }).pins.get()).toMatchObject({
      loaded: true,
      games: [hex],
    });
    // The copy carries a reference to its session, so another session's token doesn't match it.
    expect(start({ storage: first.storage, session: "8|other" }).ids()).toEqual([]);
    expect(start({ storage: memory({ [KEY]: "{" }) }).ids()).toEqual([]);
  });

  it("are available in the first render", async () => {
    const { pins, asked, storage } = start();
    void pins.read();
    await asked[0]?.answer({ games: [hex] });
    // The shared store reads its copy while its module is evaluated. The modules are therefore
    // reset, and token and copy are stored before the import.
    vi.resetModules();
    const { localStore } = await import("@/core/storage");
    localStore.set("tarnivo.token", "7|secret");
    localStore.set(KEY, storage.get(KEY)!);
    const page = await import("./savedGames");
    expect(page.savedGames.get().games).toEqual([hex]);
  });

  it("change when the server has confirmed it", async () => {
    const { pins, asked, ids } = start();
    const pinned = pins.set("chess", true);
    expect(pins.get().busy).toEqual(["chess"]);
    // A second change of the same game is refused while the first is pending, and sends no
    // request.
    expect(await pins.set("chess", true)).toBe(false);
    await asked[0]?.answer({ ...chess, saved: true });
    expect(await pinned).toBe(true);
    expect(ids()).toEqual(["chess"]);

    const unpinned = pins.set("chess", false);
    // Takes the last request, because the first pin was followed by a read of the list, which
    // hadn't been loaded yet. An unpin is confirmed only with a `savedAt` of null, so this
    // response counts as a failure and the game stays.
    await asked.at(-1)?.answer({ gameId: "chess", saved: false, savedAt: chess.savedAt });
    expect(await unpinned).toBe(false);
    expect(pins.get()).toMatchObject({ games: [chess], errors: ["chess"] });
  });

  it("are not reverted by a list that was requested before the change", async () => {
    const { pins, asked, ids } = start();
    void pins.read();
    const pinned = pins.set("chess", true);
    await asked[1]?.answer({ ...chess, saved: true });
    await pinned;
    // The list was requested first but is answered last. Pinning has outdated it, so its empty
    // result is ignored.
    await asked[0]?.answer({ games: [] });
    expect(ids()).toEqual(["chess"]);
  });

  it("are dropped with the session, together with late responses", async () => {
    const { pins, token, asked, storage, ids } = start();
    void pins.read();
    await asked[0]?.answer({ games: [hex] });
    void pins.read();
    // Changing the token empties the state and removes the copy at once. The open read must not
    // bring either back.
    token.set("8|other");
    await asked[1]?.answer({ games: [hex] });
    expect(ids()).toEqual([]);
    expect(storage.get(KEY)).toBeNull();
  });

  it("can't be changed offline or without an account", async () => {
    // In both worlds `set` and `read` give up before a request is made.
    for (const world of [{ offline: true }, { session: null }]) {
      const { pins, asked } = start(world);
      expect(await pins.set("chess", true)).toBe(false);
      await pins.read();
      expect(asked).toEqual([]);
    }
  });

  // One bad entry rejects the whole list, so that a faulty response can't replace the pins with a
  // part of them.
  it.each([
    ["a game twice", [hex, hex]],
    ["a date that is none", [{ gameId: "hex", savedAt: "soon" }]],
    ["no list", { hex }],
  ])("reject a list with %s", (_, list) => expect(readSavedGames(list)).toBeNull());
});
