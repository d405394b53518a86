import { tokenId } from "@/core/session/tokenId";
import { sessionStore } from "@/core/storage";

const CARRY_KEY = "tarnivo.settings-carry.v1";

/**
 * Marks the session of a new account, which is to receive the sound and language chosen on this
 * device before signing up. Null: no session is.
 */
export function markSettingsCarry(token: string | null): void {
  const id = tokenId(token);
  if (id === null) sessionStore.remove(CARRY_KEY);
  else sessionStore.set(CARRY_KEY, id);
}

export function carriesSettings(token: string | null): boolean {
  const id = tokenId(token);
  return id !== null && sessionStore.get(CARRY_KEY) === id;
}
