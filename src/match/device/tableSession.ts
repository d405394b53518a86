/*
 * Runs one game table on the device, from taking the tab lock until the player leaves. Once the
 * lock lets `boot` run, mounting the board loads the rules, opens the play, then loads the board,
 * and `onReady` starts the play. Problems end in `stop`, which takes effect once and puts a
 * blocked status into the view store. The flags `left` and `stopped` are shared by these steps and
 * read through `isLive`, because the table may end while a download is still under way.
 */
import { listenTo } from "@/core/events";
import { heldSideways } from "@/core/heldSideways";
import { reportCrash } from "@/core/reportCrash";
import { createStore, patchStore, type Store } from "@/core/store";
import { holdTabLock } from "@/device/tabLock";
import type { GameHost, TableModule } from "@/runtime/contract";
import { createGameBoard } from "../loader/gameBoard";
import { PageLanguage } from "../loader/pageLanguage";
import { pageServices } from "../loader/pageServices";
import { LOAD_LIMIT_MS, withLoadTimeout } from "../loader/timeLimit";
import { playSteps } from "../playSteps";
import type { BlockedStatus, TableContext, TableKind, TablePlay, TableViewBase } from "./tableKind";
import type { TableWorld } from "./tableWorld";

export interface TableSession<View> {
  view: Pick<Store<View>, "get" | "subscribe">;
  /**
   * Null until the first board is ready, while a board is being replaced, and after the table has
   * stopped or been left.
   */
  module(): TableModule | null;
  leave(): void;
}

/** The board's container, and callbacks of its screen. */
export interface BoardPlace extends Pick<GameHost, "container" | "onExit"> {
  gameId: string;
  onRematch(): void;
}

/**
 * Locks the game for this tab, opens it, mounts its board and starts playing. Every problem ends in
 * a status, and leaves the save unchanged.
 */
export function openTableSession<Game, View extends TableViewBase>(
  kind: TableKind<Game, View>,
  { gameId, ...place }: BoardPlace,
  world: Pick<TableWorld, "locks" | "mount">,
): TableSession<View> {
  const { mode, boundary, namespace } = kind;
  const view = createStore(kind.firstView);
  let left = false;
  let stopped = false;
  // Tells the first board from its replacements: the play begins once, and later boards only cause
  // `onBoardChange`.
  let begun = false;
  let play: TablePlay | null = null;

  const isLive = () => !left && !stopped;
  const isOutOfSight = () => document.hidden || heldSideways.get();
  const show = (change: Partial<View>) => patchStore(view, change);
  const showStanding = (change: Partial<TableViewBase>) => show(change as Partial<View>);

  const board = createGameBoard(
    {
      gameId,
      boundary,
      journey: { mode },
      translationNamespace: namespace,
      // The rules load before the board, each with its own time limit.
      deadlineMs: 2 * LOAD_LIMIT_MS,
      // Stopping counts as well as leaving, so a mount still in progress is dropped.
      disposed: () => !isLive(),
      async loadEntry() {
        // A rebuilt board reuses the open play, so a language change neither reloads the rules nor
        // opens the save again.
        play ??= await openPlay();
        return play && isLive() ? play.loadBoard() : null;
      },
      host: () => play && hostOf(play),
      onReady() {
        showStanding({ status: "ready" });
        if (begun) play?.onBoardChange();
        else play?.begin();
        begun = true;
        // The page may have been hidden while `play` was still null. That event had no effect and
        // won't be repeated, so pause now.
        if (isOutOfSight()) play?.pause();
      },
      onRebuild() {
        showStanding({ status: "loading" });
        play?.onRebuild?.();
      },
      onLost: () => stop("failed"),
    },
    world.mount,
  );

  async function boot(): Promise<void> {
    const mounted = await board.mount();
    // An aborted mount isn't a failure of its own, so it must not add a "failed" status.
    if (!mounted.ok && mounted.reason !== "aborted") stop("failed");
  }

  async function openPlay(): Promise<TablePlay | null> {
    const loading = kind.load?.();
    const game = loading && (await withLoadTimeout(loading, `Rules of [${gameId}]`));
    if (!isLive()) return null;
    const opened = game ? kind.open(game, context) : "unsupported";
    if (typeof opened === "string") {
      stop(opened);
      return null;
    }
    // The first save may already have found a conflict with another tab, and stopped the table.
    if (!isLive()) opened.stop();
    // While `kind.open` runs, `play` is still null and `stop` can't reach the new play. That is
    // why it is stopped directly above.
    return opened;
  }

  const context: TableContext<View> = {
    isLive,
    view: view.get,
    show,
    // Asks for the module on each call, because a rebuild replaces it.
    presentation: () => board.module()?.presentation?.() ?? null,
    saved(save) {
      showStanding({ save });
      if (save === "conflict") stop("conflict");
    },
    stop,
    fail,
  };

  function hostOf(play: TablePlay): GameHost {
    const { onState, ...members } = play.host();
    // Later entries win, so the play's own members override the page services and the place.
    // `onState` is taken out first, or the spread would undo its wrapper.
    return Object.assign(new PageLanguage(), {
      ...pageServices(namespace),
      ...place,
      chrome: "platform",
      refreshPresentation: play.onBoardChange,
      onState: (callback) =>
        onState((state, meta) => {
          try {
            callback(state, meta);
          } catch (error) {
            // If one state can't be drawn, the game still continues.
            reportCrash(error, { boundary });
          }
        }),
      ...members,
    } satisfies Omit<GameHost, keyof PageLanguage>);
  }

  function pauseOrResume(): void {
    if (!isLive()) return;
    // Both causes are checked together: turning the device upright doesn't resume the play while
    // the page is still hidden.
    if (isOutOfSight()) play?.pause();
    else play?.resume();
  }

  function stop(status: BlockedStatus): void {
    if (!isLive()) return;
    // Set before `play.stop()`, so a nested call returns at once and the first status stays: a
    // "conflict" after "failed" changes nothing.
    stopped = true;
    play?.stop();
    showStanding({ status });
  }

  function fail(error: unknown): void {
    reportCrash(error, { boundary });
    playSteps.notify({ step: "failed", gameId, mode, reason: "failed" });
    stop("failed");
  }

  const stops = [
    listenTo(document, "visibilitychange", pauseOrResume),
    heldSideways.subscribe(pauseOrResume),
    listenTo(window, "storage", (event) => {
      const { key } = event as StorageEvent;
      // `key` is null if the whole storage was cleared.
      if (key === null || play?.changedInAnotherTab(key)) stop("conflict");
    }),
    holdTabLock(
      kind.slotKey,
      { disposed: () => left, run: boot, conflict: () => stop("conflict"), failed: fail },
      world.locks,
    ),
  ];

  return {
    view,
    // A stopped table hides its module from callers, although its board stays mounted until
    // `leave`.
    module: () => (isLive() ? board.module() : null),
    leave() {
      if (left) return;
      // The board may still send something while it unmounts, so it goes first.
      board.leave();
      // A stopped play has already received `stop`, so it isn't asked to leave as well.
      if (!stopped) play?.leave();
      // Set only now, so that a running table still counts as live while its board unmounts and
      // its play leaves.
      left = true;
      // Here `stop` is the loop's variable, which hides the function of that name.
      for (const stop of stops) stop();
    },
  };
}
