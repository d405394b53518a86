import type { RefCallback } from "react";
import { useSessionToken } from "@/core/session/useSession";
import { useSeenOnce } from "@/ui/foundations/useSeenOnce";
import { sendRewardEvent } from "./rewardReads";
import type { MatchReceipt } from "./useMatchReceipt";

/** Tells the server once what the player has seen; the answered reference marks what must be seen. */
export function useReceiptViewBeacon({
  matchId,
  view,
  offline,
}: Pick<MatchReceipt, "matchId" | "view" | "offline">): RefCallback<Element> {
  const token = useSessionToken();
  const key = view === null || offline ? null : `${token} ${matchId} ${view}`;
  return useSeenOnce(key, () => view !== null && sendRewardEvent(matchId, view));
}
