import { localStore } from "@/core/storage";
import { notifyExplorationChange } from "./changes";
import { readRemainingRecord, writeProgressRecord } from "./progressRecord";
import { CLAIM_KEY, currentProgressScope, SCOPE_KEY } from "./scope";

/**
 * Hands the device's anonymous saves over to a just-created account. Where the account already has
 * another save, both stay.
 */
export function claimLocalProgress(code: string, slotKeys: readonly string[]): void {
  const claim = localStore.get(CLAIM_KEY);
  if (claim === null || claim !== localStore.get(SCOPE_KEY)) return;
  if (code !== currentProgressScope()) return;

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

function handOver(code: string, slotKey: string): void {
  const save = localStore.get(slotKey);
  if (save === null) return;
  const record = readRemainingRecord(code, slotKey);
  if (!record) writeProgressRecord(code, slotKey, { save, base: 0, dirty: true });
  else if (record.save !== save) return;
  if (localStore.get(slotKey) === save) localStore.remove(slotKey);
}
