import { fields, isFlag, isText } from "@/core/checks";
import { isCount } from "@/core/numbers";
import { fieldsOf } from "@/core/reading";
import { scopedProgressKey } from "./scope";

/** An account's copy of one slot. */
export interface ProgressRecord {
  /** The checkpoint's JSON text. */
  save: string;
  /** The server's revision that this save is based on, or 0 if the server has none. */
  base: number;
  /** True if the save has changed since the last sync with the server. */
  dirty: boolean;
}

/** Thrown for a damaged record, which may still contain a usable save. */
export class DamagedRecord extends Error {
  constructor(
    /** The stored text. */
    readonly stored: string,
    /** The readable part. */
    readonly remains: ProgressRecord | null,
  ) {
    super("Invalid game checkpoint");
  }
}

/** Throws `DamagedRecord` if the record is damaged. */
export function readProgressRecord(code: string, slotKey: string): ProgressRecord | null {
  const text = localStorage.getItem(scopedProgressKey(code, slotKey));
  return text === null ? null : parseRecord(text);
}

/**
 * Like `readProgressRecord`, but returns the readable part of a damaged record. For code that is
 * about to replace it.
 */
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
    // `raw` stays null, which is handled below.
  }
  if (isWhole(raw)) return raw;
  const { save, base } = fieldsOf(raw);
  const remains = isText(save) ? { save, base: isCount(base) ? base : 0, dirty: true } : null;
  throw new DamagedRecord(text, remains);
}
