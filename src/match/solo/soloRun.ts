import { listenTo } from "@/core/events";
import { patchStore, type Store } from "@/core/store";
import type { CheckpointStore } from "@/device/checkpoints/checkpointStore";
import { openSoloStore } from "@/device/checkpoints/soloCheckpointStore";
import { translate } from "@/i18n/translation";
import type { SoloLifecycle } from "@/runtime/contract";
import type { SoloGame, SoloSession } from "@/runtime/solo/soloGame";
import { createSoloHost } from "@/runtime/solo/soloHost";
import type { TableContext, TablePlay } from "../device/tableKind";
import type { TableWorld } from "../device/tableWorld";
import { playSteps } from "../playSteps";
import { createMusicLoop } from "./musicLoop";
import { readSoloBoard, readVoice, type SoloBoard } from "./soloBoard";
import type { SoloRecord, SoloView } from "./soloView";

/** One run of a game played alone, from its save until the screen leaves. */
export interface SoloRun extends TablePlay {
  lifecycle: SoloLifecycle;
}

interface RunSetting {
  gameId: string;
  /** The daily puzzle of this day; null for free play. */
  date: number | null;
  /** A new run in place of the saved one. */
  fresh: boolean;
  onDialog(open: boolean): void;
}

/** What the screen shows beside `SoloView`. */
interface Shown {
  board: Store<SoloBoard | null>;
  record: Store<SoloRecord>;
}

/** Null when the save cannot be used. */
export function openRun(
  game: SoloGame,
  table: TableContext<SoloView>,
  shown: Shown,
  setting: RunSetting,
  { storage, now }: Pick<TableWorld, "storage"> & { now(): number },
): SoloRun | null {
  const { layout, pausePrompt, best, daily, freeRestart } = game;
  const store = openSoloStore(game, storage, setting.date, now);
  const session = setting.fresh ? store.fresh() : store.restore();
  table.show({ game: { layout, pausePrompt, best, daily, freeRestart } });
  return session && playRun(game, session, store, table, shown, setting);
}

function playRun(
  game: SoloGame,
  session: SoloSession,
  store: CheckpointStore<SoloSession>,
  table: TableContext<SoloView>,
  shown: Shown,
  { gameId, fresh, onDialog }: RunSetting,
): SoloRun {
  const isImmersive = game.layout === "immersive";
  const music = createMusicLoop();
  const host = createSoloHost(session, save, (paused) => {
    music.setRunning(!paused);
    look();
  });
  const { lifecycle, simulation } = host;
  const isCompleted = () => session.completed?.() === true;
  const isOver = () => session.runEnded?.() ?? isCompleted();
  const isBusy = () => table.presentation()?.isBusy?.() === true;
  const isResumable = () => session.canResume?.() ?? !isCompleted();
  /** The state that the board was given last. */
  let state: unknown;
  let wasOver = true;
  let leaving = false;
  /**
   * The run as it is stored: what has not changed since is not written again. To look at a run is not to
   * go on with it, as another device may have done meanwhile.
   */
  let stored = fresh ? null : JSON.stringify(session.snapshot());
  /** The account has not heard of the latest save. */
  let isOwed = false;

  if (isImmersive && store.restored === "restored" && isResumable()) lifecycle.pause();
  table.show({ pausable: isImmersive || session.advance !== undefined });
  showBest();
  save();
  look();
  music.setRunning(!lifecycle.paused());

  function save(): void {
    if (!table.isLive()) return;
    const reach = isPlayed() ? "device" : "account";
    const snapshot = JSON.stringify(session.snapshot());
    if (snapshot === stored && !(isOwed && reach === "account")) return;
    const answer = store.save(session, reach);
    if (answer === "saved") {
      stored = snapshot;
      isOwed = reach === "device";
    }
    showBest();
    table.saved(answer);
  }

  /**
   * A game that stops when its player looks away is saved for the account then, at its end and on
   * leaving: each of its steps would be too much for a slow line.
   */
  function isPlayed(): boolean {
    return !leaving && !!session.cancelInput && !lifecycle.paused() && isResumable();
  }

  /** The board has the whole screen: nothing that could be read stands around it until a pause. */
  function isAlone(): boolean {
    return isImmersive && !lifecycle.paused();
  }

  function showBest(): void {
    // What a move has brought is counted when it has been seen.
    if (isAlone() || isBusy()) return;
    const { best, bestSet, improved } = store;
    const { order = "higher" } = game.best ?? {};
    const counted = order === "lower" ? bestSet : order === "higher";
    const isHighest = order === "higher" && best > 0 && isOver() && session.score() === best;
    const isNew = improved || isHighest || (shown.record.get().isNew && isCompleted());
    patchStore(shown.record, { best: counted ? best : null, isNew });
  }

  /** Reads anew what the screen says of the run. */
  function look(): void {
    if (!table.isLive()) return;
    const paused = lifecycle.paused();
    showBest();
    const presentation = table.presentation();
    // First the board comes to rest, and then the screen speaks of it.
    const busy = isBusy();
    const over = busy ? wasOver : isOver();
    if (over && !wasOver) playSteps.tell({ step: "ended", gameId, mode: "solo" });
    wasOver = over;
    table.show({ paused, resumable: isResumable(), ended: over });
    const before = shown.board.get();
    const passing = busy ? presentation?.meanwhile?.() : null;
    // Nothing is to be done while the end is being watched.
    if (busy && before && (passing || isOver()) && !isImmersive) {
      const { text = null } = passing ?? {};
      shown.board.set({ ...before, text, alert: false, isDone: false, tip: null });
    }
    if (busy || !presentation || state === undefined) return;
    shown.board.set(
      before && isAlone()
        ? readVoice(before, presentation, state)
        : readSoloBoard(before, presentation, state, paused),
    );
  }

  /** Nobody holds the controls any more, and the page may never be seen again. */
  function interrupt(): void {
    if (!table.isLive()) return;
    if (session.cancelInput) lifecycle.pause();
    else lifecycle.checkpoint();
  }

  const stops = [
    ...["pagehide", "blur", "orientationchange"].map((name) => listenTo(window, name, interrupt)),
    ...["pointercancel", "touchcancel"].map((name) => listenTo(document, name, interrupt)),
    music.stop,
  ];
  const stopAll = () => {
    for (const stop of stops) stop();
  };

  return {
    lifecycle,
    loadBoard: async () => ({ default: game.client }),
    host: () => ({
      mode: "solo",
      match: {
        id: `solo:${gameId}`,
        gameId,
        myPlayerId: 1,
        players: [{ id: 1, seat: 0, name: translate("solo.you") }],
      },
      sendIntent: async (intent, commandSeq) => host.sendIntent(intent, commandSeq),
      onState: host.onState,
      onEvent: () => () => {},
      soloLifecycle: lifecycle,
      ...(simulation && { simulation }),
      setMusic: music.choose,
      dialogChanged: onDialog,
      onBoardFailure: table.fail,
    }),
    begin() {
      // After the board, which is to know the state before it speaks of it.
      host.onState((next) => {
        state = next;
        look();
      });
    },
    look: () => queueMicrotask(look),
    onRebuild() {
      interrupt();
      onDialog(false);
    },
    pause() {
      interrupt();
      music.setVisible(false);
    },
    resume: () => music.setVisible(true),
    changedInAnotherTab: (storageKey) => store.changedInAnotherTab(storageKey),
    stop() {
      host.block();
      stopAll();
    },
    leave() {
      leaving = true;
      onDialog(false);
      host.dispose();
      stopAll();
    },
  };
}
