export interface Store<T> {
  get(): T;
  /** Doesn't notify listeners if the value is the same (`Object.is`). */
  set(next: T): void;
  /** Returns a function that unsubscribes. */
  subscribe(listener: (value: T) => void): () => void;
}

export function createStore<T>(initial: T): Store<T> {
  let value = initial;
  const listeners = createListeners<T>();
  return {
    get: () => value,
    set(next) {
      if (Object.is(next, value)) return;
      value = next;
      listeners.notify(next);
    },
    subscribe: listeners.add,
  };
}

/** Sets some fields of a store's record. Doesn't notify listeners if none of them changes. */
export function patchStore<T extends object>(
  store: Pick<Store<T>, "get" | "set">,
  change: Partial<NoInfer<T>>,
): void {
  const held = store.get();
  const fields = Object.keys(change) as (keyof T)[];
  if (fields.some((field) => !Object.is(held[field], change[field]))) {
    store.set({ ...held, ...change });
  }
}

/** Listeners of an event without state. */
export interface Listeners<T> {
  add(listener: (value: T) => void): () => void;
  notify(value: T): void;
  count(): number;
}

export function createListeners<T = void>(): Listeners<T> {
  // Wrapped, so that the same function can be added twice.
  const entries = new Set<{ listener: (value: T) => void }>();
  return {
    add(listener) {
      const entry = { listener };
      entries.add(entry);
      return () => void entries.delete(entry);
    },
    notify(value) {
      // A copy, because a listener that subscribes again would be notified without end.
      for (const entry of [...entries]) if (entries.has(entry)) entry.listener(value);
    },
    count: () => entries.size,
  };
}
