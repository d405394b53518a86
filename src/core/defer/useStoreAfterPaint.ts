import { startTransition, useEffect, useReducer } from "react";
import type { Store } from "../store";
import { afterPaint } from "./afterPaint";

/**
 * Like `useStore`, for a large subtree. It renders after the frame that shows the change, in a
 * transition, so that running animations stay smooth. Several changes before the paint cause one
 * render.
 */
export function useStoreAfterPaint<T>(store: Pick<Store<T>, "get" | "subscribe">): T {
  // A reducer reads the store when React renders, which can be later than the call of `show`.
  const [shown, show] = useReducer(
    (before: { store: typeof store; value: T }, from: typeof store) => {
      const value = from.get();
      return before.store === from && before.value === value ? before : { store: from, value };
    },
    null,
    () => ({ store, value: store.get() }),
  );
  useEffect(() => {
    // The store may have changed before this effect subscribed.
    show(store);
    let callOff: (() => void) | null = null;
    const stop = store.subscribe(() => {
      callOff ??= afterPaint(() => {
        callOff = null;
        startTransition(() => show(store));
      });
    });
    return () => {
      stop();
      callOff?.();
    };
  }, [store]);
  return shown.store === store ? shown.value : store.get();
}
