import type { RefCallback } from "react";
import { useSessionToken } from "@/core/session/useSession";
import { useSeenOnce } from "@/ui/foundations/useSeenOnce";
import { sendRewardEvent } from "./rewardReads";
import type { MatchReceipt } from "./useMatchReceipt";

/**
 * Reports once what the player has seen. Attach the returned ref to the element that must be
 * visible for that.
 */
export function useReceiptViewBeacon({
  matchId,
  view,
  offline,
}: Pick<MatchReceipt, "matchId" | "view" | "offline">): RefCallback<Element> {
  const token = useSessionToken();
  const key = view === null || offline ? null : `${token} ${matchId} ${view}`;
  return useSeenOnce(key, () => view !== null && sendRewardEvent(matchId, view));
}
