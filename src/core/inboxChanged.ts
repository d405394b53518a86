import { sessionToken } from "./session/sessionToken";
import { createListeners } from "./store";

const listeners = createListeners();

/** Runs when something has come into the player's inbox, or was opened, behind this page's back. */
export const onInboxChanged = listeners.add;

/** Tells it for the session of this token; whoever is signed in now may be somebody else. */
export function notifyInboxChanged(token: string | null): void {
  if (token !== null && token === sessionToken.get()) listeners.tell();
}
