import { lateJourney } from "@/analytics/lateJourney";

/** Counts a match that was seen in a list, once for each list. */
export function trackWatchSeen(list: "home" | "list" | "friends", matchId: string): void {
  lateJourney.use((journey) => journey.watchSeen(list, matchId));
}
