/*
 * Finds the bot game that a player can continue. The checkpoint for this game and number of seats
 * has to be readable, its activity marked as resumable, and its snapshot a valid position with a
 * known level; otherwise the answer is null.
 */
import { type CheckpointStorage, progressStorage } from "@/device/checkpoints/progressStorage";
import { readCheckpoint } from "@/device/checkpoints/readers";
import { botSlotKey } from "@/device/checkpoints/slotKeys";
import { DEFAULT_BOT_LEVEL, isBotLevel } from "@/runtime/bots/levels";
import type { BotLevel } from "@/runtime/bots/strategy";
import { isSavedPosition, type SavedPosition } from "./savedPosition";

export interface ResumableBotGame extends SavedPosition {
  level: BotLevel;
}

/** Returns the saved game for this number of seats, or null if there is none to continue. */
export function resumableBotGame(
  gameId: string,
  seats: number,
  storage: Pick<CheckpointStorage, "getItem"> = progressStorage,
): ResumableBotGame | null {
  const slot = readCheckpoint(storage, botSlotKey(gameId, seats), gameId);
  if (slot === null || slot === "unavailable") return null;
  const { exploration, snapshot } = slot;
  if (!exploration?.activity?.resumable || !isSavedPosition(snapshot)) return null;
  // The default replaces a missing level, but not null, which then fails the check below.
  const { level = DEFAULT_BOT_LEVEL } = snapshot as { level?: unknown };
  return isBotLevel(level) ? { level, key: snapshot.key, seq: snapshot.seq } : null;
}
