import { sessionToken } from "@/core/session/sessionToken";

const LIMIT = 32;

/** Matches already watched, which aren't offered as the next one. */
export const recentlyWatched = createRecentlyWatched(sessionToken);

export function createRecentlyWatched(session: { subscribe(forget: () => void): unknown }) {
  const ids = new Set<string>();
  session.subscribe(() => ids.clear());
  return {
    has: (matchId: string) => ids.has(matchId),
    remember(matchId: string): void {
      // Re-insert it as the newest.
      ids.delete(matchId);
      ids.add(matchId);
      for (const oldest of ids) {
        if (ids.size <= LIMIT) break;
        ids.delete(oldest);
      }
    },
  };
}
