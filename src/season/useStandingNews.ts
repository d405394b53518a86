import { useEffect, useRef } from "react";
import { onBecomeVisible } from "@/core/appActivity";
import { isBrowserOffline, useOffline } from "@/core/connection/connectivityContext";
import { timeCorrected } from "@/core/connection/serverTime";
import { listenTo, RANKING_UPDATED_EVENT } from "@/core/events";

/**
 * Reads a part of the player's standing again whenever it may have moved: after a rated match, when
 * the player or the network is back, and when a day may have ended unnoticed. `reload` must stay the
 * same function.
 */
export function useStandingNews(reload: () => void): void {
  useEffect(() => {
    const refresh = () => {
      if (mayReload()) reload();
    };
    const stops = [
      listenTo(window, "online", refresh),
      listenTo(window, RANKING_UPDATED_EVENT, refresh),
      onBecomeVisible(refresh),
      timeCorrected.add(refresh),
    ];
    return () => {
      for (const stop of stops) stop();
    };
  }, [reload]);

  const offline = useOffline();
  const wasOffline = useRef(offline);
  useEffect(() => {
    if (wasOffline.current && !offline && mayReload()) reload();
    wasOffline.current = offline;
  }, [offline, reload]);
}

export function mayReload(): boolean {
  return !isBrowserOffline() && !document.hidden;
}
