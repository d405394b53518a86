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
import type { BlockedStatus, TableContext, TableKind, TablePlay, TableStanding } from "./tableKind";
import type { TableWorld } from "./tableWorld";

/** One game that this device referees, from its opening until the screen leaves. */
export interface TableSession<View> {
  view: Pick<Store<View>, "get" | "subscribe">;
  /** The game's board, while it stands. */
  module(): TableModule | null;
  leave(): void;
}

/** Where the board is, and what it may ask of its screen. */
export interface BoardPlace extends Pick<GameHost, "container" | "onExit"> {
  gameId: string;
  onRematch(): void;
}

/**
 * Takes the table for this tab, opens its game, mounts its board and lets the play begin. Whatever
 * goes wrong ends in a status; the save stays as it was.
 */
export function openTableSession<Game, View extends TableStanding>(
  kind: TableKind<Game, View>,
  { gameId, ...place }: BoardPlace,
  world: Pick<TableWorld, "locks" | "mount">,
): TableSession<View> {
  const { mode, boundary, namespace } = kind;
  const view = createStore(kind.firstView);
  let left = false;
  let stopped = false;
  let begun = false;
  let play: TablePlay | null = null;

  const isLive = () => !left && !stopped;
  const show = (change: Partial<View>) => patchStore(view, change);
  const showStanding = (change: Partial<TableStanding>) => show(change as Partial<View>);

  const board = createGameBoard(
    {
      gameId,
      boundary,
      journey: { mode },
      translationNamespace: namespace,
      // First what referees the game, then its board.
      deadlineMs: 2 * LOAD_LIMIT_MS,
      disposed: () => !isLive(),
      async loadEntry() {
        play ??= await openPlay();
        return play && isLive() ? play.loadBoard() : null;
      },
      host: () => play && hostOf(play),
      onStands() {
        showStanding({ status: "ready" });
        if (begun) play?.look();
        else play?.begin();
        begun = true;
        if (heldSideways.get()) play?.pause();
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
    // Its first save may have found another tab there.
    if (!isLive()) opened.stop();
    return opened;
  }

  const context: TableContext<View> = {
    isLive,
    view: view.get,
    show,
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
    return Object.assign(new PageLanguage(), {
      ...pageServices(namespace),
      ...place,
      chrome: "platform",
      refreshPresentation: play.look,
      onState: (callback) =>
        onState((state, meta) => {
          try {
            callback(state, meta);
          } catch (error) {
            // One state that cannot be drawn must not hold up the game.
            reportCrash(error, { boundary });
          }
        }),
      ...members,
    } satisfies Omit<GameHost, keyof PageLanguage>);
  }

  /** Nothing goes on where nobody can look at the board. */
  function lookAway(): void {
    if (!isLive()) return;
    if (document.hidden || heldSideways.get()) play?.pause();
    else play?.resume();
  }

  function stop(status: BlockedStatus): void {
    if (!isLive()) return;
    stopped = true;
    play?.stop();
    showStanding({ status });
  }

  function fail(error: unknown): void {
    reportCrash(error, { boundary });
    playSteps.tell({ step: "failed", gameId, mode, reason: "failed" });
    stop("failed");
  }

  const stops = [
    listenTo(document, "visibilitychange", lookAway),
    heldSideways.subscribe(lookAway),
    listenTo(window, "storage", (event) => {
      const { key } = event as StorageEvent;
      // Without a key, the whole storage was cleared.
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
    module: () => (isLive() ? board.module() : null),
    leave() {
      if (left) return;
      // The board may still hand something over.
      board.leave();
      if (!stopped) play?.leave();
      left = true;
      for (const stop of stops) stop();
    },
  };
}
