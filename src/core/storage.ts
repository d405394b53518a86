/** Never throws, even if the browser blocks storage. */
export interface TextStore {
  get(key: string): string | null;
  /** Returns true if the text was stored. */
  set(key: string, text: string): boolean;
  /** Returns true if the key was removed from storage. */
  remove(key: string): boolean;
}

const PROBE_KEY = "__qeb_probe__";

/** Persistent. If the browser blocks storage, it lasts for this page only. */
export const localStore: TextStore = openStore(() => localStorage) ?? memoryStore();

/** Lasts as long as the tab. If the browser blocks storage, nothing is stored. */
export const sessionStore: TextStore = openStore(() => sessionStorage) ?? {
  get: () => null,
  set: () => false,
  remove: () => false,
};

/** Returns the fallback if the key is missing or its JSON is damaged. */
export function readStoredJson<T = unknown>(key: string, fallback: T, store = localStore): T {
  const text = store.get(key);
  if (text === null) return fallback;
  try {
    return (JSON.parse(text) as T) ?? fallback;
  } catch {
    return fallback;
  }
}

/** Returns whether the value was stored. */
export function writeStoredJson(key: string, value: unknown, store = localStore): boolean {
  try {
    return store.set(key, JSON.stringify(value));
  } catch {
    return false;
  }
}

/** Returns null if the browser's storage can't be used. */
export function openStore(browserStorage: () => Storage): TextStore | null {
  const attempt = <T>(use: (storage: Storage) => T, failed: T): T => {
    try {
      return use(browserStorage());
    } catch {
      return failed;
    }
  };
  const done = (use: (storage: Storage) => void) =>
    attempt((storage) => {
      use(storage);
      return true;
    }, false);

  const store: TextStore = {
    get: (key) => attempt((storage) => storage.getItem(key), null),
    set: (key, text) => done((storage) => storage.setItem(key, text)),
    remove: (key) => done((storage) => storage.removeItem(key)),
  };
  const writable = store.set(PROBE_KEY, "1") && store.remove(PROBE_KEY);
  // A full storage is still useful for reading: it has the session and saved games.
  return writable || attempt((storage) => storage.length > 0, false) ? store : null;
}

function memoryStore(): TextStore {
  const kept = new Map<string, string>();
  return {
    get: (key) => kept.get(key) ?? null,
    set(key, text) {
      kept.set(key, text);
      return false;
    },
    remove(key) {
      kept.delete(key);
      return false;
    },
  };
}
