import { fields, isFlag, isText } from "@/core/checks";
import { isCount } from "@/core/numbers";
import { fieldsOf } from "@/core/reading";
import { scopedProgressKey } from "./scope";

/** An account's copy of one slot. */
export interface ProgressRecord {
  /** The checkpoint's text. */
  save: string;
  /** The server revision that this save rests on; 0 when the server has none. */
  base: number;
  /** Changed on the device since it last agreed with the server. */
  dirty: boolean;
}

/** A stored record that is not whole. It may still hold a save worth keeping. */
export class DamagedRecord extends Error {
  constructor(
    /** The text as it is stored. */
    readonly stored: string,
    /** What can still be read of it. */
    readonly remains: ProgressRecord | null,
  ) {
    super("Invalid game checkpoint");
  }
}

/** The account's copy of a slot; throws `DamagedRecord` when it is not whole. */
export function readProgressRecord(code: string, slotKey: string): ProgressRecord | null {
  const text = localStorage.getItem(scopedProgressKey(code, slotKey));
  return text === null ? null : parseRecord(text);
}

/** For whoever is about to replace the record: a damaged one counts for what it still holds. */
export function readRemainingRecord(code: string, slotKey: string): ProgressRecord | null {
  try {
    return readProgressRecord(code, slotKey);
  } catch (error) {
    if (error instanceof DamagedRecord) return error.remains;
    throw error;
  }
}

export function writeProgressRecord(
  code: string,
  slotKey: string,
  { save, base, dirty }: ProgressRecord,
): void {
  const text = JSON.stringify({ save, base, dirty });
  localStorage.setItem(scopedProgressKey(code, slotKey), text);
}

const isWhole = fields({ save: isText, base: isCount, dirty: isFlag });

function parseRecord(text: string): ProgressRecord {
  let raw: unknown = null;
  try {
    raw = JSON.parse(text);
  } catch {
    // Told apart below.
  }
  if (isWhole(raw)) return raw;
  const { save, base } = fieldsOf(raw);
  const remains = isText(save) ? { save, base: isCount(base) ? base : 0, dirty: true } : null;
  throw new DamagedRecord(text, remains);
}
