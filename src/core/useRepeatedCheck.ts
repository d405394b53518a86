import { useEffect, useEffectEvent } from "react";
import { onBecomeVisible, unlessHidden } from "./appActivity";
import { repeat, systemClock } from "./clock";

const LOOK_MS = 10_000;

/**
 * Calls `look` at intervals while a screen shows a running match, which may end or wait for the
 * player.
 */
export function useRepeatedCheck(active: boolean, look: () => void): void {
  const lookNow = useEffectEvent(look);
  useEffect(() => {
    if (!active) return;
    const again = () => lookNow();
    const stops = [repeat(systemClock, LOOK_MS, unlessHidden(again)), onBecomeVisible(again)];
    return () => {
      for (const stop of stops) stop();
    };
  }, [active]);
}
