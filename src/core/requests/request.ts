import { type Clock, systemClock } from "../clock";
import { isBrowserOffline } from "../connection/connectivityContext";
import { updateServerTime } from "../connection/serverTime";
import {
  API_REACHABLE_EVENT,
  API_TRANSPORT_FAILED_EVENT,
  API_WROTE_EVENT,
  raise,
  UPDATE_REQUIRED_EVENT,
} from "../events";
import { isRecord } from "../isRecord";
import { loadNativeIdentity, nativeIdentity } from "../native/nativeIdentity";
import { platformKind } from "../native/nativeShell";
import { withSafeTexts } from "../safeTexts";
import { sessionToken } from "../session/sessionToken";
import { holdUpdate } from "../update/updateHolds";
import { buildSettings } from "./buildSettings";
import { scrambleBody, unscrambleAnswer } from "./scramble";

/** Absolute, or `/api` on the page's own origin. */
export const API_BASE = `${buildSettings.apiOrigin}/api`;

/**
 * On the page's own origin the API gets the cache rules of static files, so the HTTP cache is
 * bypassed.
 */
export const API_CACHE_MODE: RequestCache = /^https?:\/\//i.test(API_BASE) ? "default" : "no-store";

export interface ApiRequestOptions {
  /** Defaults to GET without a body, and to POST with one. */
  method?: "GET" | "POST" | "PUT" | "PATCH" | "DELETE";
  /** A JSON value, or `FormData`, which is sent unchanged. */
  body?: unknown;
  /** False omits the bearer token. */
  auth?: boolean;
  timeoutMs?: number;
  /** Lets the request continue after the page has closed. */
  keepalive?: boolean;
  lobbyVisit?: string;
  /** Id of the sign-in attempt that this request belongs to. */
  authJourney?: string;
}

/** `data` is null if the response had no readable body. */
export type ApiResult<T = unknown> = {
  /** The HTTP status, or 0 if there was no usable response. */
  status: number;
  /** Seconds to wait, from the `Retry-After` header. */
  retryAfter?: number;
  /** The request wasn't sent, because there was no network. */
  unsent?: boolean;
} & ({ ok: true; data: T | null } | { ok: false; data: unknown });

/** Never throws or rejects. A failure is returned with its status. */
export function apiRequest<T = unknown>(
  path: string,
  options: ApiRequestOptions = {},
): Promise<ApiResult<T>> {
  return sendRequest<T>(path, options, browser);
}

/** The URL of a file on the API's origin, such as an avatar. */
export function apiAssetUrl(path: string): string {
  return /^(https?|blob|data):/.test(path) ? path : buildSettings.apiOrigin + path;
}

export interface RequestWorld {
  fetch: typeof fetch;
  clock: Clock;
  token: { get(): string | null; clear(reason: "ended"): void };
  raise: typeof raise;
}

const browser: RequestWorld = {
  fetch: (input, init) => fetch(input, init),
  clock: systemClock,
  token: sessionToken,
  raise,
};

/** The server omits games and notifications that are newer than these levels. */
const GAMES_LEVEL = "8";
const NOTIFICATIONS_LEVEL = "6";

const JOURNEY_TIMEOUT_MS = 2000;
const FORM_TIMEOUT_MS = 60_000;
const TIMEOUT_MS = 15_000;

/**
 * Reports about the sign-in. They must never affect the sign-in itself, nor count as proof that the
 * server can be reached.
 */
const JOURNEY_PATHS = ["/auth/journey", "/auth/journey/events", "/auth/journey/local-play"];

/**
 * A 401 to these only means that the session has ended already, so it isn't reported as a lost
 * session.
 */
const SIGN_OUT = ["DELETE /me/presence", "POST /auth/logout"];

const SIGN_IN_PATHS = [
  "/auth/otp/request",
  "/auth/otp/verify",
  "/auth/email/request",
  "/auth/email/verify",
  "/auth/google/start",
];

/**
 * Writes with which the player joins a table. The server needs the Android build's identity for
 * them.
 */
const JOINS_PLAY =
  /^POST \/(friendly\/matches|matches\/(bot|[^/]+\/rematch)|matchmaking\/queue|party(\/(inbox\/[^/]+\/accept|join|match|rematch))?|rooms(\/[^/]+\/join)?)$/;

/** The result if there was no usable response. */
export const NO_ANSWER = { status: 0, ok: false, data: null } as const;

export async function sendRequest<T>(
  path: string,
  options: ApiRequestOptions,
  world: RequestWorld,
): Promise<ApiResult<T>> {
  const { body, keepalive = false } = options;
  const method = options.method ?? (body === undefined ? "GET" : "POST");
  const barePath = path.split("?", 1)[0]!;
  const journey = JOURNEY_PATHS.includes(path);
  const isWrite = method !== "GET" && !journey;
  const token = options.auth === false ? null : world.token.get() || null;

  const hadNetwork = !isBrowserOffline();
  const abort = new AbortController();
  const timeoutMs = timeoutOf(options, journey);
  const disarm = timeoutMs === null ? null : world.clock.after(timeoutMs, () => abort.abort());
  const release = isWrite && !keepalive ? holdUpdate() : null;

  try {
    if (needsIdentity(method, barePath, body)) {
      const heldBefore = world.token.get();
      const identified = await loadNativeIdentity(world.clock).catch(() => null);
      if (!identified || abort.signal.aborted || world.token.get() !== heldBefore) return NO_ANSWER;
    }

    const response = await world.fetch(API_BASE + path, {
      method,
      headers: headersOf(path, options, token),
      body: bodyOf(body),
      cache: API_CACHE_MODE,
      signal: abort.signal,
      keepalive,
    });
    if (!journey) world.raise(API_REACHABLE_EVENT);
    updateServerTime(response);

    const { status, ok } = response;
    // The write has succeeded even if the rest of the response gets lost.
    if (ok && isWrite) world.raise(API_WROTE_EVENT, barePath);
    // Outside `parse`, so that a connection lost within the body counts as a network failure, not
    // as an empty response.
    const text = status === 204 ? "" : await response.text();
    if (abort.signal.aborted) throw abort.signal.reason;

    const expected = journey || SIGN_OUT.includes(`${method} ${path}`);
    if (status === 401 && token && token === world.token.get() && !expected) {
      world.token.clear("ended");
    }

    const data = withoutBrokenEntries(withSafeTexts(unscrambleAnswer(parse(text))));
    if (status === 426 && messageOf(data) === "appUpdate.errors.required") {
      world.raise(UPDATE_REQUIRED_EVENT);
    }
    const retryAfter = Number(response.headers.get("Retry-After"));
    return {
      status,
      ok,
      data: data as T | null,
      ...(Number.isFinite(retryAfter) && retryAfter > 0 && { retryAfter }),
    };
  } catch {
    if (!journey && !keepalive) world.raise(API_TRANSPORT_FAILED_EVENT);
    return hadNetwork ? NO_ANSWER : { ...NO_ANSWER, unsent: true };
  } finally {
    release?.();
    disarm?.();
  }
}

function timeoutOf({ body, keepalive, timeoutMs }: ApiRequestOptions, journey: boolean) {
  if (journey) return JOURNEY_TIMEOUT_MS;
  if (keepalive) return null;
  return timeoutMs ?? (body instanceof FormData ? FORM_TIMEOUT_MS : TIMEOUT_MS);
}

function needsIdentity(method: string, barePath: string, body: unknown): boolean {
  return !nativeIdentity() && platformKind() === "android" && joinsPlay(method, barePath, body);
}

/**
 * True for requests with which the player joins a table. Outdated Android builds may not send them.
 */
export function joinsPlay(method: string, barePath: string, body: unknown): boolean {
  const getsReady =
    method === "PATCH" &&
    barePath === "/party/ready" &&
    (body as { ready?: unknown } | null | undefined)?.ready === true;
  return getsReady || JOINS_PLAY.test(`${method} ${barePath}`);
}

function headersOf(
  path: string,
  { body, lobbyVisit, authJourney }: ApiRequestOptions,
  token: string | null,
): Record<string, string> {
  const identity = nativeIdentity();
  const locale = globalThis.document?.documentElement.lang;
  return {
    Accept: "application/json",
    "X-Tarnivo-Games": GAMES_LEVEL,
    "X-Tarnivo-Notifications": NOTIFICATIONS_LEVEL,
    "X-Obf": "1",
    ...(lobbyVisit && { "X-Tarnivo-Lobby-Visit": lobbyVisit }),
    ...(authJourney &&
      /^[0-9a-f]{64}$/.test(authJourney) &&
      SIGN_IN_PATHS.includes(path) && { "X-Tarnivo-Auth-Journey": authJourney }),
    ...(body !== undefined &&
      !(body instanceof FormData) && { "Content-Type": "application/json" }),
    ...(locale && { "X-Locale": locale }),
    ...(token && { Authorization: `Bearer ${token}` }),
    ...(identity && { "X-Tarnivo-Native": `${identity.channel}/${identity.versionCode}` }),
  };
}

function bodyOf(body: unknown): BodyInit | undefined {
  if (body === undefined || body instanceof FormData) return body;
  return JSON.stringify({ p: scrambleBody(JSON.stringify(body)) });
}

function parse(text: string): unknown {
  try {
    return JSON.parse(text);
  } catch {
    return null;
  }
}

/**
 * Removes entries that aren't records from the response's lists of records, so that one broken
 * entry doesn't break the whole screen. Nested lists stay unchanged, because null can have a
 * meaning there, such as an empty cell of a board.
 */
function withoutBrokenEntries(data: unknown): unknown {
  if (!isRecord(data)) return data;
  for (const [name, list] of Object.entries(data)) {
    if (!Array.isArray(list)) continue;
    const records = list.filter(isRecord);
    if (records.length > 0 || list.every((entry) => entry === null)) data[name] = records;
  }
  return data;
}

function messageOf(data: unknown): unknown {
  return (data as { message?: unknown } | null)?.message;
}
