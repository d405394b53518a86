import { useOffline } from "@/core/connection/connectivityContext";
import { sendReport } from "@/core/requests/sendReport";
import { useSessionToken } from "@/core/session/useSession";
import { useSeenOnce } from "@/ui/foundations/useSeenOnce";
import type { MissionPeriod } from "./missionTypes";

/** Reports an action of the player for analytics. Returns false if it wasn't sent. */
export function sendMissionEvent(
  period: MissionPeriod,
  action: "view" | "play" | "claim",
): boolean {
  return sendReport("/economy/missions/events", { period, action });
}

/** Returns a `ref` for the heading of a period. Reports once when the heading has been visible. */
export function useMissionsSeen(period: MissionPeriod, resetsAt: string | null) {
  const token = useSessionToken();
  const isWatched = !useOffline() && resetsAt !== null;
  return useSeenOnce(isWatched ? `${token} ${period}:${resetsAt}` : null, () =>
    sendMissionEvent(period, "view"),
  );
}
