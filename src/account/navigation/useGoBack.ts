import { useCallback } from "react";
import type { MemoryHistory } from "./memoryHistory";
import { parentPathOf } from "./parentPath";
import { useAppHistory } from "./router";

/** One step back, or to the fallback (the screen above this one) where there is no way back. */
export function useGoBack(fallback?: string): () => void {
  const history = useAppHistory();
  return useCallback(() => goBack(history, fallback), [history, fallback]);
}

export function goBack(history: MemoryHistory, fallback?: string): void {
  if (history.previous() !== null) history.back();
  else history.replace(fallback ?? parentPathOf(history.current().location.pathname));
}
