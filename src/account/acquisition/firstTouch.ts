import { type Arrival, CLICK_ID } from "@/core/arrival";
import { isRecord } from "@/core/isRecord";
import { localStore, readStoredJson, writeStoredJson } from "@/core/storage";
import { readInvitePath } from "./invitePath";
import { recordInviterCode } from "./inviterCode";

/** How a visitor first came to us, as far as the address of that visit said it. */
export interface FirstTouch {
  /** Epoch milliseconds. */
  at: number;
  entry: (typeof ENTRIES)[number];
  utmSource?: string;
  utmMedium?: string;
  utmCampaign?: string;
  clickId?: string;
  referrerHost?: string;
}

const FIRST_TOUCH_KEY = "tarnivo.first-touch.v1";
const ENTRIES = ["home", "invite", "game", "other"] as const;
const TEXTS = ["utmSource", "utmMedium", "utmCampaign", "clickId", "referrerHost"] as const;
const MOST_CHARACTERS = 100;
const KEPT_MS = 30 * 86_400_000;
const CLOCK_SLACK_MS = 60_000;

/** The first visit of the last 30 days; null when none is known. */
export function readFirstTouch(now = Date.now()): FirstTouch | null {
  const stored = readStoredJson<unknown>(FIRST_TOUCH_KEY, null);
  if (!isRecord(stored)) return null;
  const entry = ENTRIES.find((known) => known === stored.entry);
  const at = Number(stored.at);
  if (stored.v !== 1 || !entry || !(at > now - KEPT_MS && at <= now + CLOCK_SLACK_MS)) return null;
  return { at, entry, ...textsOf(stored) };
}

export function forgetFirstTouch(): void {
  localStore.remove(FIRST_TOUCH_KEY);
}

/**
 * Notes how a visitor came, and who invited them. What was noted before stays, unless it says nothing;
 * members came long ago.
 */
export function captureFirstTouch(arrival: Arrival, now = Date.now()): void {
  const { pathname, query } = readAddress(arrival);
  const inviter = query.get("by");
  if (inviter) recordInviterCode(inviter);
  if (arrival.signedIn) return;
  const touch: FirstTouch = {
    at: now,
    entry: entryOf(pathname),
    ...campaignOf(query),
    ...textsOf({
      clickId: [...query.keys()].find((name) => CLICK_ID.test(name)),
      referrerHost: foreignHost(arrival.referrer),
    }),
  };
  const before = readFirstTouch(now);
  if (before && (saysMore(before) || !saysMore(touch))) return;
  writeStoredJson(FIRST_TOUCH_KEY, { v: 1, ...touch });
}

/** The campaign that an address names. */
export function campaignOf(query: URLSearchParams): Partial<FirstTouch> {
  return textsOf({
    utmSource: query.get("utm_source"),
    utmMedium: query.get("utm_medium"),
    utmCampaign: query.get("utm_campaign"),
  });
}

/** A friend's short link says the same as a campaign's address, in fewer letters. */
function readAddress({ pathname, search }: Arrival) {
  const invitation = readInvitePath(pathname);
  if (!invitation) return { pathname, query: new URLSearchParams(search) };
  const { channel, gameId, inviterCode: by } = invitation;
  const query = new URLSearchParams({
    utm_source: channel,
    utm_medium: "invite",
    utm_campaign: "friend-invite",
    ...(by && { by }),
  });
  return { pathname: gameId ? `/g/${gameId}` : "/", query };
}

const FRIENDS_TABLE = /^\/(join|party\/join|g\/[^/]+\/room)\/(?!new(\/|$))/;

function entryOf(pathname: string): FirstTouch["entry"] {
  if (pathname === "/") return "home";
  if (FRIENDS_TABLE.test(pathname)) return "invite";
  return pathname.startsWith("/g/") ? "game" : "other";
}

/** More than that somebody came. */
const saysMore = (touch: FirstTouch) =>
  touch.entry === "invite" || TEXTS.some((name) => touch[name]);

function textsOf(found: Record<string, unknown>): Partial<FirstTouch> {
  const texts = TEXTS.map((name) => [name, found[name]] as const).filter(
    ([, text]) => typeof text === "string" && text !== "" && text.length <= MOST_CHARACTERS,
  );
  return Object.fromEntries(texts);
}

/** Of the page that led here only the host counts, and only when it is another. */
function foreignHost(referrer: string): string | null {
  if (!/^https?:/.test(referrer)) return null;
  const { host } = new URL(referrer);
  return host === location.host ? null : host;
}
