import { type ComponentType, type LazyExoticComponent, lazy } from "react";
import { type Clock, systemClock } from "../clock";
import { hasGoodConnection } from "../connection/goodConnection";
import { applyWaitingUpdate } from "../update/updateState";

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

/** A screen that is fetched when it is first shown, or earlier by `preload`. */
export type LazyScreen<Props> = LazyExoticComponent<ComponentType<Props>> & {
  /** Fetches the screen while the player is still elsewhere; on a poor connection it does not. */
  preload(): void;
  /** Fetches it on any connection. Never fails: what went wrong shows where the screen is drawn. */
  fetch(): Promise<void>;
};

export function lazyWithPreload<Props>(
  load: Loader<{ default: ComponentType<Props> }>,
): LazyScreen<Props> {
  let coming: Promise<void> | null = null;
  let here: { default: ComponentType<Props> } | null = null;
  const ahead = retryingLoader(load, false);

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

  const screen = lazy(() => (here ? kept(here) : retryingLoader(load)()));
  return Object.assign(screen, {
    fetch,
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
