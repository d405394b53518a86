import { createListeners } from "@/core/store";

/** The screens' own location. The address bar always shows `/`. */
export interface AppLocation {
  pathname: string;
  /** With its `?`, or empty. */
  search: string;
  /** With its `#`, or empty. */
  hash: string;
  /** Unique for each visit. */
  key: string;
  /** Data from the previous screen. Lost on reload. */
  state: unknown;
}

export type NavigationAction = "PUSH" | "REPLACE" | "POP";

export interface Navigation {
  action: NavigationAction;
  location: AppLocation;
}

/**
 * A history with past entries only; there is no forward stack. The same address never occurs twice
 * in a row, because Back would then seem to do nothing.
 */
export interface MemoryHistory {
  /** The newest entry. While the next screen is loading, the previous one is still visible. */
  current(): Navigation;
  /** The address that `back` leads to, or null. */
  previous(): string | null;
  push(address: string, state?: unknown): void;
  /** If the previous entry already has this address, removes the current entry instead. */
  replace(address: string, state?: unknown): void;
  /** Changes where Back leads when it returns to this visit. The visible screen stays. */
  returnTo(key: string, address: string): void;
  /**
   * Goes back to the last entry for which `opens` returns true, by default the previous one. Does
   * nothing on the first entry.
   */
  back(opens?: (pathname: string) => boolean): void;
  subscribe(listener: (navigation: Navigation) => void): () => void;
}

export function createMemoryHistory(initialAddress: string): MemoryHistory {
  let visits = 0;
  const locationAt = (address: string, state: unknown): AppLocation => {
    visits += 1;
    return { ...splitAddress(address), key: String(visits), state: state ?? null };
  };
  const entries = [locationAt(initialAddress, null)];
  let action: NavigationAction = "POP";
  const listeners = createListeners<Navigation>();

  const current = (): Navigation => ({ action, location: entries.at(-1) as AppLocation });
  const notify = (done: NavigationAction) => {
    action = done;
    listeners.notify(current());
  };
  const previous = () => (entries.length > 1 ? addressOf(entries.at(-2) as AppLocation) : null);
  const replace = (address: string, state?: unknown) => {
    const isBeneath = address === previous();
    if (isBeneath) entries.pop();
    // The previous entry keeps its own state, unless there is a new one.
    if (!isBeneath || state !== undefined) entries[entries.length - 1] = locationAt(address, state);
    notify("REPLACE");
  };

  return {
    current,
    previous,
    push(address, state) {
      if (address === addressOf(current().location)) return replace(address, state);
      entries.push(locationAt(address, state));
      notify("PUSH");
    },
    replace,
    returnTo(key, address) {
      const index = entries.findIndex((entry) => entry.key === key);
      const entry = entries[index];
      if (entry) entries[index] = { ...entry, ...splitAddress(address) };
    },
    back(opens = () => true) {
      if (entries.length < 2) return;
      do entries.pop();
      while (entries.length > 1 && !opens(current().location.pathname));
      notify("POP");
    },
    subscribe: listeners.add,
  };
}

export function addressOf({ pathname, search, hash }: AddressParts): string {
  return pathname + search + hash;
}

export type AddressParts = Pick<AppLocation, "pathname" | "search" | "hash">;

export function splitAddress(address: string): AddressParts {
  const [beforeHash, hash] = cutAt(address, "#");
  const [pathname, search] = cutAt(beforeHash, "?");
  return { pathname: pathname || "/", search, hash };
}

function cutAt(text: string, mark: string): [string, string] {
  const at = text.indexOf(mark);
  // A trailing "?" or "#" is dropped.
  if (at < 0 || at === text.length - 1) return [at < 0 ? text : text.slice(0, at), ""];
  return [text.slice(0, at), text.slice(at)];
}
