import { useEffect } from "react";
import { lateJourney } from "@/analytics/lateJourney";
import type { LobbyPhase } from "../onlinePlay";

const MODES: Partial<Record<LobbyPhase, string>> = { searching: "quick", room: "room" };

/** Measures how long players wait for each other. */
export function useQueuePhase(phase: LobbyPhase): void {
  useEffect(() => {
    const mode = MODES[phase];
    if (!mode) return;
    lateJourney.use(({ phases }) => phases.enter("queue", mode));
    return () =>
      lateJourney.use(({ phases }) => {
        // If a table has begun to load meanwhile, the phase has already changed.
        if (phases.phase === "queue") phases.enter("browse");
      });
  }, [phase]);
}
