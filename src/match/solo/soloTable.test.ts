// @vitest-environment happy-dom
import { afterEach, beforeEach, expect, it, onTestFinished, vi } from "vitest";
import { heldSideways } from "@/core/heldSideways";
import type { CheckpointStorage } from "@/device/checkpoints/progressStorage";
import { hasText } from "@/i18n/translation";
import type { GameHost, StateMeta, TableModule, TablePresentation } from "@/runtime/contract";
import type { SoloGame } from "@/runtime/solo/soloGame";
import type { MountRequest } from "../loader/mountGameModule";
import { openSoloTable, type SoloSetting, type SoloTable, type SoloWorld } from "./soloTable";

/**
 * Serves as the storage key of the save and as the name of the lock that keeps a second tab out.
 */
const KEY = "tarnivo.solo.snake";

/** A run that ends at three moves. With `moving`, it counts as a real-time game. */
const counting = (moving = false): SoloGame => ({
  gameId: "snake",
  version: 1,
  client: { gameId: "snake", createModule: () => null as never, translations: { fa: {}, en: {} } },
  // A new run passes no save and starts at 0. Anything but a number is refused, which makes the
  // table report an invalid save.
  createSession(saved = 0) {
    if (typeof saved !== "number") return null;
    let count = saved;
    return {
      state: () => count,
      // Moves still count after the third, so a run can reach 4.
      dispatch: () => void count++,
      snapshot: () => count,
      score: () => count,
      completed: () => count >= 3,
      ...(moving && { advance() {}, cancelInput() {} }),
    };
  },
});

let stored: Map<string, string>;
let host: GameHost;
let opened: SoloTable;
const storage: CheckpointStorage = {
  getItem: (key) => stored.get(key) ?? null,
  setItem: (key, text) => void stored.set(key, text),
};
/**
 * Names of the locks in use. A test can add one itself to act as another tab.
 */
const held = new Set<string>();
const locks = {
  async request(name: string, _options: unknown, use: (lock: unknown) => Promise<void>) {
    // A lock that is taken is answered at once with null instead of waiting. Otherwise it's held
    // until the promise returned by `use` settles.
    if (held.has(name)) return use(null);
    held.add(name);
    await use({});
    held.delete(name);
  },
} as unknown as LockManager;

/** A board that does nothing but return `said`. */
const board = () => ({ unmount() {}, presentation: () => said }) as unknown as TableModule;
/** The board's presentation. */
let said: Partial<TablePresentation<number>> | null;

/**
 * Follows the steps of a mount without a real board: load the entry, build the host, hand over the
 * module. The host is kept in `host`, so after a reopening the tests talk to the newest run.
 */
async function mount(request: MountRequest) {
  const entry = (await request.loadEntry!())?.default;
  const built = entry && request.host(entry);
  if (!built) return { ok: false, reason: "aborted" } as const;
  host = built;
  const module = board();
  request.onModule(module);
  return { ok: true, entry, module, host } as const;
}

/**
 * Resolves as soon as loading is over, whatever the outcome, so callers may also get a table in
 * conflict or with an invalid save. Entries in `world` replace the defaults.
 */
async function open(change: Partial<SoloSetting> = {}, world: Partial<SoloWorld> = {}) {
  const setting = {
    gameId: "snake",
    container: document.body,
    date: null,
    fresh: false,
    onExit() {},
    onRematch() {},
    onDialog() {},
  };
  const games = { snake: async () => ({ default: counting() }) };
  const table = openSoloTable(
    { ...setting, ...change },
    { games, storage, locks, now: () => 1000, mount, ...world },
  );
  opened = table;
  await vi.waitFor(() => expect(table.view.get().status).not.toBe("loading"));
  return table;
}

const status = (table: SoloTable) => table.view.get().status;
/**
 * Undefined as long as nothing is stored.
 */
const saved = () => JSON.parse(stored.get(KEY) ?? "null")?.snapshot;
/** Resolves once the move has been shown and saved. */
async function move() {
  const answer = await host.sendIntent({ type: "move" }, 1);
  await new Promise((resolve) => setTimeout(resolve, 40));
  return answer;
}

beforeEach(() => {
  stored = new Map();
  said = null;
  held.clear();
});
// Also reaches tables that a test has already left, so leaving twice must do no harm.
afterEach(() => opened.leave());

it("saves each move, continues from there, and starts again on request", async () => {
  const first = await open();
  await move();
  expect(saved()).toBe(1);
  // Not awaited: the intent is sent at once, and the table is left while the move is still being
  // shown. The save is then read without waiting, so it must be complete when `leave` returns.
  void move();
  // Leaving right after a move must not lose it.
  first.leave();
  expect(saved()).toBe(2);
  const second = await open();
  const seen = new Promise((see) => host.onState((state, _meta: StateMeta) => see(state)));
  expect(await seen).toBe(2);
  second.leave();
  // A fresh run is stored immediately, without a move, and replaces the 2 with 0.
  (await open({ fresh: true })).leave();
  expect(saved()).toBe(0);
});

it("has the words for what there is to beat before it says so", async () => {
  const game = counting();
  // The unit is a text of the game itself, so it can be found only once the game's translations
  // have been registered.
  const client = { ...game.client, translations: { fa: { ui: { unit: "حدس" } }, en: {} } };
  const best = { order: "lower", unitKey: "ui.unit" } as const;
  const games = { snake: async () => ({ default: { ...game, client, best } }) };
  await open({}, { games });
  expect(hasText("snake-solo:ui.unit")).toBe(true);
});

it("announces a new best score after the run, once the board has stopped moving", async () => {
  const table = await open();
  const record = () => table.record.get();
  await move();
  // One move sets the best score to 1, but the run ends at three, so nothing is announced yet.
  expect(record()).toEqual({ best: 1, isNew: false });
  const board = { busy: true };
  said = {
    board: { width: 1, height: 1 },
    seats: () => [],
    status: () => null,
    isBusy: () => board.busy,
  };
  await move();
  await move();
  expect(record()).toEqual({ best: 1, isNew: false });
  // Changing the flag notifies nobody. The fourth move makes the run look again, and 4 beats the
  // earlier best, which counts as 0 when there is none.
  board.busy = false;
  await host.sendIntent({ type: "move" }, 1);
  await vi.waitFor(() => expect(record()).toEqual({ best: 4, isNew: true }));
});

it.each([
  ["higher", 3, 4],
  ["lower", 7, 6],
] as const)(
  "only beating the best score sets a new one, also after a reload: %s",
  async (order, first, better) => {
    const game = counting();
    const createSession: SoloGame["createSession"] = (saved) => {
      const session = game.createSession(saved);
      return (
        session && {
          ...session,
          // For "lower", three moves score 10 - 3 = 7 and four score 6, so a longer run is the
          // better one in both orders.
          score: () => (order === "lower" ? 10 - session.score() : session.score()),
        }
      );
    };
    const games = { snake: async () => ({ default: { ...game, createSession, best: { order } } }) };
    const best = async (moves: number) => {
      const table = await open({ fresh: true }, { games });
      for (let played = 0; played < moves; played++) await move();
      const record = table.record.get();
      table.leave();
      // The reopened run finds its own score stored as the best. It must still know the earlier
      // best, or `isNew` would be lost on a reload.
      const reopened = await open({}, { games });
      expect(reopened.record.get()).toEqual(record);
      reopened.leave();
      return record;
    };
    // The three runs share one storage, so their order matters: the second equals the first run's
    // best and isn't new, the third beats it.
    expect(await best(3)).toEqual({ best: first, isNew: true });
    expect(await best(3)).toEqual({ best: first, isNew: false });
    expect(await best(4)).toEqual({ best: better, isNew: true });
  },
);

it("describes the current move while it is animated, and then its result", async () => {
  const table = await open();
  const board = { busy: false };
  said = {
    board: { width: 1, height: 1 },
    seats: () => [],
    status: () => ({ text: "Done", tone: "done" }),
    isBusy: () => board.busy,
  };
  // Played with the board at rest, because the text during an animation is put into an existing
  // board report, and this move makes sure there is one.
  await move();
  const text = () => table.board.get()?.text;
  expect(text()).toBe("Done");
  Object.assign(said, { meanwhile: () => "Balls are rolling." });
  board.busy = true;
  await move();
  expect(text()).toBe("Balls are rolling.");
  board.busy = false;
  await move();
  expect(text()).toBe("Done");
});

it("describes the state that a rebuilt board has just received", async () => {
  const table = await open();
  let received: unknown = null;
  said = {
    board: { width: 1, height: 1 },
    seats: () => [],
    status: () => ({ text: `${received}`, tone: "info" }),
  };
  host.onState((state) => {
    received = state;
  });
  await move();
  await move();
  // The text comes from what the board's own listener received. Reading it too early would give
  // "1", the state before the last move.
  expect(table.board.get()?.text).toBe("2");
});

it("leaves the save unchanged until something is played", async () => {
  const first = await open();
  await move();
  first.leave();
  const before = stored.get(KEY);
  // Opened with a later clock and compared as whole text, so that a save rewritten with the same
  // progress but a new time would be noticed.
  (await open({}, { now: () => 2000 })).leave();
  expect(stored.get(KEY)).toBe(before);
});

it("offers a new run if a save can't be restored", async () => {
  const first = await open();
  await move();
  first.leave();
  // Turns the stored count into a string, which `createSession` refuses, while the rest of the
  // save stays as it was.
  stored.set(KEY, stored.get(KEY)!.replace('"snapshot":1', '"snapshot":"?"'));
  const broken = await open();
  expect(status(broken)).toBe("invalid");
  broken.leave();
  expect(status(await open({ fresh: true }))).toBe("ready");
  expect(saved()).toBe(0);
});

it("opens in one tab only, and stops if another writer has changed its save", async () => {
  held.add(KEY);
  const shut = await open();
  expect(status(shut)).toBe("conflict");
  shut.leave();
  held.clear();

  const table = await open();
  await move();
  // Acts as another writer. The next move must notice the foreign text and leave it in place, and
  // from then on moves are refused.
  stored.set(KEY, "theirs");
  await move();
  expect([status(table), stored.get(KEY)]).toEqual(["conflict", "theirs"]);
  expect(await move()).toBe("refused");
});

it("continues without saving if storage is blocked, and tells the player", async () => {
  // The failing expectation throws, as `setItem` does when storage is blocked.
  const full = { ...storage, setItem: () => expect.fail("full") };
  const table = await open({}, { storage: full });
  expect(await move()).toBe("accepted");
  expect(table.view.get()).toMatchObject({ status: "ready", save: "unavailable" });
});

it("pauses a real-time run when the page is hidden", async () => {
  const games = { snake: async () => ({ default: counting(true) }) };
  const table = await open({}, { games });
  // The run starts paused, so it has to be resumed before the lost focus can show any effect.
  expect(table.view.get()).toMatchObject({ paused: true, pausable: true });
  table.resume();
  expect(table.view.get().paused).toBe(false);
  // Losing focus interrupts a run. Because this session has `cancelInput`, the run pauses instead
  // of merely saving.
  window.dispatchEvent(new Event("blur"));
  expect(table.view.get().paused).toBe(true);
});

it("stops the board's clock while the phone is in landscape", async () => {
  await open();
  const time = vi.spyOn(performance, "now");
  const date = vi.spyOn(Date, "now").mockReturnValue(Date.now());
  onTestFinished(() => {
    time.mockRestore();
    date.mockRestore();
  });
  const began = performance.now();
  // Sets the time since the start and reads the board's clock at that moment. With both system
  // clocks mocked, no real time gets into the result.
  const after = (ms: number) => {
    time.mockReturnValue(began + ms);
    return host.now!();
  };
  const start = after(0);
  heldSideways.set(true);
  const held = after(60_000);
  heldSideways.set(false);
  // The minute in landscape adds nothing. Of the 61,000 ms, only the 1,000 after turning back are
  // counted.
  expect([held - start, after(61_000) - start]).toEqual([0, 1000]);
});

it("saves at once what the board sends when the page is hidden", async () => {
  await open();
  const isHidden = vi.spyOn(document, "hidden", "get").mockReturnValue(true);
  // The board hands over its time during the event itself. Nothing is awaited before the check, so
  // the save must happen within the event too.
  const handOver = () => void host.sendIntent({ type: "time" }, 0);
  document.addEventListener("visibilitychange", handOver, { once: true });
  document.dispatchEvent(new Event("visibilitychange"));
  isHidden.mockRestore();
  expect(saved()).toBe(1);
});

it("saves a real-time run only on the device while it moves, and to the account at a pause", async () => {
  const reaches: unknown[] = [];
  const heard: CheckpointStorage = {
    ...storage,
    setItem(key, text, reach) {
      reaches.push(reach);
      storage.setItem(key, text);
    },
  };
  const endless: SoloGame = {
    ...counting(true),
    createSession: () => ({ ...counting(true).createSession()!, completed: () => false }),
  };
  const games = { snake: async () => ({ default: endless }) };
  const table = await open({}, { games, storage: heard });
  table.resume();
  const save = () => host.soloLifecycle!.checkpoint();
  await move();
  save();
  save();
  table.pause();
  table.resume();
  await move();
  save();
  table.leave();
  // The move is stored once on the device, and the repeated checkpoints add nothing because the
  // run is unchanged. The pause stores that same state again for the account. The second move and
  // leaving repeat the pair.
  expect(reaches).toEqual(["device", "account", "device", "account"]);
});

it("a full-screen run notifies the screen only at its next pause", async () => {
  said = {
    board: { width: 1, height: 1 },
    seats: (count) => [{ seat: 0, playerId: 1, detail: `${count} metres` }],
    status: () => null,
  };
  // While an immersive run isn't paused it covers the screen, so the score line isn't refreshed.
  const game: SoloGame = { ...counting(true), layout: "immersive" };
  const endless = {
    ...game,
    createSession: () => ({ ...game.createSession()!, completed: () => false }),
  };
  const table = await open({}, { games: { snake: async () => ({ default: endless }) } });
  table.resume();
  await move();
  const onChange = vi.fn();
  table.view.subscribe(onChange);
  table.board.subscribe(onChange);
  // About 3.3 seconds of play at 60 frames a second.
  for (let frame = 0; frame < 200; frame++) host.simulation!.advance(1000 / 60);
  // A timer runs after the queued microtasks, so a delayed update of the view or the board would
  // already have been counted.
  await new Promise((resolve) => setTimeout(resolve));
  expect(onChange).not.toHaveBeenCalled();
  table.pause();
  await vi.waitFor(() => expect(table.board.get()?.detail).toBe("1 metres"));
});
