import { useSeenCards } from "@/ui/foundations/useSeenCards";
import { lateJourney } from "./lateJourney";

/** Counts which games of a list became visible, and at which position. */
export function useCardImpressions(surface: string) {
  return useSeenCards((gameId, slot) =>
    lateJourney.use((journey) => journey.cardSeen(surface, gameId, slot)),
  );
}
