import { useEffect, useEffectEvent } from "react";
import { onBecomeVisible, unlessHidden } from "./appActivity";
import { repeat, systemClock } from "./clock";

const LOOK_MS = 10_000;

/** Looks again and again while a screen shows a running match: it may be over, or wait for the player. */
export function useLookAgain(active: boolean, look: () => void): void {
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
