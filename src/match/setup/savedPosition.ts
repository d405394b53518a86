import { isRecord } from "@/core/isRecord";
import { isCount } from "@/core/numbers";

/** One position of one saved game: tells whether it was played on since. */
export interface SavedPosition {
  key: string;
  seq: number;
}

const KEY_LENGTH = 36;

export function isSavedPosition(value: unknown): value is SavedPosition {
  return (
    isRecord(value) &&
    typeof value.key === "string" &&
    value.key.length === KEY_LENGTH &&
    isCount(value.seq)
  );
}
