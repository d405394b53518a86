import { notifyProgressWrite } from "./changes";
import { claimSlot } from "./claim";
import { readProgressRecord, readRemainingRecord, writeProgressRecord } from "./progressRecord";
import { currentProgressScope, isProgressScopeUnknown } from "./scope";

/** `device` saves aren't uploaded at once, but with the next `account` save. */
export type SaveReach = "device" | "account";

/**
 * Both methods throw if storage can't be used. `owner` is an account's public id, or null for the
 * saves without an account; by default, the current `scope()`.
 */
export interface CheckpointStorage {
  getItem(slotKey: string, owner?: string | null): string | null;
  setItem(slotKey: string, text: string, reach?: SaveReach, owner?: string | null): void;
  /** The owner of the saves that are in use now. */
  scope?(): string | null;
}

/** The saves of the signed-in account, or those made on this device without one. */
export const progressStorage: Required<CheckpointStorage> = {
  scope: currentProgressScope,
  getItem(slotKey, owner = currentProgressScope()) {
    if (owner === null) return isProgressScopeUnknown() ? null : localStorage.getItem(slotKey);
    try {
      claimSlot(owner, slotKey);
    } catch {
      // The storage is full, so the save couldn't be moved to the account.
      return localStorage.getItem(slotKey);
    }
    return readProgressRecord(owner, slotKey)?.save ?? null;
  },
  setItem(slotKey, text, reach = "account", owner = currentProgressScope()) {
    if (owner === null) {
      if (isProgressScopeUnknown()) throw new Error("The account's saves are not known yet");
      localStorage.setItem(slotKey, text);
      return;
    }
    const base = readRemainingRecord(owner, slotKey)?.base ?? 0;
    writeProgressRecord(owner, slotKey, { save: text, base, dirty: true });
    if (reach === "account") notifyProgressWrite(slotKey);
  },
};
