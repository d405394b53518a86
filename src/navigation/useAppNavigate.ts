import { useCallback } from "react";
import { useGuestGate } from "./guestGate";
import type { MemoryHistory } from "./memoryHistory";
import { useAppHistory } from "./router";

export interface NavigateOptions {
  /** Takes the place of the current screen in the way back. */
  replace?: boolean;
  /** Handed over to the next screen. */
  state?: unknown;
}

export type Navigate = (to: string, options?: NavigateOptions) => void;

/** Leads to another screen; a visitor who may not see it is asked to sign in first. */
export function useAppNavigate(): Navigate {
  const history = useAppHistory();
  const gate = useGuestGate();
  return useCallback(
    (to, options) => {
      if (gate?.stops(to)) gate.open(to);
      else goTo(history, to, options);
    },
    [history, gate],
  );
}

export function goTo(
  history: MemoryHistory,
  to: string,
  { replace = false, state }: NavigateOptions = {},
): void {
  // The screen beneath comes back as it was left, however somebody asks for it.
  if (state === undefined && to === history.previous()) history.back();
  else if (replace) history.replace(to, state);
  else history.push(to, state);
}
