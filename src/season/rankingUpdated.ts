import { RANKING_UPDATED_EVENT, raise } from "@/core/events";
import { invalidateCached } from "@/core/requests/readCache";

/** Requests whose responses depend on the player's rank. */
const MOVED_PATHS = /^\/(seasons|me\/profile|economy\/missions|alliances\/[^/]+\/ascent)([/?]|$)/;

/**
 * Call this after a rated match. Drops outdated responses from the cache, and notifies the page.
 */
export function announceRankingUpdated(): void {
  invalidateCached((path) => MOVED_PATHS.test(path));
  raise(RANKING_UPDATED_EVENT);
}
