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

/** Two saves of one game, each newer than what both devices had. */
export interface SaveConflict {
  slot: string;
  /** The server's, of its save. */
  revision: number;
  /** The texts of the saves. */
  local: string;
  remote: string;
}

/** An account's saves on this device, held against those of the server. */
export interface AccountSlots {
  /** Slots that the server has yet to get. */
  readonly pending: Set<string>;
  conflict(): SaveConflict | null;
  /** Brings a save of the server here, or notes that the player must choose. */
  take(save: ServerSave): void;
  /** Hands a changed save to `send`; answers whether the server has stored it. */
  push(slot: string, send: (save: SavePush) => Promise<PushAnswer | null>): Promise<boolean>;
  /** The player's choice; false when the saves have changed since they were held together. */
  choose(slot: string, keep: "local" | "remote"): boolean;
  /** What was found out about the slot no longer holds; answers whether it was a conflict. */
  forget(slot: string): boolean;
}

export interface SavePush {
  slot: string;
  /** The revision that the save rests on. */
  base: number;
  save: string;
}

export function openAccountSlots(code: string): AccountSlots {
  const isDirty = (slot: string) => readRemainingRecord(code, slot)?.dirty === true;
  const pending = new Set(Object.keys(SLOT_GAME_IDS).filter(isDirty));
  const conflicts = new Map<string, SaveConflict>();
  const sent = sentSavesOf(code);

  /** From now on the slot rests on what the server has. */
  function agree(slot: string, record: ProgressRecord): void {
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
    const local = record?.dirty ? travelling(slot, record.save) : null;
    if (!record || local === null || local === remote) {
      agree(slot, { save: remote, base: revision, dirty: false });
      notifyExplorationChange(slot);
    } else if (sent.has(slot, remote)) {
      // This device has played on from a save whose answer was lost.
      agree(slot, { save: record.save, base: revision, dirty: true });
      pending.add(slot);
    } else {
      conflicts.set(slot, { slot, revision, remote, local: record.save });
    }
  }

  return {
    pending,
    conflict: () => [...conflicts.values()][0] ?? null,
    take,
    async push(slot, send) {
      const record = conflicts.has(slot) ? null : readRemainingRecord(code, slot);
      const save = record?.dirty ? travelling(slot, record.save) : null;
      if (!record || save === null) return false;
      const { base } = record;
      sent.add(slot, save);
      const answer = await send({ slot, base, save });
      const now = readRemainingRecord(code, slot);
      if (!answer || now?.base !== base) return false;
      const { revision } = answer;
      if (answer.stored) {
        // What was saved meanwhile has asked for its own way, or stays on the device for now.
        agree(slot, { save: now.save, base: revision, dirty: now.save !== record.save });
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
      agree(slot, { save: isLocal ? local : remote, base: revision, dirty: isLocal });
      if (isLocal) pending.add(slot);
      notifyExplorationChange(slot);
      return true;
    },
    forget: (slot) => conflicts.delete(slot),
  };
}

/** The save as other devices get it; null for one that none could open. */
function travelling(slot: string, save: string): string | null {
  try {
    return normalizeCheckpoint(save, slot, SLOT_GAME_IDS[slot]!);
  } catch {
    return null;
  }
}
