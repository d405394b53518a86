import { RANKING_UPDATED_EVENT, raise } from "@/core/events";
import { invalidateCached } from "@/core/requests/readCache";

/** Reads that tell of a standing. */
const MOVED_PATHS = /^\/(seasons|me\/profile|economy\/missions|alliances\/[^/]+\/ascent)([/?]|$)/;

/** A rated match has moved the player's standing: what was read of it before is old. */
export function announceRankingUpdated(): void {
  invalidateCached((path) => MOVED_PATHS.test(path));
  raise(RANKING_UPDATED_EVENT);
}
