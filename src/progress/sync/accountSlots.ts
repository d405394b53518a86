import { notifyExplorationChange } from "@/device/checkpoints/changes";
import {
  type ProgressRecord,
  readRemainingRecord,
  writeProgressRecord,
} from "@/device/checkpoints/progressRecord";
import { normalizeCheckpoint } from "@/device/checkpoints/readers";
import { SLOT_GAME_IDS } from "../savedSlots";
import { sentSavesOf } from "./sentSaves";
import type { PushAnswer, ServerSave } from "./serverSaves";

/** Two saves of one game that were both changed since the last sync. */
export interface SaveConflict {
  slot: string;
  /** The server's revision of `remote`. */
  revision: number;
  /** JSON texts of the two checkpoints. */
  local: string;
  remote: string;
}

/** An account's saves on this device, compared with those on the server. */
export interface AccountSlots {
  /** Slots that must still be sent to the server. */
  readonly pending: Set<string>;
  /** Returns the first conflict, with the save that is on this device now. */
  conflict(): SaveConflict | null;
  /** Stores a save from the server, or records a conflict. */
  take(save: ServerSave): void;
  /** Sends a changed save with `send`. Resolves to whether the server has stored it. */
  push(slot: string, send: (save: SavePush) => Promise<PushAnswer | null>): Promise<boolean>;
  /**
   * Resolves a conflict. Returns false if one of the saves has changed since `conflict` returned it.
   */
  choose(slot: string, keep: "local" | "remote"): boolean;
  /** Forgets a conflict of the slot. Returns whether there was one. */
  forget(slot: string): boolean;
}

export interface SavePush {
  slot: string;
  /** The server's revision that the save is based on. */
  base: number;
  save: string;
}

export function openAccountSlots(code: string): AccountSlots {
  const isDirty = (slot: string) => readRemainingRecord(code, slot)?.dirty === true;
  const pending = new Set(Object.keys(SLOT_GAME_IDS).filter(isDirty));
  const conflicts = new Map<string, SaveConflict>();
  const sent = sentSavesOf(code);

  /** Stores a record that is in agreement with the server. */
  function storeSynced(slot: string, record: ProgressRecord): void {
    writeProgressRecord(code, slot, record);
    conflicts.delete(slot);
    sent.clear(slot);
  }

  function take({ slot, revision, save }: ServerSave): void {
    const gameId = SLOT_GAME_IDS[slot];
    if (!gameId) return;
    const record = readRemainingRecord(code, slot);
    if (record && record.base >= revision) {
      conflicts.delete(slot);
      return;
    }
    const remote = normalizeCheckpoint(save, slot, gameId);
    const local = record?.dirty ? sendableSave(slot, record.save) : null;
    if (!record || local === null || local === remote) {
      storeSynced(slot, { save: remote, base: revision, dirty: false });
      notifyExplorationChange(slot);
    } else if (sent.has(slot, remote)) {
      // The server's save came from this device, but its response was lost. So the newer local save
      // isn't a conflict.
      storeSynced(slot, { save: record.save, base: revision, dirty: true });
      pending.add(slot);
    } else {
      conflicts.set(slot, { slot, revision, remote, local: record.save });
    }
  }

  return {
    pending,
    conflict() {
      const [first = null] = conflicts.values();
      if (first) first.local = readRemainingRecord(code, first.slot)?.save ?? first.local;
      return first;
    },
    take,
    async push(slot, send) {
      const record = conflicts.has(slot) ? null : readRemainingRecord(code, slot);
      const save = record?.dirty ? sendableSave(slot, record.save) : null;
      if (!record || save === null) return false;
      const { base } = record;
      sent.add(slot, save);
      const answer = await send({ slot, base, save });
      const now = readRemainingRecord(code, slot);
      if (!answer || now?.base !== base) return false;
      const { revision } = answer;
      if (answer.stored) {
        // The save may have changed while it was being sent. Then it stays marked as changed.
        storeSynced(slot, { save: now.save, base: revision, dirty: now.save !== record.save });
      } else {
        take({ slot, revision, save: answer.conflict });
      }
      return answer.stored;
    },
    choose(slot, keep) {
      const conflict = conflicts.get(slot);
      if (!conflict) return false;
      conflicts.delete(slot);
      const { local, remote, revision } = conflict;
      const record = readRemainingRecord(code, slot);
      if (record?.save !== local || record.base >= revision) return false;
      const isLocal = keep === "local";
      storeSynced(slot, { save: isLocal ? local : remote, base: revision, dirty: isLocal });
      if (isLocal) pending.add(slot);
      notifyExplorationChange(slot);
      return true;
    },
    forget: (slot) => conflicts.delete(slot),
  };
}

/** The save as it is sent to the server, or null if it is invalid. */
function sendableSave(slot: string, save: string): string | null {
  try {
    return normalizeCheckpoint(save, slot, SLOT_GAME_IDS[slot]!);
  } catch {
    return null;
  }
}
