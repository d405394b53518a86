import { lateJourney } from "@/analytics/lateJourney";

/** Counts a match that was visible in a list, once per list. */
export function trackWatchSeen(list: "home" | "list" | "friends", matchId: string): void {
  lateJourney.use((journey) => journey.watchSeen(list, matchId));
}
