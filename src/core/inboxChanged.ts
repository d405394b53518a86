import { sessionToken } from "./session/sessionToken";
import { createListeners } from "./store";

const listeners = createListeners();

/**
 * Notifies when the player's inbox has changed outside this page: a new message, or one that was
 * opened.
 */
export const onInboxChanged = listeners.add;

/** Ignored if another session than the token's is signed in by now. */
export function notifyInboxChanged(token: string | null): void {
  if (token !== null && token === sessionToken.get()) listeners.notify();
}
