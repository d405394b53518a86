import { useOffline } from "@/core/connection/connectivityContext";
import { tellServer } from "@/core/requests/tellServer";
import { useSessionToken } from "@/core/session/useSession";
import { useSeenOnce } from "@/ui/foundations/useSeenOnce";
import type { MissionPeriod } from "./missionTypes";

/** Tells the server what was done with the missions of a period. Answers whether it was sent. */
export function sendMissionEvent(
  period: MissionPeriod,
  action: "view" | "play" | "claim",
): boolean {
  return tellServer("/economy/missions/events", { period, action });
}

/** The `ref` of a period's heading, which tells once that the player has seen its missions. */
export function useMissionsSeen(period: MissionPeriod, resetsAt: string | null) {
  const token = useSessionToken();
  const isWatched = !useOffline() && resetsAt !== null;
  return useSeenOnce(isWatched ? `${token} ${period}:${resetsAt}` : null, () =>
    sendMissionEvent(period, "view"),
  );
}
