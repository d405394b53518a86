import { createContext, useContext, useSyncExternalStore } from "react";
import { listenTo } from "../events";

/** Whether the server can be reached, as measured by the application's own requests. */
export interface ConnectivityState {
  offline: boolean;
  probing: boolean;
  /** Probes the server now. */
  retry(): void;
}

export const ConnectivityContext = createContext<ConnectivityState | null>(null);

export function useConnectivity(): ConnectivityState {
  const state = useContext(ConnectivityContext);
  if (!state) throw new Error("useConnectivity requires ConnectivityProvider");
  return state;
}

/** Falls back to the browser's own state outside the provider. */
export function useOffline(): boolean {
  const browserOffline = useSyncExternalStore(subscribeOnline, isBrowserOffline, () => false);
  return useContext(ConnectivityContext)?.offline ?? browserOffline;
}

/** True only if the browser is certain that there is no network. */
export function isBrowserOffline(): boolean {
  return globalThis.navigator?.onLine === false;
}

function subscribeOnline(listener: () => void): () => void {
  const stops = ["online", "offline"].map((name) => listenTo(globalThis.window, name, listener));
  return () => {
    for (const stop of stops) stop();
  };
}
