import { notifyProgressWrite } from "./changes";
import { claimSlot } from "./claim";
import { readProgressRecord, readRemainingRecord, writeProgressRecord } from "./progressRecord";
import { currentProgressScope, isProgressScopeUnknown } from "./scope";

/** `device` saves aren't uploaded at once, but with the next `account` save. */
export type SaveReach = "device" | "account";

/** Both methods throw if storage can't be used. */
export interface CheckpointStorage {
  getItem(slotKey: string): string | null;
  setItem(slotKey: string, text: string, reach?: SaveReach): void;
  /** The account that owns these saves, or null for saves without an account. */
  scope?(): string | null;
}

/** The saves of the signed-in account, or those made on this device without one. */
export const progressStorage: Required<CheckpointStorage> = {
  scope: currentProgressScope,
  getItem(slotKey) {
    const code = currentProgressScope();
    if (code === null) return isProgressScopeUnknown() ? null : localStorage.getItem(slotKey);
    try {
      claimSlot(code, slotKey);
    } catch {
      // The storage is full, so the save couldn't be moved to the account.
      return localStorage.getItem(slotKey);
    }
    return readProgressRecord(code, slotKey)?.save ?? null;
  },
  setItem(slotKey, text, reach = "account") {
    const code = currentProgressScope();
    if (isProgressScopeUnknown()) throw new Error("The account's saves are not known yet");
    if (code === null) {
      localStorage.setItem(slotKey, text);
      return;
    }
    const base = readRemainingRecord(code, slotKey)?.base ?? 0;
    writeProgressRecord(code, slotKey, { save: text, base, dirty: true });
    if (reach === "account") notifyProgressWrite(slotKey);
  },
};
