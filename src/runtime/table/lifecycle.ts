import type {
  GameEvent,
  GameHost,
  SoundSetting,
  StateMeta,
  TablePresence,
  Unsubscribe,
} from "../contract";
import { wakeBoard } from "../engine/wake";
import type { GameState } from "../rules/state";
import { watchDrawingContext } from "./boardBox";
import { releaseLock, settleCommand } from "./commands";
import { showMissedTurns } from "./feedback";
import { paintClock, settleUrgency } from "./followClock";
import { lateLayers } from "./layers";
import { buildLayout } from "./layout";
import { settleResult } from "./results";
import type { Table } from "./table";
import { changeBetween, hasPlayedOn } from "./turns";

interface MountedTable extends Table {
  renderPresence(presence: TablePresence): void;
  applySound(sound: SoundSetting): void;
}

/** Builds the table in the host's container and subscribes to the host. */
export function mountTable(table: MountedTable, host: GameHost): void {
  table.host = host;
  table.cfg = table.shellConfig();
  table.viewportHeight = 0;
  lateLayers.get()?.noteLayerChange();
  const root = (host.container.ownerDocument ?? document).createElement("div");
  root.dir = host.dir;
  root.className = "qeb-game qeb-host";
  if (host.chrome === "platform") root.classList.add("qeb-host--platform");
  table.root = root;
  host.container.append(root);
  buildLayout(table, host);
  table.listen(root, "click", ({ target }) => handleTableClick(table, target));
  table.listen(root, "keydown", (event) => {
    lateLayers.get()?.handleKey(table, event as KeyboardEvent);
  });
  const firstAndPassive = { capture: true, passive: true };
  const onPress = (event: Event) => lateLayers.get()?.notePress(table, event as PointerEvent);
  table.listen(table.doc(), "pointerdown", onPress, firstAndPassive);
  // Keys, scripts and screen readers act without a press. `detail` is 0 then.
  const onOtherInput = (event: Event) => {
    if ((event as UIEvent).detail === 0) table.lastPress = null;
  };
  for (const type of ["keydown", "click"]) {
    table.listen(table.doc(), type, onOtherInput, firstAndPassive);
  }
  table.game = table.createGame(table.els.board!, Object.keys(table.cfg.sfxFiles));
  watchDrawingContext(table);
  paintClock(table);
  subscribe(table, host);
}

function handleTableClick(table: Table, target: EventTarget | null): void {
  const { host } = table;
  if (!host || !(target instanceof Element)) return;
  if (target.closest('[data-action="rematch"]')) host.onRematch?.();
  else if (target.closest('[data-action="home"]')) host.onExit();
  else if (table.state && !lateLayers.get()?.hitsNewButton(table, target))
    table.handleClick(target);
}

function subscribe(table: MountedTable, host: GameHost): void {
  // The first delivery may already unmount the table.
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

function receiveState(table: Table, state: GameState, meta: StateMeta): void {
  table.deadline = meta.deadline ?? null;
  table.phaseDeadline = meta.phaseDeadline ?? null;
  if (meta.turnSeconds) table.turnMs = meta.turnSeconds * 1000;
  if (meta.clockOffsetMs !== undefined) table.clockOffsetMs = meta.clockOffsetMs;
  const awaited = table.awaitedCommand;
  const isAnswered = awaited === meta.answers;
  if (awaited === 0 || isAnswered) releaseLock(table);
  table.inputErrors = 0;
  // Announcements that came during an animation haven't been read out yet.
  const isNew = changeBetween(table.state, state) !== "repeated";
  if (isNew && !table.isMoving()) table.spoken = [];
  const spoken = table.feedbackTimers.get("toast");
  if (!drawState(table, state, meta)) return;
  showMissedTurns(table, meta.missedTurns, spoken !== table.feedbackTimers.get("toast"));
  afterDelivery(table);
  if (awaited === 0) return;
  if (isAnswered || hasPlayedOn(table)) settleCommand(table, awaited, "accepted");
}

/** If the first state can't be drawn, there is no board. Later errors leave the last drawing. */
function drawState(table: Table, state: GameState, meta: StateMeta): boolean {
  const { host, state: shown } = table;
  try {
    table.handleState(state, meta);
    return true;
  } catch (error) {
    if (shown || !host?.onBoardFailure) throw error;
    host.onBoardFailure(error);
    return false;
  }
}

function receiveEvent(table: Table, event: GameEvent): void {
  wakeBoard(table.game);
  table.handleEvent(event);
  afterDelivery(table);
}

function afterDelivery(table: Table): void {
  settleResult(table);
  settleUrgency(table);
  paintClock(table);
}

/** Stops everything that the table has started, and removes its game and its elements. */
export function unmountTable(table: Table): void {
  end(() => table.onDispose());
  table.isLate = false;
  table.feedbackTimers.clear();
  table.feedbackDismissals.clear();
  table.timerFill = null;
  table.phaseClockPaint = "";
  table.phaseDeadline = null;
  while (table.unsubscribers.length > 0) end(table.unsubscribers.shift()!);
  table.canvas = null;
  table.contextLost = false;
  table.game?.destroy(true);
  table.game = null;
  table.root?.remove();
  table.root = null;
  table.host = null;
  table.awaitedCommand = 0;
  table.keptTaps = [];
  table.lastPress = null;
  table.sentBy = null;
  table.sawUnfinished = false;
  table.resultDecided = false;
  table.urgencyMine = false;
  table.urgencyArmed = false;
}

/** An error in a game's cleanup must not keep its canvas, timers and subscriptions alive. */
function end(stop: () => void): void {
  try {
    stop();
  } catch (error) {
    reportError(error);
  }
}
