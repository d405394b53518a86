import { useCallback } from "react";
import { useGuestGate } from "./guestGate";
import type { MemoryHistory } from "./memoryHistory";
import { parentPathOf } from "./parentPath";
import { useAppHistory } from "./router";

/**
 * Goes back to the last screen that doesn't ask a visitor to sign in. If the history is empty, opens
 * `fallback`, which defaults to the parent screen.
 */
export function useGoBack(fallback?: string): () => void {
  const history = useAppHistory();
  const gate = useGuestGate();
  return useCallback(
    () => goBack(history, fallback, (pathname) => !gate?.stops(pathname)),
    [history, fallback, gate],
  );
}

export function goBack(
  history: MemoryHistory,
  fallback?: string,
  opens = (_pathname: string) => true,
): void {
  const here = () => history.current().location.pathname;
  if (history.previous() !== null) history.back(opens);
  else history.replace(fallback ?? parentPathOf(here()));
  if (!opens(here())) history.replace("/");
}
