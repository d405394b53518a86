/*
 * Keeps one measured delay in browser storage and returns it only to the match that it was
 * measured in, for less than five minutes. All matches share one key, so a newer measurement
 * replaces that of an earlier match.
 */
import { between, fields, isNumber, isText } from "@/core/checks";
import { readStoredJson, writeStoredJson } from "@/core/storage";
import type { GameHost } from "@/runtime/contract";

const KEY = "tarnivo.match.release-timing";
const VALID_MS = 300_000;

/** Stores the measured delay of the connection, so that it survives a reload during the match. */
export function releaseTiming(matchId: string): NonNullable<GameHost["releaseTiming"]> {
  return {
    read() {
      const stored = readStoredJson<unknown>(KEY, null);
      if (!isTiming(stored) || stored.matchId !== matchId) return null;
      const { at, ms } = stored;
      const age = Date.now() - at;
      // A negative age means that the device's clock was set back. An age of 299,999 ms still
      // counts, 300,000 doesn't.
      return age >= 0 && age < VALID_MS ? ms : null;
    },
    remember(ms) {
      if (isDelay(ms)) writeStoredJson(KEY, { matchId, at: Date.now(), ms });
    },
  };
}

const isDelay = between(0, Infinity);
const isTiming = fields({ matchId: isText, at: isNumber, ms: isDelay });
