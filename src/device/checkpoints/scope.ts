import { registration } from "@/core/session/registration";
import { sessionToken } from "@/core/session/sessionToken";
import { tokenId } from "@/core/session/tokenId";
import { localStore } from "@/core/storage";

const PREFIX = "tarnivo.progress.";
/** Which account the signed-in session saves for: `<tokenId>:<code>`. */
export const SCOPE_KEY = `${PREFIX}session`;
/** The same text while the device's anonymous saves are to go over to that account. */
export const CLAIM_KEY = `${PREFIX}claim`;

const CODE_PATTERN = /^[A-Za-z0-9]{6}$/;

/**
 * Keeps the saves of this session apart under the account's public id. A just-created account also
 * claims what was saved on the device before.
 */
export function setProgressScope(token: string, code: string, claim = false): void {
  const id = tokenId(token);
  if (id === null || !CODE_PATTERN.test(code)) return;
  const scope = `${id}:${code}`;
  if (claim) localStore.set(CLAIM_KEY, scope);
  else localStore.remove(CLAIM_KEY);
  localStore.set(SCOPE_KEY, scope);
}

/** The public id of the account whose saves count now; null for the device's own. */
export function currentProgressScope(): string | null {
  const token = sessionToken.get();
  if (token === null || !registration.isRegistered(token)) return null;
  const [id, code = "", ...rest] = localStore.get(SCOPE_KEY)?.split(":") ?? [];
  return id === tokenId(token) && rest.length === 0 && CODE_PATTERN.test(code) ? code : null;
}

/**
 * A player has signed in, and it is not known yet whose saves are theirs. Until then they neither see
 * nor change what somebody has played on this device without an account.
 */
export function awaitsProgressScope(): boolean {
  return registration.isRegistered(sessionToken.get()) && currentProgressScope() === null;
}

/** Where the account's copy of a slot is stored. */
export function scopedProgressKey(code: string, slotKey: string): string {
  return `${PREFIX}${code}.${slotKey}`;
}

/** The slot that a changed storage key belongs to; null when it belongs to none. */
export function gameKeyOfProgressKey(storageKey: string | null): string | null {
  if (storageKey === null || storageKey === SCOPE_KEY) return null;
  const code = currentProgressScope();
  const prefix = code && scopedProgressKey(code, "");
  return prefix && storageKey.startsWith(prefix) ? storageKey.slice(prefix.length) : storageKey;
}
