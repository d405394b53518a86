import type { IntentAnswer, ResyncOutcome } from "../contract";
import type { GameMove } from "../rules/state";
import type { BaseGameModule } from "./baseGameModule";

const COMMAND_LAPSE_MS = 4000;

/**
 * One command at a time: taps are locked until the state that answers it arrives, the referee
 * refuses it, or it lapses and the table is read again.
 */
export function sendCommand(table: BaseGameModule, intent: GameMove): boolean {
  const { host } = table;
  if (!host || table.pending) return false;
  table.pending = true;
  table.commandSeq += 1;
  const number = table.commandSeq;
  cancelLapse(table);
  table.pendingTimer = setTimeout(() => table.lapse(number), COMMAND_LAPSE_MS);
  const answer = host.sendIntent(intent, number) as Promise<IntentAnswer> | undefined;
  if (answer) {
    table.awaitedCommand = number;
    answer.then(
      (settled) => table.settle(number, settled),
      () => table.settle(number, "uncertain"),
    );
  }
  return true;
}

/** Takes the referee's answer; one to a command that is no longer awaited changes nothing. */
export function settleCommand(table: BaseGameModule, number: number, answer: IntentAnswer): void {
  if (!table.host || number !== table.awaitedCommand) return;
  if (answer === "uncertain") {
    table.lapse(number);
    return;
  }
  table.awaitedCommand = 0;
  table.releaseLock();
  table.concluded(answer);
}

/** Nobody knows what became of the command: unlocks the table and reads it again. */
export function lapseCommand(table: BaseGameModule, number: number): void {
  const { host } = table;
  if (!host || number !== table.commandSeq) return;
  if (table.awaitedCommand !== 0 && table.awaitedCommand !== number) return;
  cancelLapse(table);
  table.awaitedCommand = 0;
  if (!table.pending) return;
  table.pending = false;
  table.onLockExpired();
  const conclude = (outcome: ResyncOutcome) => {
    if (table.host) table.concluded("uncertain", outcome);
  };
  if (host.resync) host.resync().then(conclude, () => conclude("failed"));
  else conclude("failed");
}

export function unlock(table: BaseGameModule): void {
  table.pending = false;
  cancelLapse(table);
}

export function cancelLapse(table: BaseGameModule): void {
  if (table.pendingTimer !== null) clearTimeout(table.pendingTimer);
  table.pendingTimer = null;
}
