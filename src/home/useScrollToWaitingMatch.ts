import { useEffect, useRef } from "react";
import { onOwnMove } from "@/ui/foundations/returnPageTo";

/** Home keeps its scroll position, but scrolls to the top if an online match is waiting there. */
export function useScrollToWaitingMatch(waits: boolean): void {
  const isScrolled = useRef(false);
  useEffect(() => {
    isScrolled.current = false;
    const stops = onOwnMove(() => {
      isScrolled.current = true;
    });
    return () => {
      for (const stop of stops) stop();
    };
  }, []);
  useEffect(() => {
    if (waits && !isScrolled.current) window.scrollTo({ top: 0, behavior: "instant" });
  }, [waits]);
}
