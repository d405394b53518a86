import { useEffect, useState } from "react";
import { systemClock } from "@/core/clock";
import { listenTo } from "@/core/events";

/**
 * True while anything on the page is being scrolled, until `quietMs` after the last scroll event.
 */
export function useScrolling(enabled = true, quietMs = 250): boolean {
  const [scrolling, setScrolling] = useState(false);
  useEffect(() => {
    if (!enabled) return;
    let cancel = () => {};
    const stop = listenTo(
      window,
      "scroll",
      () => {
        setScrolling(true);
        cancel();
        cancel = systemClock.after(quietMs, () => setScrolling(false));
      },
      true,
    );
    return () => {
      stop();
      cancel();
      setScrolling(false);
    };
  }, [enabled, quietMs]);
  return scrolling;
}
