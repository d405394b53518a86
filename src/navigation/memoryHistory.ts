import { createListeners } from "@/core/store";

/** Where a screen stands. The address bar always shows `/`; this is what the screens go by. */
export interface AppLocation {
  pathname: string;
  /** With its `?`, or empty. */
  search: string;
  /** With its `#`, or empty. */
  hash: string;
  /** Another one for every visit. */
  key: string;
  /** What the last screen handed over; a reload would lose it. */
  state: unknown;
}

export type NavigationAction = "PUSH" | "REPLACE" | "POP";

export interface Navigation {
  action: NavigationAction;
  location: AppLocation;
}

/**
 * The way back through the screens; it knows nothing of what is still ahead. No screen lies in it
 * twice in a row, or Back would look broken.
 */
export interface MemoryHistory {
  /** The newest entry. The screen on show may still be the one before it. */
  current(): Navigation;
  /** Address of the entry that `back` leads to, or null. */
  previous(): string | null;
  push(address: string, state?: unknown): void;
  /** Leaves out the current entry where the one beneath already is that screen. */
  replace(address: string, state?: unknown): void;
  /** One step back, or as far as to a screen that opens; nothing happens on the first entry. */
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
  const tell = (done: NavigationAction) => {
    action = done;
    listeners.tell(current());
  };
  const previous = () => (entries.length > 1 ? addressOf(entries.at(-2) as AppLocation) : null);
  const replace = (address: string, state?: unknown) => {
    const isBeneath = address === previous();
    if (isBeneath) entries.pop();
    // What the screen beneath was handed is still its own, unless it is handed something new.
    if (!isBeneath || state !== undefined) entries[entries.length - 1] = locationAt(address, state);
    tell("REPLACE");
  };

  return {
    current,
    previous,
    push(address, state) {
      if (address === addressOf(current().location)) return replace(address, state);
      entries.push(locationAt(address, state));
      tell("PUSH");
    },
    replace,
    back(opens = () => true) {
      if (entries.length < 2) return;
      do entries.pop();
      while (entries.length > 1 && !opens(current().location.pathname));
      tell("POP");
    },
    subscribe: listeners.add,
  };
}

/** Path, query and fragment of a location as one text. */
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
  // A mark with nothing behind it means the same as no mark.
  if (at < 0 || at === text.length - 1) return [at < 0 ? text : text.slice(0, at), ""];
  return [text.slice(0, at), text.slice(at)];
}
