import type { IntentAnswer, ResyncOutcome } from "../contract";
import type { GameMove } from "../rules/state";
import { clearFeedback, showError } from "./feedback";
import type { Table } from "./table";
import { hasPlayedOn } from "./turns";

/** Most answers come before that, and nothing needs to be said. */
const DELAY_MS = 1000;
const COMMAND_LAPSE_MS = 4000;

/**
 * One command at a time: taps are locked until the state that answers it arrives, the referee
 * refuses it, or it lapses and the table is read again.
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
    table.isDelayed = true;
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

/** Takes the referee's answer; one to a command that is no longer awaited changes nothing. */
export function settleCommand(table: Table, number: number, answer: IntentAnswer): void {
  if (!table.host || number !== table.awaitedCommand) return;
  if (answer === "uncertain") {
    lapseCommand(table, number);
    return;
  }
  table.awaitedCommand = 0;
  // The answer brought its state, which was drawn for an open table. Else a newer one came first.
  const isDrawn = answer === "accepted" && !table.pending;
  releaseLock(table);
  if (answer === "refused") table.onLockExpired();
  table.onSettled(answer);
  if (!isDrawn) table.repaint();
  const taps = table.keptTaps;
  table.keptTaps = [];
  // The first one that still means something is sent; those after it are kept again.
  for (const tap of taps) tap();
}

export function releaseLock(table: Table): void {
  table.pending = false;
  cancelLapse(table);
}

function cancelLapse(table: Table): void {
  table.cancelLapseTimer();
  table.isDelayed = false;
}

/** Nobody knows what became of the command: unlocks the table and reads it again. */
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
  // Nothing is sent again by itself: whoever is on turn has to know.
  const isPlayed = hasPlayedOn(table) || table.showsAhead();
  if (!isPlayed) showError(table, "errors.unconfirmed");
  const conclude = (outcome: ResyncOutcome) => {
    // What a slow answer says of this move must not take back the one that has followed.
    if (!table.host || number !== table.commandSeq) return;
    table.isDelayed = false;
    // The live channel may have brought it first.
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
