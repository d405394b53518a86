import { RANKING_UPDATED_EVENT, raise } from "@/core/events";
import { invalidateCached } from "@/core/requests/readCache";

const MOVED_PATHS = ["/me/profile", "/economy/missions"];

/** A rated match has moved the player's standing: what was read of it before is old. */
export function announceRankingUpdated(): void {
  invalidateCached((path) => MOVED_PATHS.some((moved) => path.startsWith(moved)));
  raise(RANKING_UPDATED_EVENT);
}
