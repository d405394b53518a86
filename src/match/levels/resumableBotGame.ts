import { isRecord } from "@/core/isRecord";
import { DEFAULT_BOT_LEVEL, isBotLevel } from "@/runtime/bots/levels";
import type { BotLevel } from "@/runtime/bots/strategy";
import { type CheckpointStorage, progressStorage } from "@/runtime/checkpoints/progressStorage";
import { readCheckpoint } from "@/runtime/checkpoints/readers";
import { isCount } from "@/runtime/device/tableKeys";
import { botSlotKey } from "../device/slotKeys";

/** One position of one saved game: tells whether it was played on since. */
export interface SavedPosition {
  key: string;
  seq: number;
}

/** A saved game against bots that can be continued. */
export interface ResumableBotGame extends SavedPosition {
  level: BotLevel;
}

const KEY_LENGTH = 36;

export function isResumableBotSnapshot(value: unknown): value is SavedPosition {
  return (
    isRecord(value) &&
    typeof value.key === "string" &&
    value.key.length === KEY_LENGTH &&
    isCount(value.seq)
  );
}

/** The saved game of this table size, or null when there is none to continue. */
export function resumableBotGame(
  gameId: string,
  seats: number,
  storage: Pick<CheckpointStorage, "getItem"> = progressStorage,
): ResumableBotGame | null {
  const slot = readCheckpoint(storage, botSlotKey(gameId, seats), gameId);
  if (slot === null || slot === "unavailable") return null;
  const { exploration, snapshot } = slot;
  if (!exploration?.activity?.resumable || !isResumableBotSnapshot(snapshot)) return null;
  const { level = DEFAULT_BOT_LEVEL } = snapshot as { level?: unknown };
  return isBotLevel(level) ? { level, key: snapshot.key, seq: snapshot.seq } : null;
}
