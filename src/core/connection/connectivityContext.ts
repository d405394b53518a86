import { createContext, useContext, useSyncExternalStore } from "react";
import { listenTo } from "../events";

/** The application's own view of whether the server can be reached. */
export interface ConnectivityState {
  offline: boolean;
  /** A probe of the server is running. */
  probing: boolean;
  /** Probes now. */
  retry(): void;
}

/** Null outside the application's provider. */
export const ConnectivityContext = createContext<ConnectivityState | null>(null);

/** For what can do nothing without the application's own view. */
export function useConnectivity(): ConnectivityState {
  const state = useContext(ConnectivityContext);
  if (!state) throw new Error("useConnectivity requires ConnectivityProvider");
  return state;
}

/** True while offline: by the application's own view, or the browser's where there is none. */
export function useOffline(): boolean {
  const browserOffline = useSyncExternalStore(subscribeOnline, isBrowserOffline, () => false);
  return useContext(ConnectivityContext)?.offline ?? browserOffline;
}

/** The browser is sure that there is no network; when it is not sure, it says online. */
export function isBrowserOffline(): boolean {
  return globalThis.navigator?.onLine === false;
}

function subscribeOnline(listener: () => void): () => void {
  const stops = ["online", "offline"].map((name) => listenTo(globalThis.window, name, listener));
  return () => {
    for (const stop of stops) stop();
  };
}
