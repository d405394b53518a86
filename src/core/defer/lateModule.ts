import { type Clock, systemClock } from "../clock";
import { createStore, type Store } from "../store";
import { type Loader, loadAtLast } from "./lazyLoad";

/** Code that a screen needs only once it is in use. Null until it has come. */
export interface LateModule<Module> extends Pick<Store<Module | null>, "get" | "subscribe"> {
  /** Asks for it; until it comes, the network is tried again and again. */
  fetch(): Promise<Module>;
  /** Does this with the module: at once, or as soon as it has come. */
  use(action: (module: Module) => void): void;
}

/** What was declared on this page and has not been asked for yet. */
const waiting = new Set<LateModule<unknown>>();

/** Declares code that comes after the screen that needs it: see `fetchLateModules`. */
export function lateModule<Module>(
  load: Loader<Module>,
  clock: Clock = systemClock,
): LateModule<Module> {
  const loaded = createStore<Module | null>(null);
  let coming: Promise<Module> | null = null;

  async function loadHere(): Promise<Module> {
    const module = await loadAtLast(load, clock);
    loaded.set(module);
    return module;
  }

  const late: LateModule<Module> = {
    ...loaded,
    fetch() {
      waiting.delete(late);
      coming ??= loadHere();
      return coming;
    },
    use(action) {
      const module = loaded.get();
      if (module) action(module);
      else void late.fetch().then(action);
    },
  };
  waiting.add(late);
  return late;
}

/** More at once would hold up what the player asks for meanwhile. */
const AT_ONCE = 4;
/** One that does not come holds up the others for no longer. */
const PATIENCE_MS = 5000;

/**
 * Asks for everything that the code on this page has declared as late, the newest first: it belongs to
 * the screen that has just come. To be called when that can be used, so that all is at hand when it is
 * wanted, also when the network has gone by then.
 */
export async function fetchLateModules(): Promise<void> {
  await Promise.all(Array.from({ length: AT_ONCE }, fetchInTurn));
}

async function fetchInTurn(): Promise<void> {
  // What comes may declare more.
  for (let late = newest(); late; late = newest()) {
    const patience = new Promise<void>((resolve) => systemClock.after(PATIENCE_MS, resolve));
    await Promise.race([late.fetch(), patience]);
  }
}

const newest = () => [...waiting].at(-1);
