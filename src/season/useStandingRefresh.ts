import { useEffect, useRef } from "react";
import { onBecomeVisible } from "@/core/appActivity";
import { repeat, systemClock } from "@/core/clock";
import { isBrowserOffline, useOffline } from "@/core/connection/connectivityContext";
import { serverNow, serverTimeCorrected } from "@/core/connection/serverTime";
import { listenTo, RANKING_UPDATED_EVENT } from "@/core/events";
import { tehranDay } from "@/core/format";

/**
 * Seasons end at midnight in Tehran. Checking at intervals spreads the requests of all phones over
 * a minute.
 */
const DAY_LOOK_MS = 60_000;

/**
 * Calls `reload` whenever the player's standing may have changed: after a rated match, when the
 * page becomes visible, when the network returns, and when a new day begins. `reload` must be the
 * same function in every render.
 */
export function useStandingRefresh(reload: () => void): void {
  useEffect(() => {
    const refresh = () => {
      if (mayReload()) reload();
    };
    let day = tehranDay(serverNow());
    const lookAtDay = () => {
      const today = tehranDay(serverNow());
      if (today === day || !mayReload()) return;
      day = today;
      reload();
    };
    const stops = [
      repeat(systemClock, DAY_LOOK_MS, lookAtDay),
      listenTo(window, "online", refresh),
      listenTo(window, RANKING_UPDATED_EVENT, refresh),
      onBecomeVisible(refresh),
      serverTimeCorrected.add(lookAtDay),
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
