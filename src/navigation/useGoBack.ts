import { useCallback } from "react";
import { type GuestGate, useGuestGate } from "./guestGate";
import type { MemoryHistory } from "./memoryHistory";
import { parentPathOf } from "./parentPath";
import { useAppHistory } from "./router";

/** Goes back. If the history is empty, opens `fallback`, which defaults to the parent screen. */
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
  // Going back should never ask a visitor to sign in.
  history.replace(gate?.stops(above) ? "/" : above);
}
