import { registration } from "@/core/session/registration";
import { sessionToken } from "@/core/session/sessionToken";
import { tokenId } from "@/core/session/tokenId";
import { localStore } from "@/core/storage";

const PREFIX = "tarnivo.progress.";
/** The account that the current session saves for, as `<tokenId>:<code>`. */
export const SCOPE_KEY = `${PREFIX}session`;
/**
 * Has the same value as `SCOPE_KEY` while that account may still take over saves made on this
 * device without an account.
 */
export const CLAIM_KEY = `${PREFIX}claim`;

const CODE_PATTERN = /^[A-Za-z0-9]{6}$/;

/**
 * Separates this session's saves from others, by the account's public id. With `claim`, for a new
 * account, it also takes over the saves that were made on this device without an account.
 */
export function setProgressScope(token: string, code: string, claim = false): void {
  const id = tokenId(token);
  if (id === null || !CODE_PATTERN.test(code)) return;
  const scope = `${id}:${code}`;
  if (claim) localStore.set(CLAIM_KEY, scope);
  else localStore.remove(CLAIM_KEY);
  localStore.set(SCOPE_KEY, scope);
}

/** The public id of the account whose saves are in use. Null means the saves without an account. */
export function currentProgressScope(): string | null {
  const token = sessionToken.get();
  if (token === null || !registration.isRegistered(token)) return null;
  const [id, code = "", ...rest] = localStore.get(SCOPE_KEY)?.split(":") ?? [];
  return id === tokenId(token) && rest.length === 0 && CODE_PATTERN.test(code) ? code : null;
}

/**
 * True after signing in until the account's id is known. Until then the player can neither see nor
 * change the saves that were made on this device without an account.
 */
export function isProgressScopeUnknown(): boolean {
  return registration.isRegistered(sessionToken.get()) && currentProgressScope() === null;
}

/** The storage key of an account's copy of a slot. */
export function scopedProgressKey(code: string, slotKey: string): string {
  return `${PREFIX}${code}.${slotKey}`;
}

/** Returns the slot key for a changed storage key, or null if any slot may have changed. */
export function slotKeyOfStorageKey(storageKey: string | null): string | null {
  if (storageKey === null || storageKey === SCOPE_KEY) return null;
  const code = currentProgressScope();
  const prefix = code && scopedProgressKey(code, "");
  return prefix && storageKey.startsWith(prefix) ? storageKey.slice(prefix.length) : storageKey;
}
