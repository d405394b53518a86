/*
 * Simulates a device for table tests, with a manual clock, storage in a map, locks in a set, a
 * predictable bot and a board that records what it receives. `createDevice` joins them into one
 * world, which its `open` hands to `openSeatedTable`, so two tables opened on one device meet the
 * same storage and locks, as two tabs would. Mounting a board fills in `board.host`, through which
 * `play` then sends moves. Opened tables are collected across all devices until `leaveTables` is
 * called.
 */
import { fetchLateModules } from "@/core/defer/lateModule";
import { createManualClock } from "@/core/manualClock";
import type { BotRequest } from "@/runtime/bots/strategy";
import type { GameEvent, GameHost, GamePackage, StateMeta, TableModule } from "@/runtime/contract";
import { actionAt, actionCount } from "@/runtime/rules/legalActions";
import type { GameMove, GameState } from "@/runtime/rules/state";
import { mountGameModule } from "../loader/mountGameModule";
import type { SeatedKind } from "./seatedKind";
import { openSeatedTable, type SeatedSetting, type SeatedTable } from "./seatedTable";
import type { SeatedWorld } from "./seatedWorld";
import { plainRules, SEAT_ONE_BEGINS } from "./testRules";

export const BOT_THINKS_MS = 100;

// Must load now: with the tests' manual clock, a later download wouldn't finish in time.
await fetchLateModules();

const tables = new Set<SeatedTable<unknown>>();

/** Leaves all tables, because an open one locks its game. */
export function leaveTables(): void {
  for (const table of tables) table.leave();
  tables.clear();
}

/** A test device with its own storage, clock and locks. */
export function createDevice({
  rules = plainRules,
  gameId = "tictactoe",
  words = SEAT_ONE_BEGINS.words,
  entry = null as GamePackage | null,
} = {}) {
  const clock = createManualClock(1_000_000);
  const stored = new Map<string, string>();
  const held = new Set<string>();
  const asked: BotRequest[] = [];

  const board = {
    host: null as unknown as GameHost,
    states: [] as [GameState, StateMeta][],
    events: [] as GameEvent[],
    /** True while the board animates the last move. */
    busy: false,
    // Ends the animation: the flag must change first, because the refresh makes the table look at
    // `isBusy` again.
    rest() {
      board.busy = false;
      board.host.refreshPresentation();
    },
  };
  /** A board that only records what it receives. */
  const listener: GamePackage = {
    gameId,
    translations: { fa: {}, en: {} },
    createModule: () =>
      ({
        async mount(host: GameHost) {
          board.host = host;
          // A new mount starts a new list of states, while `events` keeps those of earlier boards.
          board.states = [];
          host.onState((state, meta) => board.states.push([state as GameState, meta]));
          host.onEvent((event) => board.events.push(event));
        },
        unmount() {},
        focusGameplay() {},
        presentation: () => ({ activeSeats: () => [], isBusy: () => board.busy }),
      }) as unknown as TableModule,
  };

  const world: SeatedWorld = {
    clock,
    storage: {
      // A missing key must give null, as in the browser's storage, and not the map's undefined.
      getItem: (key) => stored.get(key) ?? null,
      setItem: (key, text) => void stored.set(key, text),
    },
    locks: {
      async request(name: string, _options: unknown, callback?: unknown) {
        const run = callback as (lock: object | null) => Promise<unknown>;
        // A second request for a held name gets null at once instead of waiting, like the
        // browser's `ifAvailable` option.
        if (held.has(name)) return run(null);
        held.add(name);
        // The lock lasts as long as the callback's promise, so the name is freed only after that
        // has resolved.
        await run({});
        held.delete(name);
      },
    } as SeatedWorld["locks"],
    newRandomState: () => ({ ...SEAT_ONE_BEGINS, words }),
    rules: { [gameId]: async () => ({ default: rules }) },
    bots: {
      [gameId]: async () => ({
        default: {
          gameId,
          decide: async () => (request: BotRequest) => {
            asked.push(request);
            const actions = rules.legalActions(request.state, request.playerId);
            // Takes the last legal action, so a test can predict the move: of 9 actions, the one
            // at index 8. The player must have at least one.
            const move = actionAt(actions, actionCount(actions) - 1);
            return { status: "move", move, options: 1, thinkMs: BOT_THINKS_MS };
          },
        },
      }),
    },
    boards: { [gameId]: async () => ({ default: entry ?? listener }) },
    mount: mountGameModule,
  };

  return {
    clock,
    stored,
    /** Names of the locks held by any tab. */
    held,
    asked,
    board,
    /** Opens a table, and waits until it's ready or has failed. */
    async open<Game>(kind: SeatedKind<Game>, setting: Partial<SeatedSetting> = {}) {
      // The defaults come first, so a test's `setting` can replace any of them, such as the
      // detached container.
      const session = openSeatedTable(
        kind,
        {
          gameId,
          fresh: false,
          container: document.createElement("div"),
          players: () => [],
          onExit() {},
          onRematch() {},
          ...setting,
        },
        world,
      );
      tables.add(session);
      // Lock, rules and board each need some promise steps. Advancing by 0 ms lets them proceed
      // without using up any game time.
      for (let turn = 0; turn < 5; turn++) await clock.advance(0);
      return session;
    },
    // Goes to the board mounted last. Before the first mount `host` is null, so a table must be
    // opened first.
    play: (move: GameMove, commandSeq = 1) => board.host.sendIntent(move, commandSeq),
  };
}
