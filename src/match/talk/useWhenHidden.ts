import { useEffect, useEffectEvent } from "react";
import { listenTo } from "@/core/events";

/** Runs each time the page goes out of sight. */
export function useWhenHidden(run: () => void): void {
  const latest = useEffectEvent(run);
  useEffect(
    () =>
      listenTo(document, "visibilitychange", () => {
        if (document.hidden) latest();
      }),
    [],
  );
}
