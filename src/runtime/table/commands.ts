import type { IntentAnswer, ResyncOutcome } from "../contract";
import type { GameMove } from "../rules/state";
import { clearFeedback, showError } from "./feedback";
import type { Table } from "./table";
import { hasPlayedOn } from "./turns";

/** Most answers arrive earlier, so only longer delays are mentioned to the player. */
const DELAY_MS = 1000;
const COMMAND_LAPSE_MS = 4000;

/**
 * Sends one command at a time. Taps are locked until the answering state arrives, the referee
 * refuses the command, or it times out and the table is read again.
 */
export function sendCommand(table: Table, intent: GameMove, ...age: [ms?: number]): boolean {
  const { host } = table;
  if (!host || table.pending) return false;
  table.pending = true;
  table.sentBy = table.lastPress;
  table.playedFrom = table.state;
  table.commandSeq += 1;
  const number = table.commandSeq;
  cancelLapse(table);
  table.cancelLapseTimer = table.later(DELAY_MS, () => {
    const left = COMMAND_LAPSE_MS - DELAY_MS;
    table.isLate = true;
    table.cancelLapseTimer = table.later(left, () => lapseCommand(table, number));
    table.repaint();
  });
  const answer = host.sendIntent(intent, number, ...age) as Promise<IntentAnswer> | undefined;
  if (answer) {
    table.awaitedCommand = number;
    answer.then(
      (settled) => settleCommand(table, number, settled),
      () => settleCommand(table, number, "uncertain"),
    );
  }
  return true;
}

/** Handles the referee's answer. Ignores answers to commands that are no longer awaited. */
export function settleCommand(table: Table, number: number, answer: IntentAnswer): void {
  if (!table.host || number !== table.awaitedCommand) return;
  if (answer === "uncertain") {
    lapseCommand(table, number);
    return;
  }
  table.awaitedCommand = 0;
  // If the answer contained its state, that state has already unlocked and redrawn the table.
  const isDrawn = answer === "accepted" && !table.pending;
  releaseLock(table);
  if (answer === "refused") table.onLockExpired();
  table.onSettled(answer);
  if (!isDrawn) table.repaint();
  const taps = table.keptTaps;
  table.keptTaps = [];
  // The first tap that is still valid sends its move; `keepTap` stores the later ones again.
  for (const tap of taps) tap();
}

export function releaseLock(table: Table): void {
  table.pending = false;
  cancelLapse(table);
}

function cancelLapse(table: Table): void {
  table.cancelLapseTimer();
  table.isLate = false;
}

/** Nobody knows whether the command was accepted: unlocks the table and reads it again. */
function lapseCommand(table: Table, number: number): void {
  const { host } = table;
  if (!host || number !== table.commandSeq) return;
  if (table.awaitedCommand !== 0 && table.awaitedCommand !== number) return;
  table.cancelLapseTimer();
  table.awaitedCommand = 0;
  if (!table.pending) return;
  table.pending = false;
  table.keptTaps = [];
  table.onLockExpired();
  // Commands aren't repeated automatically, so the player must be told.
  const isPlayed = hasPlayedOn(table) || table.showsAhead();
  if (!isPlayed) showError(table, "errors.unconfirmed");
  const conclude = (outcome: ResyncOutcome) => {
    // A slow answer about this move must not undo the next one.
    if (!table.host || number !== table.commandSeq) return;
    table.isLate = false;
    // The live channel may have delivered the new state first.
    const known = hasPlayedOn(table) ? "newer" : outcome;
    if (known === "newer" && !isPlayed) clearFeedback(table, "toast");
    const isLost = table.showsAhead();
    table.onSettled("uncertain", known);
    if (isLost) showError(table, "errors.unconfirmed");
    table.repaint();
  };
  if (host.resync) host.resync().then(conclude, () => conclude("failed"));
  else conclude("failed");
}
