import { readSentCode } from "@/account/signIn/sentCode";
import { paths } from "@/catalog/paths";
import { isRecord } from "@/core/isRecord";
import { readStoredJson, sessionStore, writeStoredJson } from "@/core/storage";
import { clearLoginIntent, INTENT_KEY } from "./keptIntent";
import { sanitizeDestination } from "./sanitizeDestination";

const INTENT_LIFE_MS = 900_000;
const MAX_LENGTH = 512;

/** The path to open after signing in. Stored for this tab, so that a reload doesn't lose it. */
export function readLoginIntent(now = Date.now()): string | null {
  const text = sessionStore.get(INTENT_KEY);
  if (text === null) return null;
  const intent =
    text.length <= MAX_LENGTH && readStoredJson<unknown>(INTENT_KEY, null, sessionStore);
  const destination = readDestination(intent, now);
  if (destination === null) clearLoginIntent();
  return destination;
}

/**
 * Returns the screen on which a reload continues an unfinished sign-in. A sheet isn't reopened, so
 * a code that was sent is entered on the page.
 */
export function readSignInPlace(now = Date.now()): string | null {
  const destination = readLoginIntent(now);
  return destination !== null && readSentCode(sessionStore, now) ? paths.login : destination;
}

/** Stores the destination for 15 minutes. An unsafe one clears the stored value. */
export function saveLoginIntent(destination: string, now = Date.now()): void {
  const safe = sanitizeDestination(destination, true);
  if (safe === null) {
    clearLoginIntent();
  } else if (readLoginIntent(now) !== safe) {
    const intent = { v: 1, destination: safe, expires: now + INTENT_LIFE_MS };
    writeStoredJson(INTENT_KEY, intent, sessionStore);
  }
}

function readDestination(intent: unknown, now: number): string | null {
  if (!isRecord(intent) || intent.v !== 1 || typeof intent.expires !== "number") return null;
  const alive = intent.expires > now && intent.expires <= now + INTENT_LIFE_MS;
  return alive ? sanitizeDestination(intent.destination, true) : null;
}
