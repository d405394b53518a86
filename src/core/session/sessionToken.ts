import { listenTo } from "../events";
import { localStore, type TextStore } from "../storage";
import { createListeners } from "../store";
import { registration } from "./registration";
import { tokenId } from "./tokenId";

const TOKEN_KEY = "tarnivo.token";

/**
 * `ended`: the server rejected the token; `revoked`: signed out; `local`: signed out on this device
 * only.
 */
export type LogoutReason = "ended" | "revoked" | "local";

/** `memory`: the token couldn't be stored; `clear-failed`: it couldn't be removed from storage. */
export type TokenPersistence = "stored" | "memory" | "clear-failed";

/**
 * The bearer token of the signed-in player. Listeners are also called for changes in other tabs.
 */
export const sessionToken = createSessionToken(localStore, registration, globalThis.window);

export function createSessionToken(
  storage: TextStore,
  registered: { isRegistered(token: string): boolean; clear(): void },
  events?: EventTarget,
) {
  let token = storage.get(TOKEN_KEY) || null;
  let persistence: TokenPersistence = "stored";
  let outcome: LogoutReason | null = null;
  let unannounced = false;
  let ended: string | null = null;
  const listeners = createListeners<string | null>();

  function take(next: string | null): void {
    token = next;
    outcome = null;
    unannounced = false;
  }

  listenTo(events, "storage", (event) => {
    const { key, newValue } = event as StorageEvent;
    if ((key !== null && key !== TOKEN_KEY) || persistence !== "stored") return;
    // Ignore late events: storage has changed again since, or this tab has the token already.
    const next = newValue || null;
    if (storage.get(TOKEN_KEY) !== newValue || next === token) return;
    take(next);
    listeners.notify(token);
  });

  return {
    get: (): string | null => token,
    /** Returns whether the token was stored. The page uses it either way. */
    set(next: string): boolean {
      if (next !== token && !registered.isRegistered(next)) registered.clear();
      take(next);
      ended = null;
      persistence = storage.set(TOKEN_KEY, next) ? "stored" : "memory";
      listeners.notify(next);
      return persistence === "stored";
    },
    /** Returns whether the token was removed from storage. The page forgets it either way. */
    clear(reason: LogoutReason | null = null): boolean {
      ended = reason === "ended" ? tokenId(token) : null;
      token = null;
      outcome = reason;
      unannounced = reason === "ended";
      persistence = storage.remove(TOKEN_KEY) ? "stored" : "clear-failed";
      // Cleared after the token: otherwise another tab would briefly see a session with an
      // unfinished sign-up.
      registered.clear();
      listeners.notify(null);
      return persistence === "stored";
    },
    subscribe: listeners.add,
    persistence: () => persistence,
    /** Why the last session ended, or null since the last sign-in. */
    logoutOutcome: () => outcome,
    /** True if the server ended the session and the player hasn't been told yet. */
    sessionEndedUnannounced: () => unannounced,
    acknowledgeSessionEnded(): void {
      unannounced = false;
    },
    /** Id of the token that the server ended, else null. */
    endedSession: () => ended,
  };
}
