import { type Clock, systemClock } from "../clock";
import { createStore, type Store } from "../store";
import { type Loader, loadWithRetries } from "./lazyLoad";

/**
 * Code that a screen needs only once it is in use. The store's value is null until the code has
 * loaded.
 */
export interface LateModule<Module> extends Pick<Store<Module | null>, "get" | "subscribe"> {
  /** Starts loading, and retries until it succeeds. */
  fetch(): Promise<Module>;
  /** Calls `action` with the module, at once or after it has loaded. */
  use(action: (module: Module) => void): void;
}

/** Modules that nothing has requested yet. */
const unrequested = new Set<LateModule<unknown>>();

/** Declares code that loads after its screen, when requested or with `fetchLateModules`. */
export function lateModule<Module>(
  load: Loader<Module>,
  clock: Clock = systemClock,
): LateModule<Module> {
  const loaded = createStore<Module | null>(null);
  let loading: Promise<Module> | null = null;

  async function loadAndKeep(): Promise<Module> {
    const module = await loadWithRetries(load, clock);
    loaded.set(module);
    return module;
  }

  const late: LateModule<Module> = {
    ...loaded,
    fetch() {
      unrequested.delete(late);
      loading ??= loadAndKeep();
      return loading;
    },
    use(action) {
      const module = loaded.get();
      if (module) action(module);
      else void late.fetch().then(action);
    },
  };
  unrequested.add(late);
  return late;
}

/** Limits parallel downloads, so that they don't delay the player's own requests. */
const AT_ONCE = 4;
/** After this time a slow download no longer blocks the next one. */
const SLOW_LOAD_MS = 5000;

/**
 * Loads all modules declared so far, the newest first, because they belong to the current screen.
 * Call it when the screen is ready for use, so that its late parts also work if the connection
 * drops.
 */
export async function fetchLateModules(): Promise<void> {
  await Promise.all(Array.from({ length: AT_ONCE }, fetchInTurn));
}

async function fetchInTurn(): Promise<void> {
  // A loaded module may declare further ones.
  for (let late = newest(); late; late = newest()) {
    const patience = new Promise<void>((resolve) => systemClock.after(SLOW_LOAD_MS, resolve));
    await Promise.race([late.fetch(), patience]);
  }
}

const newest = () => [...unrequested].at(-1);
