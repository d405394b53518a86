import { useSyncExternalStore } from "react";
import type { Store } from "./store";

/** Also matches `sessionToken`. */
type Readable<T> = Pick<Store<T>, "get" | "subscribe">;

export function useStore<T>(store: Readable<T>): T;
/** `select` must return the same object while nothing has changed. */
export function useStore<T, S>(store: Readable<T>, select: (value: T) => S): S;
export function useStore<T, S>(store: Readable<T>, select?: (value: T) => S): T | S {
  const read = () => (select ? select(store.get()) : store.get());
  return useSyncExternalStore(store.subscribe, read, read);
}
