import { afterPaint } from "@/core/defer/afterPaint";
import { listenTo } from "@/core/events";
import { reportCrash } from "@/core/reportCrash";
import { createListeners, createStore, patchStore, type Store } from "@/core/store";
import type { BotPlayed } from "@/device/botSeats";
import { DEVICE_PROFILES } from "@/device/profiles";
import { holdTabLock } from "@/device/tabLock";
import type { TableModule } from "@/runtime/contract";
import { withLoadTimeout } from "../loader/timeLimit";
import { playSteps } from "../playSteps";
import { type BoardConnection, deviceHost, type HostSetting } from "./deviceHost";
import { type OpenedGame, type Opening, openGame } from "./openGame";
import type { PlayContext, TableKind, TablePlay } from "./tableKind";
import { type DeviceTableStatus, FIRST_VIEW, type TableView } from "./tableView";
import { pageWorld, type TableWorld } from "./tableWorld";

/** One game at a table that this device referees, from its opening until the screen leaves. */
export interface TableSession<Game> {
  view: Pick<Store<TableView>, "get" | "subscribe">;
  /** The opened game, once there is one. */
  game(): Game | null;
  /** The game's board, once it stands. */
  module(): TableModule | null;
  /** Hears of each move that a bot has chosen; answers how to stop. */
  onBotPlayed(listener: (played: BotPlayed) => void): () => void;
  leave(): void;
}

export type SessionSetting = Opening & Omit<HostSetting, "onPresentation" | "onBoardFailure">;

/**
 * Takes the table for this tab, opens its game, mounts its board and lets the play begin. Whatever
 * goes wrong ends in a status; the save stays as it was.
 */
export function openTableSession<Game>(
  kind: TableKind<Game>,
  setting: SessionSetting,
  world: TableWorld = pageWorld(),
): TableSession<Game> {
  const { gameId } = setting;
  const { boundary, mode } = kind;
  const view = createStore(FIRST_VIEW);
  const botPlays = createListeners<BotPlayed>();
  let left = false;
  let stopped = false;
  let opened: OpenedGame<Game> | null = null;
  let play: TablePlay | null = null;
  let board: BoardConnection | null = null;
  let module: TableModule | null = null;
  /** What waits until the board rests. */
  const waiting: (() => void)[] = [];

  const isLive = () => !left && !stopped;
  const show = (change: Partial<TableView>) => patchStore(view, change);

  let isSaveOwed = false;

  function write(): void {
    if (!isSaveOwed || !opened || !isLive()) return;
    isSaveOwed = false;
    const save = opened.store.save(opened.game);
    show({ save });
    if (save === "conflict") stopWith("conflict");
  }

  /** The status takes the place of the board. */
  function stopWith(status: DeviceTableStatus): void {
    if (!isLive()) return;
    stopped = true;
    play?.stop();
    show({ status, thinking: [], handoff: null, revealing: false });
  }

  function breakDown(error: unknown): void {
    reportCrash(error, { boundary });
    write();
    stopWith("broken");
  }

  const context: PlayContext = {
    profile: DEVICE_PROFILES[gameId]!,
    clock: world.clock,
    loadBot: world.bots[gameId] && (async () => (await world.bots[gameId]!()).default),
    isLive,
    isHidden: () => globalThis.document?.hidden === true,
    save() {
      isSaveOwed = true;
      if (context.isHidden()) write();
      else afterPaint(write);
    },
    guard(step) {
      try {
        return step();
      } catch (error) {
        breakDown(error);
        return null;
      }
    },
    push(state, meta) {
      try {
        board?.push(state, { deadline: null, turnSeconds: 0, ...meta });
      } catch (error) {
        // One state that cannot be drawn must not hold up the game.
        reportCrash(error, { boundary });
      }
    },
    atRest(action) {
      waiting.push(action);
      goOnAtRest();
    },
    refuse(errorKey) {
      // The board looks its texts up without the game's name.
      const key = errorKey.slice(errorKey.indexOf(".") + 1);
      board?.tell({ type: "illegal_move", payload: { key } });
    },
    botPlayed: botPlays.tell,
    view: view.get,
    show,
  };

  async function boot(): Promise<void> {
    const load = world.rules[gameId];
    if (!load || (mode === "bot" && !context.loadBot)) return stopWith("unsupported");
    const { default: engine } = await withLoadTimeout(load(), `Device rules for [${gameId}]`);
    if (!isLive()) return;

    const found = openOrFault(() => openGame(kind, engine, setting, world));
    if (typeof found === "string") return stopWith(found);
    opened = found;
    play = kind.startPlay(found.game, context);
    board = deviceHost({ ...setting, onPresentation, onBoardFailure: breakDown }, play);
    const { host } = board;

    const mounted = await world.mount({
      gameId,
      boundary,
      host: () => host,
      disposed: () => !isLive(),
      onModule(created) {
        module = created;
      },
      journey: { mode },
    });
    if (!mounted.ok) {
      if (mounted.reason === "aborted") return;
      return stopWith(mounted.reason === "unknown" ? "unsupported" : "failed");
    }
    show({ status: "ready", presentation: presentation() });
    play.begin();
    // Nobody waits for this frame: a new game is kept from its first moment.
    write();
  }

  function openOrFault<T>(open: () => T): T | DeviceTableStatus {
    try {
      return open();
    } catch (error) {
      if (kind.openingFault === "failed") throw error;
      return kind.openingFault;
    }
  }

  const presentation = () => module?.presentation?.() ?? null;

  function onPresentation(): void {
    if (view.get().status === "ready") show({ presentation: presentation() });
    goOnAtRest();
  }

  function goOnAtRest(): void {
    if (waiting.length === 0 || presentation()?.isBusy?.()) return;
    for (const action of waiting.splice(0)) if (isLive()) action();
  }

  function fail(error: unknown): void {
    reportCrash(error, { boundary });
    playSteps.tell({ step: "failed", gameId, mode, reason: "failed" });
    stopWith("failed");
  }

  const stops = [
    listenTo(globalThis.document, "visibilitychange", () => {
      if (!isLive() || view.get().status !== "ready") return;
      write();
      if (context.isHidden()) play?.pause();
      else play?.resume();
    }),
    listenTo(globalThis.window, "storage", (event) => {
      const { key } = event as StorageEvent;
      // Without a key, the whole storage was cleared.
      if (key === null || opened?.store.changedInAnotherTab(key)) stopWith("conflict");
    }),
  ];
  const lock = {
    disposed: () => left,
    run: boot,
    conflict: () => stopWith("conflict"),
    failed: fail,
  };
  const release = holdTabLock(kind.slotKey, lock, world.locks);

  return {
    view,
    game: () => opened?.game ?? null,
    module: () => (view.get().status === "ready" ? module : null),
    onBotPlayed: botPlays.add,
    leave() {
      write();
      if (!stopped) play?.stop();
      left = true;
      module?.unmount();
      release();
      for (const stop of stops) stop();
    },
  };
}
