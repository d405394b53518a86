import { useCallback } from "react";
import { type GuestGate, useGuestGate } from "./guestGate";
import type { MemoryHistory } from "./memoryHistory";
import { parentPathOf } from "./parentPath";
import { useAppHistory } from "./router";

/** One step back, or to the fallback (the screen above this one) where there is no way back. */
export function useGoBack(fallback?: string): () => void {
  const history = useAppHistory();
  const gate = useGuestGate();
  return useCallback(() => goBack(history, fallback, gate), [history, fallback, gate]);
}

export function goBack(
  history: MemoryHistory,
  fallback?: string,
  gate: Pick<GuestGate, "stops"> | null = null,
): void {
  if (history.previous() !== null) {
    history.back();
    return;
  }
  const above = fallback ?? parentPathOf(history.current().location.pathname);
  // Nobody who goes back wants to be asked to sign in.
  history.replace(gate?.stops(above) ? "/" : above);
}
