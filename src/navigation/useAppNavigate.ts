import { useCallback } from "react";
import { useGuestGate } from "./guestGate";
import type { MemoryHistory } from "./memoryHistory";
import { useAppHistory } from "./router";

export interface NavigateOptions {
  /** Replaces the current history entry. */
  replace?: boolean;
  /** Passed on to the next screen. */
  state?: unknown;
}

export type Navigate = (to: string, options?: NavigateOptions) => void;

/** Opens another screen, or asks visitors to sign in if it requires that. */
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
  // Going back, instead of adding an entry, restores the previous screen as the player left it.
  if (state === undefined && to === history.previous()) history.back();
  else if (replace) history.replace(to, state);
  else history.push(to, state);
}
