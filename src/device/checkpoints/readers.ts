import { type Exploration, MOST_CHECKPOINT_CHARACTERS, readWholeCheckpoint } from "./checkpoint";
import type { CheckpointStorage } from "./progressStorage";
import { isBotSlot } from "./slotKeys";

/** A saved slot, opened for reading only. */
export interface SlotContent {
  exploration: Exploration | null;
  snapshot: unknown;
}

/** What a slot holds: nothing, something that cannot be used, or a session. */
export function readCheckpoint(
  storage: Pick<CheckpointStorage, "getItem">,
  slotKey: string,
  gameId: string,
): SlotContent | "unavailable" | null {
  try {
    const text = storage.getItem(slotKey);
    if (text === null) return null;
    const checkpoint = readWholeCheckpoint(text, gameId);
    if (!checkpoint) return "unavailable";
    return { exploration: checkpoint.exploration ?? null, snapshot: checkpoint.snapshot };
  } catch {
    return "unavailable";
  }
}

/** As `readCheckpoint`, with what the library shows alone. */
export function readExploration(
  storage: Pick<CheckpointStorage, "getItem">,
  slotKey: string,
  gameId: string,
): Pick<SlotContent, "exploration"> | "unavailable" | null {
  const slot = readCheckpoint(storage, slotKey, gameId);
  return slot === null || slot === "unavailable" ? slot : { exploration: slot.exploration };
}

/**
 * The text as it travels between devices. A bot table continued elsewhere is never reported, so
 * it loses the session that started it.
 */
export function normalizeCheckpoint(text: string, slotKey: string, gameId: string): string {
  if (text.length > MOST_CHECKPOINT_CHARACTERS) throw new Error("Oversized checkpoint");
  const checkpoint = readWholeCheckpoint(text, gameId);
  if (!checkpoint) throw new Error("Invalid checkpoint");
  const { snapshot } = checkpoint;
  const reported = typeof snapshot === "object" && snapshot !== null && "reportSession" in snapshot;
  if (!isBotSlot(slotKey) || !reported) return text;
  return JSON.stringify({ ...checkpoint, snapshot: { ...snapshot, reportSession: null } });
}
