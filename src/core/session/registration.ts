/*
 * Holds the id of one token whose sign-up is finished, in storage and in memory. `mark` and
 * `clear` change both and then notify, while storage events bring in changes from other tabs.
 * After a failed write, memory alone counts.
 */
import { listenTo } from "../events";
import { localStore, type TextStore } from "../storage";
import { createListeners } from "../store";
import { tokenId } from "./tokenId";

const REGISTRATION_KEY = "tarnivo.registration.v1";

/** Remembers which session has finished sign-up by choosing a name. */
export const registration = createRegistration(localStore, globalThis.window);

export function createRegistration(storage: TextStore, events?: EventTarget) {
  let stored = storage.get(REGISTRATION_KEY);
  /** The token marked in this page. Valid even if it couldn't be stored. */
  let marked: string | null = null;
  let lastWriteFailed = false;
  const listeners = createListeners();

  listenTo(events, "storage", (event) => {
    const { key, newValue } = event as StorageEvent;
    // The key is null when the whole storage was cleared, which affects this entry too.
    if (key !== null && key !== REGISTRATION_KEY) return;
    // An event counts only if storage still holds its value; a later write makes it outdated.
    if (lastWriteFailed || storage.get(REGISTRATION_KEY) !== newValue) return;
    stored = newValue;
    marked = null;
    listeners.notify();
  });

  return {
    isRegistered(token: string | null): boolean {
      if (token === null) return false;
      // Tokens without an id match only through `marked`.
      return token === marked || (stored !== null && tokenId(token) === stored);
    },
    mark(token: string): void {
      marked = token;
      stored = tokenId(token);
      lastWriteFailed = stored === null || !storage.set(REGISTRATION_KEY, stored);
      listeners.notify();
    },
    clear(): void {
      marked = null;
      stored = null;
      lastWriteFailed = !storage.remove(REGISTRATION_KEY);
      listeners.notify();
    },
    subscribe: listeners.add,
  };
}
