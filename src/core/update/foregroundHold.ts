import { createContext, useContext, useEffect } from "react";
import { ConnectivityContext } from "../connection/connectivityContext";
import { createListeners } from "../store";

let holds = 0;
const changes = createListeners();

/** Keeps downloads in the background waiting until the answered function is called. */
function holdForeground(): () => void {
  let held = true;
  holds += 1;
  changes.tell();
  return () => {
    if (!held) return;
    held = false;
    holds -= 1;
    changes.tell();
  };
}

/** Whether a screen wants the line for itself. */
export const foregroundHeld = (): boolean => holds > 0;

/** Calls back after every hold and every release. */
export const onForegroundChange = changes.add;

/** Registers a screen that stays on show without a connection; answers how to take it back. */
export const OfflineGateContext = createContext<(() => () => void) | null>(null);

/** Keeps the screen on show when the connection drops; true while it has dropped. */
export function useOfflineHold(active: boolean): boolean {
  const register = useContext(OfflineGateContext);
  const offline = useContext(ConnectivityContext)?.offline ?? false;
  useEffect(() => (active ? register?.() : undefined), [active, register]);
  return active && offline;
}

/** The same for screens that also want the line for themselves. */
export function useForegroundHold(active: boolean): boolean {
  useEffect(() => (active ? holdForeground() : undefined), [active]);
  return useOfflineHold(active);
}
