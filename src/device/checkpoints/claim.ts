import { localStore } from "@/core/storage";
import { notifyExplorationChange } from "./changes";
import { readRemainingRecord, writeProgressRecord } from "./progressRecord";
import { CLAIM_KEY, currentProgressScope, SCOPE_KEY } from "./scope";

/**
 * Moves the saves that were made on this device without an account to a new account. If the account
 * already has a different save for a slot, both are kept.
 */
export function claimLocalProgress(code: string, slotKeys: readonly string[]): void {
  const claim = claimOf(code);
  if (claim === null) return;

  let complete = true;
  for (const slotKey of slotKeys) {
    try {
      moveSave(code, slotKey);
    } catch {
      // The storage is full. Continue with the other slots, and keep the claim to try again later.
      complete = false;
    }
  }
  if (complete && localStore.get(CLAIM_KEY) === claim) localStore.remove(CLAIM_KEY);
  notifyExplorationChange(null);
}

/** Moves one save when its game opens, in case the others haven't been moved yet. */
export function claimSlot(code: string, slotKey: string): void {
  if (claimOf(code) !== null) moveSave(code, slotKey);
}

/** Returns the stored claim if this account may still take over the device's saves. */
function claimOf(code: string): string | null {
  const claim = localStore.get(CLAIM_KEY);
  return claim === localStore.get(SCOPE_KEY) && code === currentProgressScope() ? claim : null;
}

function moveSave(code: string, slotKey: string): void {
  const save = localStore.get(slotKey);
  if (save === null) return;
  const record = readRemainingRecord(code, slotKey);
  if (!record) writeProgressRecord(code, slotKey, { save, base: 0, dirty: true });
  else if (record.save !== save) return;
  if (localStore.get(slotKey) === save) localStore.remove(slotKey);
}
