import { startTransition, useEffect, useState } from "react";
import type { Store } from "../store";
import { afterPaint } from "./afterPaint";

/**
 * Like `useStore`, for a large subtree. It renders after the frame that shows the change, in a
 * transition, so that running animations stay smooth. Several changes before the paint cause one
 * render.
 */
export function useStoreAfterPaint<T>(store: Pick<Store<T>, "get" | "subscribe">): T {
  const [shown, show] = useState(() => ({ store, value: store.get() }));
  useEffect(() => {
    const value = store.get();
    // The store may have changed before this effect subscribed.
    show((before) =>
      before.store === store && before.value === value ? before : { store, value },
    );
    let callOff: (() => void) | null = null;
    const stop = store.subscribe(() => {
      callOff ??= afterPaint(() => {
        callOff = null;
        startTransition(() => show({ store, value: store.get() }));
      });
    });
    return () => {
      stop();
      callOff?.();
    };
  }, [store]);
  return shown.store === store ? shown.value : store.get();
}
