/*
 * Calls the latest `run` whenever the page becomes hidden, through one listener that lasts until
 * unmount.
 */
import { useEffect, useEffectEvent } from "react";
import { listenTo } from "@/core/events";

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
