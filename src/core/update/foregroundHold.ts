import { createContext, useContext, useEffect } from "react";
import { ConnectivityContext } from "../connection/connectivityContext";
import { createListeners } from "../store";

let holds = 0;
const changes = createListeners();

/** Pauses background downloads. Returns a function that resumes them. */
function holdForeground(): () => void {
  let held = true;
  holds += 1;
  changes.notify();
  return () => {
    if (!held) return;
    held = false;
    holds -= 1;
    changes.notify();
  };
}

/** True while a screen needs the connection for itself. */
export const foregroundHeld = (): boolean => holds > 0;

export const onForegroundChange = changes.add;

/** Registers a screen that keeps working offline. Returns a function that removes it. */
export const OfflineGateContext = createContext<(() => () => void) | null>(null);

/** Keeps the screen open when the connection drops. Returns true while offline. */
export function useOfflineHold(active: boolean): boolean {
  const register = useContext(OfflineGateContext);
  const offline = useContext(ConnectivityContext)?.offline ?? false;
  useEffect(() => (active ? register?.() : undefined), [active, register]);
  return active && offline;
}

/** Like `useOfflineHold`, and also pauses background downloads. */
export function useForegroundHold(active: boolean): boolean {
  useEffect(() => (active ? holdForeground() : undefined), [active]);
  return useOfflineHold(active);
}
