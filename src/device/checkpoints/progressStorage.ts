import { notifyProgressWrite } from "./changes";
import { claimSlot } from "./claim";
import { readProgressRecord, readRemainingRecord, writeProgressRecord } from "./progressRecord";
import { awaitsProgressScope, currentProgressScope } from "./scope";

/** `device`: the account gets this save together with the next one that is meant for it. */
export type SaveReach = "device" | "account";

/** What checkpoints are read from and written to. Both throw where storage cannot be used. */
export interface CheckpointStorage {
  getItem(slotKey: string): string | null;
  setItem(slotKey: string, text: string, reach?: SaveReach): void;
  /** The account whose saves these are; null for the device's own. */
  scope?(): string | null;
}

/** The saves of whoever plays now: the signed-in account's, or the device's own. */
export const progressStorage: Required<CheckpointStorage> = {
  scope: currentProgressScope,
  getItem(slotKey) {
    const code = currentProgressScope();
    if (code === null) return awaitsProgressScope() ? null : localStorage.getItem(slotKey);
    claimSlot(code, slotKey);
    return readProgressRecord(code, slotKey)?.save ?? null;
  },
  setItem(slotKey, text, reach = "account") {
    const code = currentProgressScope();
    if (awaitsProgressScope()) throw new Error("The account's saves are not known yet");
    if (code === null) {
      localStorage.setItem(slotKey, text);
      return;
    }
    const base = readRemainingRecord(code, slotKey)?.base ?? 0;
    writeProgressRecord(code, slotKey, { save: text, base, dirty: true });
    if (reach === "account") notifyProgressWrite(slotKey);
  },
};
