import { type Exploration, MAX_CHECKPOINT_CHARACTERS, readValidCheckpoint } from "./checkpoint";
import type { CheckpointStorage } from "./progressStorage";
import { isBotSlot } from "./slotKeys";

export interface SlotContent {
  exploration: Exploration | null;
  snapshot: unknown;
}

/** Returns null for an empty slot, and "unavailable" if its content can't be used. */
export function readCheckpoint(
  storage: Pick<CheckpointStorage, "getItem">,
  slotKey: string,
  gameId: string,
): SlotContent | "unavailable" | null {
  try {
    const text = storage.getItem(slotKey);
    if (text === null) return null;
    const checkpoint = readValidCheckpoint(text, gameId);
    if (!checkpoint) return "unavailable";
    return { exploration: checkpoint.exploration ?? null, snapshot: checkpoint.snapshot };
  } catch {
    return "unavailable";
  }
}

/** Like `readCheckpoint`, but returns only what the library shows. */
export function readExploration(
  storage: Pick<CheckpointStorage, "getItem">,
  slotKey: string,
  gameId: string,
): Pick<SlotContent, "exploration"> | "unavailable" | null {
  const slot = readCheckpoint(storage, slotKey, gameId);
  return slot === null || slot === "unavailable" ? slot : { exploration: slot.exploration };
}

/**
 * Prepares a save for other devices. Removes the report session of bot tables, because a table that
 * is continued on another device is never reported.
 */
export function normalizeCheckpoint(text: string, slotKey: string, gameId: string): string {
  if (text.length > MAX_CHECKPOINT_CHARACTERS) throw new Error("Oversized checkpoint");
  const checkpoint = readValidCheckpoint(text, gameId);
  if (!checkpoint) throw new Error("Invalid checkpoint");
  const { snapshot } = checkpoint;
  const reported = typeof snapshot === "object" && snapshot !== null && "reportSession" in snapshot;
  if (!isBotSlot(slotKey) || !reported) return text;
  return JSON.stringify({ ...checkpoint, snapshot: { ...snapshot, reportSession: null } });
}
