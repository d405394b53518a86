/** A value that tells its listeners when it changes. */
export interface Store<T> {
  get(): T;
  /** Setting the value already held tells nobody. */
  set(next: T): void;
  /** Answers how to stop listening. */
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
      listeners.tell(next);
    },
    subscribe: listeners.add,
  };
}

/** Changes some fields of the record that a store holds; fields that stay as they are tell nobody. */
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

/** The listeners of a signal that carries no state of its own. */
export interface Listeners<T> {
  add(listener: (value: T) => void): () => void;
  tell(value: T): void;
  count(): number;
}

export function createListeners<T = void>(): Listeners<T> {
  // Each entry is an object of its own, so that one function may listen twice.
  const entries = new Set<{ listener: (value: T) => void }>();
  return {
    add(listener) {
      const entry = { listener };
      entries.add(entry);
      return () => void entries.delete(entry);
    },
    tell(value) {
      for (const { listener } of entries) listener(value);
    },
    count: () => entries.size,
  };
}
