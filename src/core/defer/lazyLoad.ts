import { type ComponentType, type LazyExoticComponent, lazy } from "react";
import { type Clock, systemClock } from "../clock";
import { hasGoodConnection } from "../connection/goodConnection";
import { reportCrash } from "../reportCrash";
import { createStore, type Store } from "../store";
import { applyWaitingUpdate } from "../update/updateState";
import { isChunkLoadError } from "./chunkLoadError";

export type Loader<Module> = () => Promise<Module>;

const RETRY_MS = 150;

/**
 * Retries a failed load once. If that fails too, the file may belong to an older build: then a
 * waiting update is applied, and the promise stays pending while the page reloads.
 */
export function retryingLoader<Module>(
  load: Loader<Module>,
  askUpdate = true,
  { clock = systemClock as Clock, applyUpdate = applyWaitingUpdate } = {},
): Loader<Module> {
  return async () => {
    try {
      return await load();
    } catch {
      await new Promise<void>((resolve) => clock.after(RETRY_MS, resolve));
    }
    try {
      return await load();
    } catch (error) {
      if (askUpdate && (await applyUpdate())) return new Promise<never>(() => {});
      throw error;
    }
  };
}

const FIRST_WAIT_MS = 1000;
const MAX_WAIT_MS = 10_000;
/** Slow lines need a while for a large screen. */
const STALLED_MS = 20_000;
/** Counted like other failed loads, because the message begins like theirs. */
const STALLED = "Failed to fetch dynamically imported module: no response";

/** Retries until the module has loaded; never rejects. Calls `missing` after each failure. */
export async function loadWithRetries<Module>(
  load: Loader<Module>,
  clock: Clock,
  missing: (error: unknown) => void = () => {},
): Promise<Module> {
  let attempt = retryingLoader(load, true, { clock });
  for (let wait = FIRST_WAIT_MS; ; wait = Math.min(2 * wait, MAX_WAIT_MS)) {
    try {
      return await attempt();
    } catch (error) {
      // Any other error is a bug in the module, so report it, but only at the first attempt.
      if (attempt !== load && !isChunkLoadError(error)) reportCrash(error, { boundary: "late" });
      missing(error);
      await new Promise<void>((resolve) => clock.after(wait, resolve));
      attempt = load;
    }
  }
}

/**
 * A screen that loads when it is first shown, or earlier with `preload`. Its Suspense fallback
 * stays until the code has loaded; a failed load doesn't throw.
 */
export type LazyScreen<Props> = LazyExoticComponent<ComponentType<Props>> & {
  /** Loads the screen ahead of time, unless the connection is poor. */
  preload(): void;
  /**
   * Loads the screen on any connection. Never rejects; if it fails, rendering the screen tries
   * again.
   */
  fetch(): Promise<void>;
  /** The last load error while the screen is still loading, else null. */
  missing: Pick<Store<{ error: unknown } | null>, "get" | "subscribe">;
};

export function lazyWithPreload<Props>(
  load: Loader<{ default: ComponentType<Props> }>,
): LazyScreen<Props> {
  let fetching: Promise<void> | null = null;
  let loaded: { default: ComponentType<Props> } | null = null;
  const loadOnce = retryingLoader(load, false);
  const missing = createStore<{ error: unknown } | null>(null);

  function fetch(): Promise<void> {
    fetching ??= loadOnce().then(
      (module) => {
        loaded = module;
      },
      () => {
        fetching = null;
      },
    );
    return fetching;
  }

  async function loadAndKeep(): Promise<{ default: ComponentType<Props> }> {
    const showProblem = (error: unknown) => missing.set({ error });
    // Browsers wait forever for a stalled file, and only a reload requests it again.
    const cancel = systemClock.after(STALLED_MS, () => showProblem(STALLED));
    loaded = await loadWithRetries(load, systemClock, showProblem);
    cancel();
    missing.set(null);
    return loaded;
  }

  const screen = lazy(() => (loaded ? resolvedAtOnce(loaded) : loadAndKeep()));
  return Object.assign(screen, {
    fetch,
    missing,
    preload() {
      if (hasGoodConnection()) void fetch();
    },
  });
}

/**
 * A promise that calls back synchronously. With a real promise React would show the Suspense
 * fallback, which then stays for at least 300 ms.
 */
function resolvedAtOnce<Value>(value: Value): Promise<Value> {
  // biome-ignore lint/suspicious/noThenProperty: React needs only `then`.
  return { then: (take: (value: Value) => void) => take(value) } as Promise<Value>;
}
