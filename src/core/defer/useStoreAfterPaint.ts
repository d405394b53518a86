import { startTransition, useEffect, useState } from "react";
import type { Store } from "../store";
import { afterPaint } from "./afterPaint";

/**
 * The store's value for a large part of the screen, which follows once the frame that brought the change
 * has been drawn: several changes at once cost one rendering, and that is done in small pieces, between
 * which a motion goes on.
 */
export function useStoreAfterPaint<T>(store: Pick<Store<T>, "get" | "subscribe">): T {
  const [shown, show] = useState(() => ({ store, value: store.get() }));
  useEffect(() => {
    const value = store.get();
    // It may have changed before anybody listened.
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
