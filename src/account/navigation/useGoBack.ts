import { useCallback } from "react";
import { parentPathOf } from "./parentPath";
import { useAppHistory } from "./router";

/** One step back, or to the fallback (the screen above this one) where there is no way back. */
export function useGoBack(fallback?: string): () => void {
  const history = useAppHistory();
  return useCallback(() => {
    if (history.previous() !== null) history.back();
    else history.replace(fallback ?? parentPathOf(history.current().location.pathname));
  }, [history, fallback]);
}
