import type { IntentAnswer, ResyncOutcome } from "../contract";
import type { GameMove } from "../rules/state";
import { clearFeedback, showError } from "./feedback";
import type { Table } from "./table";
import { hasPlayedOn } from "./turns";

/** Most answers arrive earlier, so only longer delays are mentioned to the player. */
export const DELAY_MS = 1000;
const COMMAND_LAPSE_MS = 4000;

/**
 * Sends one command at a time. Taps are locked until a state contains the move, the referee refuses
 * the command, or it times out and the table is read again.
 */
export function sendCommand(table: Table, intent: GameMove, ...age: [ms?: number]): boolean {
  const { host } = table;
  if (!host || table.pending) return false;
  table.pending = true;
  table.sentBy = table.lastPress;
  table.sentAt = performance.now();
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
  // While the table is being read, only the reading can prove that the command was lost.
  if (answer !== "accepted" && table.isReading) return;
  if (answer === "uncertain") {
    lapseCommand(table, number, true);
    return;
  }
  table.awaitedCommand = 0;
  // If the answer contained its state, that state has already unlocked and redrawn the table.
  const isDrawn = answer === "accepted" && !table.pending;
  releaseLock(table);
  if (answer === "refused") table.onLockExpired();
  table.onSettled(answer);
  if (!isDrawn) table.repaint();
  playKeptTaps(table);
}

/** The first tap that is still valid sends its move; `keepTap` stores the later ones again. */
function playKeptTaps(table: Table): void {
  const taps = table.keptTaps;
  table.keptTaps = [];
  for (const tap of taps) tap();
}

export function releaseLock(table: Table): void {
  table.pending = false;
  table.isReading = false;
  cancelLapse(table);
}

function cancelLapse(table: Table): void {
  table.cancelLapseTimer();
  table.isLate = false;
}

/**
 * Nobody knows whether the command was accepted, so the table is read again. Until then it stays
 * locked if the board or a queued tap already builds on the command.
 *
 * `isEarly`: the connection failed before the command timed out. Until it does, the move stays on
 * the board, and the player is told nothing: the reading usually ends in time.
 */
function lapseCommand(table: Table, number: number, isEarly = false): void {
  const { host } = table;
  if (!host || number !== table.commandSeq) return;
  const isReading = table.pending && (isEarly || table.showsAhead() || table.keptTaps.length > 0);
  table.isReading = isReading;
  if (!isReading) table.awaitedCommand = 0;
  if (!table.pending) return;
  if (!isReading) {
    giveUp(table);
    table.repaint();
  }
  const conclude = (outcome: ResyncOutcome) => {
    // A slow answer about this move must not undo the next one.
    if (!table.host || number !== table.commandSeq || table.isReading !== isReading) return;
    // The state alone tells: a newer one can be due to others.
    const isCounted = hasPlayedOn(table);
    if (isCounted && !isReading) clearFeedback(table, "toast");
    if (isReading && !isCounted) giveUp(table);
    table.awaitedCommand = 0;
    releaseLock(table);
    const known = isCounted ? "newer" : outcome === "newer" ? "unchanged" : outcome;
    table.onSettled("uncertain", known);
    table.repaint();
    playKeptTaps(table);
  };
  if (host.resync) host.resync().then(conclude, () => conclude("failed"));
  else conclude("failed");
}

/** Unlocks the table. Commands aren't repeated automatically, so the player must be told. */
function giveUp(table: Table): void {
  releaseLock(table);
  table.keptTaps = [];
  table.onLockExpired();
  showError(table, "errors.unconfirmed");
}
