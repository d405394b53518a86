import { soloLoaders } from "@/catalog/loaders";
import { serverNow } from "@/core/connection/serverTime";
import { listenTo } from "@/core/events";
import { reportCrash } from "@/core/reportCrash";
import { createStore, patchStore, type Store } from "@/core/store";
import type { SaveAnswer } from "@/device/checkpoints/checkpointStore";
import type { CheckpointStorage } from "@/device/checkpoints/progressStorage";
import { soloSlotKey } from "@/device/checkpoints/slotKeys";
import { SoloCheckpointStore } from "@/device/checkpoints/soloCheckpointStore";
import { exclusiveDeviceStorage } from "@/device/deviceStorage";
import { holdTabLock, pageLocks } from "@/device/tabLock";
import { loadGameTexts } from "@/i18n/texts";
import type { GamePackage, TableModule } from "@/runtime/contract";
import type { SoloGame, SoloSession } from "@/runtime/solo/soloGame";
import { createSoloHost, type SoloHost } from "@/runtime/solo/soloHost";
import { mountGameModule } from "../loader/mountGameModule";
import { playSteps } from "../playSteps";
import { createMusicLoop } from "./musicLoop";
import { readSoloBoard, readVoice, type SoloBoard } from "./soloBoard";
import { type BoardSetting, soloBoardHost } from "./soloBoardHost";

/** How a solo table stands as a whole; everything but `ready` shows in place of the board. */
export type SoloStatus =
  | "loading"
  | "ready"
  /** Its files did not arrive. */
  | "failed"
  /** The save cannot be used. */
  | "invalid"
  /** Another tab has the game, or its save has changed. */
  | "conflict";

/** How a run stands, for the screen as a whole: seldom anything new, while `board` tells each move. */
export interface SoloView {
  status: SoloStatus;
  /** What the game says of its screen; null until it is there. */
  game: Pick<SoloGame, "layout" | "pausePrompt" | "best" | "daily"> | null;
  /** What became of the last save. */
  save: SaveAnswer;
  paused: boolean;
  /** The player may pause the run. */
  pausable: boolean;
  /** Coming back later continues the run. */
  resumable: boolean;
  ended: boolean;
}

export const FIRST_SOLO_VIEW: SoloView = {
  status: "loading",
  game: null,
  save: "saved",
  paused: false,
  pausable: false,
  resumable: false,
  ended: false,
};

/** What there is to beat, which grows with each move of a run that beats it. */
export interface SoloRecord {
  /** Null while there is none. */
  best: number | null;
  /** The run on show has set it. */
  isNew: boolean;
}

export const NO_RECORD: SoloRecord = { best: null, isNew: false };

/** One run, from its opening until the screen leaves. */
export interface SoloTable {
  view: Pick<Store<SoloView>, "get" | "subscribe">;
  /** Followed only by what shows it; null until the board stands. */
  board: Pick<Store<SoloBoard | null>, "get" | "subscribe">;
  record: Pick<Store<SoloRecord>, "get" | "subscribe">;
  /** The game's board, once it stands. */
  module(): TableModule | null;
  pause(): void;
  resume(): void;
  leave(): void;
}

export interface SoloOpening extends BoardSetting {
  /** The daily puzzle of this day; null for free play. */
  date: number | null;
  /** A new run in place of the saved one. */
  fresh: boolean;
}

/** What a solo table touches outside itself; tests hand in their own. */
export interface SoloWorld {
  games: typeof soloLoaders;
  storage: CheckpointStorage;
  /** Null where the browser cannot hold a run for one tab. */
  locks: Pick<LockManager, "request"> | null;
  now(): number;
  mount: typeof mountGameModule;
}

const pageWorld = (): SoloWorld => ({
  games: soloLoaders,
  storage: exclusiveDeviceStorage(),
  locks: pageLocks(),
  now: serverNow,
  mount: mountGameModule,
});

interface OpenedRun {
  game: SoloGame;
  session: SoloSession;
  store: SoloCheckpointStore;
  host: SoloHost;
}

/** Takes the game for this tab, opens its run and mounts its board. */
export function openSoloTable(setting: SoloOpening, world: SoloWorld = pageWorld()): SoloTable {
  const { gameId, date, fresh } = setting;
  const view = createStore<SoloView>({
    ...FIRST_SOLO_VIEW,
    save: world.locks ? "saved" : "unavailable",
  });
  const board = createStore<SoloBoard | null>(null);
  const record = createStore(NO_RECORD);
  const music = createMusicLoop();
  let leaving = false;
  let left = false;
  let stopped = false;
  let run: OpenedRun | null = null;
  let module: TableModule | null = null;
  /** The state that the board was given last. */
  let state: unknown;
  /** The run as it is stored: what has not changed since is not written again. */
  let stored: string | null = null;
  /** The account has not heard of the latest save. */
  let isOwed = false;

  const isLive = () => !left && !stopped;
  const show = (change: Partial<SoloView>) => patchStore(view, change);

  /** The status takes the place of the board. */
  function stopWith(status: SoloStatus): void {
    if (!isLive()) return;
    stopped = true;
    run?.host.block();
    music.stop();
    show({ status });
  }

  async function boot(): Promise<void> {
    const load = world.games[gameId];
    if (!load) {
      playSteps.tell({ step: "failed", gameId, mode: "solo", reason: "unknown" });
      stopWith("failed");
      return;
    }
    const translationNamespace = `${gameId}-solo`;
    const mounted = await world.mount({
      gameId,
      boundary: "solo",
      journey: { mode: "solo" },
      translationNamespace,
      async loadEntry(): Promise<{ default: GamePackage }> {
        const { default: game } = await load();
        // The screen speaks of daily puzzle and best in the game's words, before its board stands.
        if (game.daily || game.best?.unitKey)
          await loadGameTexts(translationNamespace, game.client.translations);
        if (isLive()) openRun(game);
        return { default: game.client };
      },
      host: () =>
        run &&
        soloBoardHost(setting, handlers.failed, run.host, music.choose, () => queueMicrotask(look)),
      disposed: () => !isLive(),
      onModule(created) {
        module = created;
      },
    });
    if (!mounted.ok) {
      if (mounted.reason !== "aborted") stopWith("failed");
      return;
    }
    show({ status: "ready" });
    // After the board, which is to know the state before it speaks of it.
    run?.host.onState((next) => {
      state = next;
      look();
    });
  }

  function openRun(game: SoloGame): void {
    const store = new SoloCheckpointStore(game, world.storage, date, world.now);
    const session = fresh ? store.fresh() : store.restore();
    const { layout, pausePrompt, best, daily } = game;
    show({ game: { layout, pausePrompt, best, daily } });
    if (!session) {
      stopWith("invalid");
      return;
    }
    const host = createSoloHost(session, save, (paused) => {
      music.setRunning(!paused);
      look();
    });
    run = { game, session, store, host };
    const restored = store.restored === "restored";
    // To look at a run is not to go on with it: another device may have done that meanwhile.
    if (!fresh) stored = JSON.stringify(session.snapshot());
    const immersive = layout === "immersive";
    if (immersive && restored && (session.canResume?.() ?? true)) host.lifecycle.pause();
    show({ pausable: immersive || session.advance !== undefined });
    showBest(store);
    save();
    look();
    music.setRunning(!host.lifecycle.paused());
  }

  function save(): void {
    if (!run || !isLive()) return;
    const { session, store } = run;
    const reach = isPlayed(run) ? "device" : "account";
    const snapshot = JSON.stringify(session.snapshot());
    if (snapshot === stored && !(isOwed && reach === "account")) return;
    const answer = store.save(session, reach);
    if (answer === "saved") {
      stored = snapshot;
      isOwed = reach === "device";
    }
    show({ save: answer });
    showBest(store);
    if (answer === "conflict") stopWith("conflict");
  }

  /**
   * A game that stops when its player looks away is saved for the account then, at its end and on
   * leaving: each of its steps would be too much for a slow line.
   */
  function isPlayed({ session, host }: OpenedRun): boolean {
    if (leaving || !session.cancelInput || host.lifecycle.paused()) return false;
    return session.canResume?.() ?? !session.completed?.();
  }

  /** The board has the whole screen: nothing that could be read stands around it until a pause. */
  function isAlone({ game, host }: OpenedRun): boolean {
    return game.layout === "immersive" && !host.lifecycle.paused();
  }

  function showBest({ best, bestSet, improved }: SoloCheckpointStore): void {
    if (!run || isAlone(run)) return;
    const { game, session } = run;
    const counted = game.best?.order === "lower" ? bestSet : game.best?.order !== "game";
    const isNew = improved || (record.get().isNew && session.completed?.() === true);
    patchStore(record, { best: counted ? best : null, isNew });
  }

  let wasOver = true;

  /** Reads anew what the screen says of the run. */
  function look(): void {
    if (!run || left) return;
    const { session, host, store } = run;
    const paused = host.lifecycle.paused();
    showBest(store);
    const completed = session.completed?.() === true;
    const presentation = view.get().status === "ready" ? module?.presentation?.() : null;
    // First the board comes to rest, and then the screen speaks of it.
    const isBusy = presentation?.isBusy?.() === true;
    const over = isBusy ? wasOver : (session.runEnded?.() ?? completed);
    if (over && !wasOver) playSteps.tell({ step: "ended", gameId, mode: "solo" });
    wasOver = over;
    show({
      paused,
      resumable: session.canResume?.() ?? !completed,
      ended: over,
    });
    if (isBusy || !presentation || state === undefined) return;
    const before = board.get();
    board.set(
      before && isAlone(run)
        ? readVoice(before, presentation, state)
        : readSoloBoard(before, presentation, state, paused),
    );
  }

  /** Nobody holds the controls any more, and the page may never be seen again. */
  function interrupt(): void {
    if (!run || !isLive()) return;
    const { lifecycle } = run.host;
    if (run.session.cancelInput) lifecycle.pause();
    else lifecycle.checkpoint();
  }

  const { document, window } = globalThis;
  const stops = [
    listenTo(document, "visibilitychange", () => {
      if (document.hidden) interrupt();
      music.setVisible(!document.hidden);
    }),
    ...["pagehide", "blur", "orientationchange"].map((name) => listenTo(window, name, interrupt)),
    ...["pointercancel", "touchcancel"].map((name) => listenTo(document, name, interrupt)),
    listenTo(window, "storage", (event) => {
      const { key } = event as StorageEvent;
      // Without a key, the whole storage was cleared.
      if (key === null || run?.store.changedInAnotherTab(key)) stopWith("conflict");
    }),
  ];
  const handlers = {
    disposed: () => left,
    run: boot,
    conflict: () => stopWith("conflict"),
    failed(error: unknown) {
      reportCrash(error, { boundary: "solo" });
      playSteps.tell({ step: "failed", gameId, mode: "solo", reason: "failed" });
      stopWith("failed");
    },
  };
  const release = holdTabLock(soloSlotKey(gameId), handlers, world.locks);

  return {
    view,
    board,
    record,
    module: () => (view.get().status === "ready" ? module : null),
    pause: () => run?.host.lifecycle.pause(),
    resume: () => run?.host.lifecycle.resume(),
    leave() {
      leaving = true;
      // The board may still hand something over.
      module?.unmount();
      run?.host.dispose();
      left = true;
      music.stop();
      release();
      for (const stop of stops) stop();
    },
  };
}
