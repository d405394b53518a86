import { useSyncExternalStore } from "react";
import type { Store } from "./store";

/** What a component needs of a store; `Store` and `sessionToken` both offer it. */
type Readable<T> = Pick<Store<T>, "get" | "subscribe">;

/** The store's value, re-rendering on change. */
export function useStore<T>(store: Readable<T>): T;
/** A part of the store's value; `select` must answer the same object while nothing changed. */
export function useStore<T, S>(store: Readable<T>, select: (value: T) => S): S;
export function useStore<T, S>(store: Readable<T>, select?: (value: T) => S): T | S {
  const read = () => (select ? select(store.get()) : store.get());
  return useSyncExternalStore(store.subscribe, read, read);
}
