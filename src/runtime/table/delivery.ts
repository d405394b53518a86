/*
 * Connects a table to its host. A delivered state first updates the clock data and the command
 * lock and then reaches `handleState`, while an event goes straight to `handleEvent`. Both paths
 * end in `afterDelivery`. Presence and sound settings bypass it.
 */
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
import { paintClock } from "./clock";
import { releaseLock, settleCommand } from "./commands";
import { settleResult } from "./resultCue";
import type { Table } from "./table";
import { settleUrgency } from "./urgency";

/** Takes everything that the host tells, from now until the table ends. */
export function subscribe(table: Table, host: GameHost): void {
  // A first delivery may already end the table.
  const keep = (unsubscribe: Unsubscribe | undefined) => {
    if (!unsubscribe) return;
    if (table.host === host) table.unsubscribers.push(unsubscribe);
    else unsubscribe();
  };
  keep(host.onState((state, meta) => receiveState(table, state as GameState, meta)));
  keep(host.onEvent((event) => receiveEvent(table, event)));
  keep(host.onPresence?.((presence) => renderPresence(table, presence)));
  keep(host.onSound?.((sound) => applySound(table, sound)));
  const lifecycle = host.soloLifecycle ?? host.simulation;
  keep(lifecycle?.onPause((paused) => table.onSoloPause(paused)));
}

export function renderPresence(table: Table, presence: TablePresence): void {
  table.presence = presence;
  table.dress?.renderStatus();
}

export function applySound({ game }: Table, { enabled, volume }: SoundSetting): void {
  const sound = game?.sound;
  if (!sound) return;
  try {
    sound.mute = !enabled;
    // Clamped to 0 through 1, so 1.4 becomes 1.
    sound.volume = Math.min(Math.max(volume, 0), 1);
  } catch {
    // A sound system that is closing takes no settings.
  }
}

function receiveState(table: Table, state: GameState, meta: StateMeta): void {
  table.deadline = meta.deadline ?? null;
  table.phaseDeadline = meta.phaseDeadline ?? null;
  // Without `turnSeconds` the previous length stays, whereas a missing deadline above clears the
  // old one.
  if (meta.turnSeconds) table.turnMs = meta.turnSeconds * 1000;
  if (meta.clockOffsetMs !== undefined) table.clockOffsetMs = meta.clockOffsetMs;
  const awaited = table.awaitedCommand;
  const answered = awaited !== 0 && awaited === meta.answers;
  // With command 7 awaited, a state answering 7 unlocks before it is drawn; any other leaves the
  // lock to `handleState`.
  if (answered || awaited === 0) releaseLock(table);
  table.inputErrors = 0;
  wakeBoard(table.game);
  table.handleState(state, meta);
  afterDelivery(table);
  // Comes after drawing, so that kept taps meet the new state. `settleCommand` ignores the number
  // if `handleState` has made the table await another command.
  if (answered) settleCommand(table, awaited, "accepted");
}

function receiveEvent(table: Table, event: GameEvent): void {
  wakeBoard(table.game);
  table.handleEvent(event);
  afterDelivery(table);
}

function afterDelivery(table: Table): void {
  settleResult(table);
  // Precedes painting, because the countdown warns only while `urgencyMine` is set.
  settleUrgency(table);
  paintClock(table);
}
