import { listenTo } from "../events";
import { localStore, type TextStore } from "../storage";
import { createListeners } from "../store";
import { registration } from "./registration";
import { tokenId } from "./tokenId";

const TOKEN_KEY = "tarnivo.token";

/** `ended`: the server no longer knew it; `revoked`: signed out; `local`: signed out here only. */
export type LogoutReason = "ended" | "revoked" | "local";

/** Whether the session reached storage, lives in this page only, or could not be removed. */
export type TokenPersistence = "stored" | "memory" | "clear-failed";

/** The bearer token of who is signed in. Listeners hear every set and clear, also of other tabs. */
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
    // Events arrive late: what storage has overtaken, or this tab knows already, is no news.
    const next = newValue || null;
    if (storage.get(TOKEN_KEY) !== newValue || next === token) return;
    take(next);
    listeners.tell(token);
  });

  return {
    get: (): string | null => token,
    /** Answers whether the token reached storage; it counts for this page either way. */
    set(next: string): boolean {
      if (next !== token && !registered.isRegistered(next)) registered.clear();
      take(next);
      ended = null;
      persistence = storage.set(TOKEN_KEY, next) ? "stored" : "memory";
      listeners.tell(next);
      return persistence === "stored";
    },
    /** Answers whether the token is gone from storage; it no longer counts here either way. */
    clear(reason: LogoutReason | null = null): boolean {
      ended = reason === "ended" ? tokenId(token) : null;
      token = null;
      outcome = reason;
      unannounced = reason === "ended";
      persistence = storage.remove(TOKEN_KEY) ? "stored" : "clear-failed";
      // Last, or another tab would for a moment take the session for one whose sign-up is unfinished.
      registered.clear();
      listeners.tell(null);
      return persistence === "stored";
    },
    subscribe: listeners.add,
    persistence: () => persistence,
    /** Why the last session ended; null since the last sign-in. */
    logoutOutcome: () => outcome,
    /** The server ended the session and the player has not been told yet. */
    sessionEndedUnannounced: () => unannounced,
    acknowledgeSessionEnded(): void {
      unannounced = false;
    },
    /** Token id of the session that the server ended, else null. */
    endedSession: () => ended,
  };
}
