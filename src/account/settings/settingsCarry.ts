import { tokenId } from "@/core/session/tokenId";
import { sessionStore } from "@/core/storage";

const CARRY_KEY = "tarnivo.settings-carry.v1";

/**
 * Marks the session of a new account, which gets the sound and language settings of this device.
 * Null removes the mark.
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
