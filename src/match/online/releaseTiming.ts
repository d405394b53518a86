import { isRecord } from "@/core/isRecord";
import { readStoredJson, writeStoredJson } from "@/core/storage";
import type { GameHost } from "@/runtime/contract";

const KEY = "tarnivo.match.release-timing";
const VALID_MS = 300_000;

/** What a table has learned of this line's delay, kept for a reload of the same match. */
export function releaseTiming(matchId: string): NonNullable<GameHost["releaseTiming"]> {
  return {
    read() {
      const stored = readStoredJson<unknown>(KEY, null);
      if (!isRecord(stored) || stored.matchId !== matchId) return null;
      const { at, ms } = stored;
      if (!isNumber(at) || !isNumber(ms) || ms < 0) return null;
      const age = Date.now() - at;
      return age >= 0 && age < VALID_MS ? ms : null;
    },
    remember(ms) {
      if (isNumber(ms) && ms >= 0) writeStoredJson(KEY, { matchId, at: Date.now(), ms });
    },
  };
}

const isNumber = (value: unknown): value is number => Number.isFinite(value);
