import { type Arrival, CLICK_ID } from "@/core/arrival";
import { isRecord } from "@/core/isRecord";
import { localStore, readStoredJson, writeStoredJson } from "@/core/storage";
import { readInvitePath } from "./invitePath";
import { recordInviterCode } from "./inviterCode";

/** How a visitor first arrived, according to that visit's URL. */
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
const MAX_CHARACTERS = 100;
const KEPT_MS = 30 * 86_400_000;
const CLOCK_SLACK_MS = 60_000;

/** Returns the first visit of the last 30 days, or null. */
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
 * Stores how a visitor arrived and who invited them. An earlier record is kept unless it is empty.
 * Does nothing for members.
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

/** Reads the campaign parameters of a URL. */
export function campaignOf(query: URLSearchParams): Partial<FirstTouch> {
  return textsOf({
    utmSource: query.get("utm_source"),
    utmMedium: query.get("utm_medium"),
    utmCampaign: query.get("utm_campaign"),
  });
}

/** A short invitation link contains the same information as campaign parameters. */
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

/** Whether the record contains more than the time of the visit. */
const saysMore = (touch: FirstTouch) =>
  touch.entry === "invite" || TEXTS.some((name) => touch[name]);

function textsOf(found: Record<string, unknown>): Partial<FirstTouch> {
  const texts = TEXTS.map((name) => [name, found[name]] as const).filter(
    ([, text]) => typeof text === "string" && text !== "" && text.length <= MAX_CHARACTERS,
  );
  return Object.fromEntries(texts);
}

/** Returns the referrer's host if it is another site. */
function foreignHost(referrer: string): string | null {
  if (!/^https?:/.test(referrer)) return null;
  const { host } = new URL(referrer);
  return host === location.host ? null : host;
}
