import { useEffect, useEffectEvent } from "react";
import { onBecomeVisible, unlessHidden } from "../appActivity";
import { repeat, systemClock } from "../clock";
import type { ChannelLease } from "./lease";
import { watchLive } from "./live";

const POLL_MS = 4000;

/** Reloads at intervals while the live connection is down, and once when it is back. */
export function useLiveFallback(
  lease: ChannelLease | null,
  reload: () => void,
  pollMs = POLL_MS,
): void {
  const latestReload = useEffectEvent(reload);

  useEffect(() => {
    if (!lease) return;
    let stopPolling: (() => void) | null = null;
    const stopWatching = watchLive(lease, (live) => {
      if (!live) {
        stopPolling ??= repeat(
          systemClock,
          pollMs,
          unlessHidden(() => latestReload()),
        );
      } else if (stopPolling) {
        stopPolling();
        stopPolling = null;
        latestReload();
      }
    });
    const stopListening = onBecomeVisible(() => {
      if (stopPolling) latestReload();
    });
    return () => {
      stopWatching();
      stopListening();
      stopPolling?.();
    };
  }, [lease, pollMs]);
}
