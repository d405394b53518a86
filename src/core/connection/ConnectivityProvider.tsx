import { type ReactNode, useEffect, useMemo, useState } from "react";
import { onBecomeVisible } from "../appActivity";
import { systemClock } from "../clock";
import { API_REACHABLE_EVENT, API_TRANSPORT_FAILED_EVENT, listenTo, raise } from "../events";
import { API_BASE } from "../requests/request";
import { useStore } from "../useStore";
import { ConnectivityContext, isBrowserOffline } from "./connectivityContext";
import { createConnectivityProbe, type ProbeMode } from "./connectivityProbe";

export function ConnectivityProvider({ children }: { children: ReactNode }) {
  const [probe] = useState(() => createConnectivityProbe(page));
  const reachability = useStore(probe.state);

  useEffect(() => {
    const stops = [
      listenTo(window, "online", probe.browserCameOnline),
      listenTo(window, "offline", probe.browserWentOffline),
      listenTo(window, API_REACHABLE_EVENT, probe.serverAnswered),
      listenTo(window, API_TRANSPORT_FAILED_EVENT, probe.requestFailed),
      onBecomeVisible(probe.becameVisible),
      probe.stop,
    ];
    // Starts probing if the page opened without a connection.
    probe.becameVisible();
    return () => {
      for (const stop of stops) stop();
    };
  }, [probe]);

  const state = useMemo(() => ({ ...reachability, retry: probe.retry }), [reachability, probe]);
  return <ConnectivityContext value={state}>{children}</ConnectivityContext>;
}

const PROBE_PATHS: Record<ProbeMode, string> = {
  suspect: "/status",
  confirm: "/status?probe=confirm",
  recover: "/status?probe=recover",
};

const page = {
  clock: systemClock,
  reach: (mode: ProbeMode, signal: AbortSignal) =>
    fetch(API_BASE + PROBE_PATHS[mode], { cache: "no-store", signal }),
  browserOnline: () => !isBrowserOffline(),
  visible: () => document.visibilityState === "visible",
  raiseReachable: () => raise(API_REACHABLE_EVENT),
};
