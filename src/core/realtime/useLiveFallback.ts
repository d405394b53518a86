import { useEffect, useEffectEvent } from "react";
import { onBecomeVisible, unlessHidden } from "../appActivity";
import { repeat, systemClock } from "../clock";
import type { ChannelLease } from "./lease";
import { watchLive } from "./live";

const POLL_MS = 4000;

/** Calls `reload` at intervals while the live connection is down, and once when it is back. */
export function useLiveFallback(
  lease: ChannelLease | null,
  reload: () => void,
  pollMs = POLL_MS,
): void {
  const latestReload = useEffectEvent(reload);

  useEffect(() => {
    if (!lease) return;
    let stopPolling: (() => void) | null = null;
    const read = unlessHidden(() => latestReload());
    let hasBegun = false;
    const stopWatching = watchLive(lease, (live) => {
      if (!live) {
        if (stopPolling) return;
        stopPolling = repeat(systemClock, pollMs, read);
        // A closed connection usually reconnects soon. If it fell silent or never opened, events
        // may have been missed for a while, so read at once.
        if (hasBegun && lease.connector.socket?.get() !== "connecting") read();
      } else if (stopPolling) {
        stopPolling();
        stopPolling = null;
        latestReload();
      }
    });
    hasBegun = true;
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
