import { localStore } from "@/core/storage";
import { notifyExplorationChange } from "./changes";
import { readRemainingRecord, writeProgressRecord } from "./progressRecord";
import { CLAIM_KEY, currentProgressScope, SCOPE_KEY } from "./scope";

/**
 * Hands the device's anonymous saves over to a just-created account. Where the account already has
 * another save, both stay.
 */
export function claimLocalProgress(code: string, slotKeys: readonly string[]): void {
  const claim = claimOf(code);
  if (claim === null) return;

  let complete = true;
  for (const slotKey of slotKeys) {
    try {
      handOver(code, slotKey);
    } catch {
      // A save too large for a full storage keeps no other back; the claim stays, to try it again.
      complete = false;
    }
  }
  if (complete && localStore.get(CLAIM_KEY) === claim) localStore.remove(CLAIM_KEY);
  notifyExplorationChange(null);
}

/** Hands one save over as soon as its game is opened: the new account may play before all are here. */
export function claimSlot(code: string, slotKey: string): void {
  if (claimOf(code) !== null) handOver(code, slotKey);
}

/** The stored claim, while the device's anonymous saves are to go over to this account. */
function claimOf(code: string): string | null {
  const claim = localStore.get(CLAIM_KEY);
  return claim === localStore.get(SCOPE_KEY) && code === currentProgressScope() ? claim : null;
}

function handOver(code: string, slotKey: string): void {
  const save = localStore.get(slotKey);
  if (save === null) return;
  const record = readRemainingRecord(code, slotKey);
  if (!record) writeProgressRecord(code, slotKey, { save, base: 0, dirty: true });
  else if (record.save !== save) return;
  if (localStore.get(slotKey) === save) localStore.remove(slotKey);
}
