import { isNumber, isText, matching, oneOf } from "@/core/checks";
import { or, type Reader, strictReader } from "@/core/reading";
import { tokenId } from "@/core/session/tokenId";
import { localStore, readStoredJson, writeStoredJson } from "@/core/storage";

const INVITER_KEY = "tarnivo.invited-by.v1";
const VALID_MS = 2_592_000_000;
const CODE = /^[a-z0-9]{6}$/;

interface InviterRecord {
  v: 1;
  code: string;
  /** When the invitation was opened. */
  at: number;
  /** Token id of the session that the invitation belongs to; null until someone signs in. */
  session: string | null;
}

/** Remembers the inviter of an opened invitation. */
export function recordInviterCode(code: string): void {
  const folded = code.toLowerCase();
  if (!CODE.test(folded)) return;
  write({ v: 1, code: folded, at: Date.now(), session: null });
}

/**
 * Returns who invited the player of this session. Ignores the player's own code and invitations of
 * other accounts.
 */
export function inviterCode(token: string | null, ownCode: string | null): string | null {
  const record = read();
  if (!record) return null;
  const session = tokenId(token);
  const isForeign = record.session !== null && record.session !== session;
  if (isForeign || isSameCode(record.code, ownCode)) {
    clearInviterCode();
    return null;
  }
  if (record.session === null && session !== null) write({ ...record, session });
  return record.code;
}

export function clearInviterCode(): void {
  localStore.remove(INVITER_KEY);
}

/** Forgets the inviter if it is this player, for example when they have become friends. */
export function dropInviterCodeIf(token: string | null, code: string): void {
  if (isSameCode(inviterCode(token, null), code)) clearInviterCode();
}

function isSameCode(code: string | null, other: string | null): boolean {
  return code !== null && code === other?.toLowerCase();
}

const readRecord: Reader<InviterRecord | null> = strictReader(
  { v: oneOf(1), code: matching(CODE), at: isNumber },
  { session: or(isText, null) },
);

function read(): InviterRecord | null {
  const record = readRecord(readStoredJson<unknown>(INVITER_KEY, null));
  const age = Date.now() - (record?.at ?? 0);
  return age >= 0 && age <= VALID_MS ? record : null;
}

function write(record: InviterRecord): void {
  writeStoredJson(INVITER_KEY, record);
}
