/** Text kept by key; no call ever throws, whatever the browser allows. */
export interface TextStore {
  get(key: string): string | null;
  /** True when the text reached storage. */
  set(key: string, text: string): boolean;
  /** True when the key is gone from storage. */
  remove(key: string): boolean;
}

const PROBE_KEY = "__qeb_probe__";

/** Kept on this device; in memory for this page where the browser forbids storage. */
export const localStore: TextStore = openStore(() => localStorage) ?? memoryStore();

/** Kept for this tab; nothing is kept where the browser forbids storage. */
export const sessionStore: TextStore = openStore(() => sessionStorage) ?? {
  get: () => null,
  set: () => false,
  remove: () => false,
};

/** The JSON value kept under the key, or the fallback when there is none that can be read. */
export function readStoredJson<T = unknown>(key: string, fallback: T, store = localStore): T {
  const text = store.get(key);
  if (text === null) return fallback;
  try {
    return (JSON.parse(text) as T) ?? fallback;
  } catch {
    return fallback;
  }
}

/** Keeps a value as JSON; answers whether it reached storage. */
export function writeStoredJson(key: string, value: unknown, store = localStore): boolean {
  try {
    return store.set(key, JSON.stringify(value));
  } catch {
    return false;
  }
}

/** The browser's own storage behind the wrapper, or null when it is of no use. */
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
  // A full storage takes nothing new, but still holds the session and what was saved.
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
