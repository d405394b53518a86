import { useCallback, useSyncExternalStore } from "react";
import { afterPaint } from "./afterPaint";
import type { Store } from "./store";

/**
 * The store's value for a large part of the screen, which follows once the frame that brought the change
 * has been drawn: a motion ends without a stutter, and several changes at once cost one rendering.
 */
export function useStoreAfterPaint<T>(store: Pick<Store<T>, "get" | "subscribe">): T {
  const follow = useCallback(
    (tell: () => void) => {
      let callOff: (() => void) | null = null;
      const stop = store.subscribe(() => {
        callOff ??= afterPaint(() => {
          callOff = null;
          tell();
        });
      });
      return () => {
        stop();
        callOff?.();
      };
    },
    [store],
  );
  return useSyncExternalStore(follow, store.get, store.get);
}
