import { useEffect, useRef } from "react";
import { onOwnMove } from "@/ui/foundations/returnPageTo";

/** Home comes back as it was left, but a running match must not wait out of sight above it. */
export function useTableInSight(waits: boolean): void {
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
