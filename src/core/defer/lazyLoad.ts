import { type ComponentType, type LazyExoticComponent, lazy } from "react";
import { type Clock, systemClock } from "../clock";
import { hasGoodConnection } from "../connection/goodConnection";
import { reportCrash } from "../reportCrash";
import { createStore, type Store } from "../store";
import { applyWaitingUpdate } from "../update/updateState";
import { isChunkLoadError } from "./chunkLoadError";

/** Fetches a module when it is called. */
export type Loader<Module> = () => Promise<Module>;

const RETRY_MS = 150;

/**
 * Tries a failed load once more. When that fails too, the file may have gone with an older build:
 * then a waiting update is applied, and the promise stays open while the page reloads.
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
const LONGEST_WAIT_MS = 10_000;

/**
 * Never fails: what does not come is asked for again and again, so that it is there once the network
 * is. `missing` hears of each time that it did not come.
 */
export async function loadAtLast<Module>(
  load: Loader<Module>,
  clock: Clock,
  missing: (error: unknown) => void = () => {},
): Promise<Module> {
  let attempt = retryingLoader(load, true, { clock });
  for (let wait = FIRST_WAIT_MS; ; wait = Math.min(2 * wait, LONGEST_WAIT_MS)) {
    try {
      return await attempt();
    } catch (error) {
      // Code that breaks by itself is a fault of ours, and will not get better.
      if (attempt !== load && !isChunkLoadError(error)) reportCrash(error, { boundary: "late" });
      missing(error);
      await new Promise<void>((resolve) => clock.after(wait, resolve));
      attempt = load;
    }
  }
}

/**
 * A screen that is fetched when it is first shown, or earlier by `preload`. Until it comes, what
 * stands in for it stays: it never breaks the screens around it.
 */
export type LazyScreen<Props> = LazyExoticComponent<ComponentType<Props>> & {
  /** Fetches the screen while the player is still elsewhere; on a poor connection it does not. */
  preload(): void;
  /** Fetches it on any connection. Never fails: what went wrong shows where the screen is drawn. */
  fetch(): Promise<void>;
  /** Why it could not be had so far; null while nothing is wrong. */
  missing: Pick<Store<{ error: unknown } | null>, "get" | "subscribe">;
};

export function lazyWithPreload<Props>(
  load: Loader<{ default: ComponentType<Props> }>,
): LazyScreen<Props> {
  let coming: Promise<void> | null = null;
  let here: { default: ComponentType<Props> } | null = null;
  const ahead = retryingLoader(load, false);
  const missing = createStore<{ error: unknown } | null>(null);

  function fetch(): Promise<void> {
    coming ??= ahead().then(
      (module) => {
        here = module;
      },
      () => {
        coming = null;
      },
    );
    return coming;
  }

  async function loadHere(): Promise<{ default: ComponentType<Props> }> {
    here = await loadAtLast(load, systemClock, (error) => missing.set({ error }));
    missing.set(null);
    return here;
  }

  const screen = lazy(() => (here ? kept(here) : loadHere()));
  return Object.assign(screen, {
    fetch,
    missing,
    preload() {
      if (hasGoodConnection()) void fetch();
    },
  });
}

/**
 * A promise that tells its value at once. With a real one the player would first see what stands in
 * for the screen, and that stays for 300 ms once it shows.
 */
function kept<Value>(value: Value): Promise<Value> {
  // biome-ignore lint/suspicious/noThenProperty: React needs no more of a promise.
  return { then: (take: (value: Value) => void) => take(value) } as Promise<Value>;
}
