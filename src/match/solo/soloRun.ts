import { systemClock } from "@/core/clock";
import { listenTo } from "@/core/events";
import { readStoredJson, writeStoredJson } from "@/core/storage";
import { patchStore, type Store } from "@/core/store";
import type { CheckpointStore } from "@/device/checkpoints/checkpointStore";
import { openSoloStore } from "@/device/checkpoints/soloCheckpointStore";
import { translate } from "@/i18n/translation";
import type { SoloLifecycle } from "@/runtime/contract";
import type { SoloGame, SoloSession } from "@/runtime/solo/soloGame";
import { createSoloHost } from "@/runtime/solo/soloHost";
import type { TableContext, TablePlay } from "../device/tableKind";
import { createTableTime } from "../device/tableTime";
import type { TableWorld } from "../device/tableWorld";
import { playSteps } from "../playSteps";
import { createMusicLoop } from "./musicLoop";
import { readSoloBoard, readVoice, type SoloBoard } from "./soloBoard";
import type { SoloRecord, SoloView } from "./soloView";

export interface SoloRun extends TablePlay {
  lifecycle: SoloLifecycle;
}

interface RunSetting {
  gameId: string;
  /** The day number of the daily puzzle; null in free play. */
  date: number | null;
  fresh: boolean;
  onDialog(open: boolean): void;
}

/** What the screen shows besides `SoloView`. */
interface Shown {
  board: Store<SoloBoard | null>;
  record: Store<SoloRecord>;
}

/** Returns null if the save can't be used. */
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
  const time = createTableTime(systemClock);
  const host = createSoloHost(session, save, (paused) => {
    music.setRunning(!paused);
    updateView();
  });
  const { lifecycle, simulation } = host;
  const isCompleted = () => session.completed?.() === true;
  const isOver = () => session.runEnded?.() ?? isCompleted();
  const isBusy = () => table.presentation()?.isBusy?.() === true;
  const isResumable = () => session.canResume?.() ?? !isCompleted();
  /** The state last sent to the board. */
  let state: unknown;
  let wasOver = true;
  let leaving = false;
  const { order = "higher" } = game.best ?? {};
  const bestBefore = bestBeforeRun();
  /**
   * The last stored snapshot; an unchanged run isn't saved again. Merely opening a run must not
   * save it either: another device may have continued it meanwhile.
   */
  let stored = fresh ? null : JSON.stringify(session.snapshot());
  /** The latest save is only on this device, not in the account yet. */
  let isAccountSaveDue = false;

  if (isImmersive && store.restored === "restored" && isResumable()) lifecycle.pause();
  table.show({ pausable: isImmersive || session.advance !== undefined });
  showBest();
  save();
  updateView();
  music.setRunning(!lifecycle.paused());

  function save(): void {
    if (!table.isLive()) return;
    const reach = isRealTimePlay() ? "device" : "account";
    const snapshot = JSON.stringify(session.snapshot());
    if (snapshot === stored && !(isAccountSaveDue && reach === "account")) return;
    const answer = store.save(session, reach);
    if (answer === "saved") {
      stored = snapshot;
      isAccountSaveDue = reach === "device";
    }
    showBest();
    table.saved(answer);
  }

  /**
   * While a real-time game is being played, it's saved on this device only. The account gets it on
   * pause, at the end and on leaving: uploading each step would overload a slow connection.
   */
  function isRealTimePlay(): boolean {
    return !leaving && !!session.cancelInput && !lifecycle.paused() && isResumable();
  }

  /** An immersive game covers the screen until it's paused: no text around the board is visible. */
  function coversScreen(): boolean {
    return isImmersive && !lifecycle.paused();
  }

  function showBest(): void {
    // The record changes only after the move's animation has finished.
    if (coversScreen() || isBusy()) return;
    const { best, bestSet } = store;
    const counted = order === "lower" ? bestSet : order === "higher";
    const isNew =
      order === "lower"
        ? isCompleted() && (bestBefore === null || session.score() < bestBefore)
        : order === "higher" && isOver() && session.score() > (bestBefore ?? 0);
    patchStore(shown.record, { best: counted ? best : null, isNew });
  }

  /**
   * The best result of earlier runs. A restored run may have set the stored one itself, so the
   * earlier one is kept separately, on this device.
   */
  function bestBeforeRun(): number | null {
    const key = `tarnivo.bestBefore.${store.key}`;
    const isCounted = order === "higher" || isCompleted();
    if (store.restored === "restored" && isCounted && session.score() === store.best) {
      return readStoredJson<number | null>(key, null);
    }
    const best = order === "lower" && !store.bestSet ? null : store.best;
    writeStoredJson(key, best);
    return best;
  }

  /** Updates everything that the screen shows of the run. */
  function updateView(): void {
    if (!table.isLive()) return;
    const paused = lifecycle.paused();
    showBest();
    const presentation = table.presentation();
    // The screen reports the end only after the board's animations have finished.
    const busy = isBusy();
    const over = busy ? wasOver : isOver();
    if (over && !wasOver) playSteps.notify({ step: "ended", gameId, mode: "solo" });
    wasOver = over;
    table.show({ paused, resumable: isResumable(), ended: over });
    const before = shown.board.get();
    const text = (busy && presentation?.meanwhile?.()) || null;
    // No alerts or tips while the end is still being animated.
    if (busy && before && (text || isOver()) && !isImmersive) {
      shown.board.set({ ...before, text, alert: false, isDone: false, tip: null });
    }
    if (busy || !presentation || state === undefined) return;
    shown.board.set(
      before && coversScreen()
        ? readVoice(before, presentation, state)
        : readSoloBoard(before, presentation, state, paused),
    );
  }

  /**
   * The player may have let go of the controls, and the page may never become visible again: pause
   * or save now.
   */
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
      now: time.now,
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
      host.onState((next) => {
        state = next;
        // The board must receive the state before `updateView` reads its texts.
        queueMicrotask(updateView);
      });
    },
    onBoardChange: () => queueMicrotask(updateView),
    onRebuild() {
      interrupt();
      onDialog(false);
    },
    pause() {
      time.hold(true);
      interrupt();
      music.setVisible(false);
    },
    resume() {
      time.hold(false);
      music.setVisible(true);
    },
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
