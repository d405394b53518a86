import type { GameEvent, GameHost, StateMeta, Unsubscribe } from "../contract";
import { wakeBoard } from "../engine/wake";
import type { GameState } from "../rules/state";
import type { BaseGameModule } from "./baseGameModule";
import { forgetCanvas, watchBoardBox, watchDrawingContext } from "./boardBox";
import { paintClock, stopClock } from "./clock";
import { cancelLapse } from "./commands";
import { buildLayout } from "./layout";
import { disarmResign } from "./resign";

/** Builds the table in the host's container and subscribes to everything the host tells. */
export function mountTable(table: BaseGameModule, host: GameHost): void {
  table.host = host;
  table.cfg = table.shellConfig();
  table.viewportHeight = 0;
  const root = (host.container.ownerDocument ?? document).createElement("div");
  root.dir = host.dir;
  root.className = "qeb-game qeb-host";
  if (host.chrome === "platform") root.classList.add("qeb-host--platform");
  table.root = root;
  host.container.append(root);
  buildLayout(table, host);
  root.addEventListener("click", table.onClick);
  root.addEventListener("keydown", table.onKeyDown);
  root.addEventListener("pointerdown", table.acknowledgeFeedback, { capture: true, passive: true });
  table.game = table.createGame(table.els.board!, Object.keys(table.cfg.sfxFiles));
  watchDrawingContext(table);
  watchBoardBox(table);
  paintClock(table);
  subscribe(table, host);
}

function subscribe(table: BaseGameModule, host: GameHost): void {
  // A first delivery may already end the table.
  const keep = (unsubscribe: Unsubscribe | undefined) => {
    if (!unsubscribe) return;
    if (table.host === host) table.unsubscribers.push(unsubscribe);
    else unsubscribe();
  };
  keep(host.onState((state, meta) => receiveState(table, state as GameState, meta)));
  keep(host.onEvent((event) => receiveEvent(table, event)));
  keep(host.onPresence?.((presence) => table.renderPresence(presence)));
  keep(host.onSound?.((sound) => table.applySound(sound)));
  const lifecycle = host.soloLifecycle ?? host.simulation;
  keep(lifecycle?.onPause((paused) => table.onSoloPause(paused)));
}

function receiveState(table: BaseGameModule, state: GameState, meta: StateMeta): void {
  table.deadline = meta.deadline ?? null;
  table.phaseDeadline = meta.phaseDeadline ?? null;
  if (meta.turnSeconds) table.turnMs = meta.turnSeconds * 1000;
  if (meta.clockOffsetMs !== undefined) table.clockOffsetMs = meta.clockOffsetMs;
  const awaited = table.awaitedCommand;
  const answered = awaited !== 0 && awaited === meta.answers;
  if (answered || awaited === 0) table.releaseLock();
  table.inputErrors = 0;
  wakeBoard(table.game);
  table.handleState(state, meta);
  afterDelivery(table);
  if (answered) table.settle(awaited, "accepted");
}

function receiveEvent(table: BaseGameModule, event: GameEvent): void {
  wakeBoard(table.game);
  table.handleEvent(event);
  afterDelivery(table);
}

function afterDelivery(table: BaseGameModule): void {
  table.settleResult();
  table.settleUrgency();
  paintClock(table);
}

/** Ends everything the table began: timers, subscriptions, listeners, its game and its elements. */
export function unmountTable(table: BaseGameModule): void {
  try {
    table.onDispose();
  } catch (error) {
    // A game's own fault must not keep its canvas, timers and subscriptions alive.
    reportError(error);
  }
  for (const timer of table.feedbackTimers.values()) clearTimeout(timer);
  cancelLapse(table);
  disarmResign(table);
  table.feedbackTimers.clear();
  table.feedbackDismissals.clear();
  stopClock(table);
  table.timerFill = null;
  table.phaseClockPaint = "";
  table.phaseDeadline = null;
  for (const unsubscribe of table.unsubscribers.splice(0)) unsubscribe();
  forgetCanvas(table);
  table.boardObserver?.disconnect();
  table.boardObserver = null;
  table.game?.destroy(true);
  table.game = null;
  const { root } = table;
  root?.removeEventListener("click", table.onClick);
  root?.removeEventListener("keydown", table.onKeyDown);
  root?.removeEventListener("pointerdown", table.acknowledgeFeedback, { capture: true });
  root?.remove();
  table.root = null;
  table.host = null;
  table.awaitedCommand = 0;
  table.sawUnfinished = false;
  table.resultDecided = false;
  table.urgencyMine = false;
  table.urgencyArmed = false;
}
