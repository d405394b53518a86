import { type RefCallback, useCallback, useEffect, useRef, useState } from "react";
import { onBecomeVisible } from "@/core/appActivity";
import { useSessionToken } from "@/core/session/useSession";
import { type RewardEvent, sendRewardEvent } from "./rewardReads";
import type { MatchReceipt } from "./useMatchReceipt";

/** Tells the server once what the player has seen; the answered reference marks what must be seen. */
export function useReceiptViewBeacon({
  matchId,
  view,
  offline,
}: Pick<MatchReceipt, "matchId" | "view" | "offline">): RefCallback<HTMLElement> {
  const token = useSessionToken();
  const [element, setElement] = useState<HTMLElement | null>(null);
  const sent = useRef({ owner: "", views: new Set<RewardEvent>() });

  useEffect(() => {
    if (!element || view === null || offline || !("IntersectionObserver" in window)) return;
    const owner = `${matchId} ${token}`;
    if (sent.current.owner !== owner) sent.current = { owner, views: new Set() };
    const { views } = sent.current;
    let visible = false;
    const tell = () => {
      if (visible && !views.has(view) && sendRewardEvent(matchId, view)) views.add(view);
    };
    const observer = new IntersectionObserver(
      (entries) => {
        visible = (entries.at(-1)?.intersectionRatio ?? 0) >= HALF;
        tell();
      },
      { threshold: HALF },
    );
    observer.observe(element);
    const stopListening = onBecomeVisible(tell);
    return () => {
      observer.disconnect();
      stopListening();
    };
  }, [element, view, offline, matchId, token]);

  return useCallback((next: HTMLElement | null) => setElement(next), []);
}

const HALF = 0.5;
