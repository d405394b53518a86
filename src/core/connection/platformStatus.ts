import { createContext, useContext } from "react";
import { isDateText, isFlag, isText, oneOf } from "@/core/checks";
import { itemsOf, or, recordReader } from "@/core/reading";
import { type Clock, systemClock } from "../clock";
import { API_BASE, API_CACHE_MODE } from "../requests/request";

export interface PlatformStatus {
  level: "open" | "draining" | "read_only" | "closed";
  /** Written by the operators. */
  message: string | null;
  /** ISO times. */
  startsAt: string | null;
  endsAt: string | null;
  /** True if the restriction is announced but hasn't started. */
  scheduled: boolean;
  /** Keys of features that are turned off, such as `chat.global`. */
  switchesOff: readonly string[];
}

export const OPEN_STATUS: PlatformStatus = {
  level: "open",
  message: null,
  startsAt: null,
  endsAt: null,
  scheduled: false,
  switchesOff: [],
};

export const PlatformStatusContext = createContext(OPEN_STATUS);

export function usePlatformStatus(): PlatformStatus {
  return useContext(PlatformStatusContext);
}

/** True if the platform has turned this feature off for everyone. */
export function useSwitchedOff(key: string): boolean {
  return usePlatformStatus().switchesOff.includes(key);
}

const NORMAL_POLL_MS = 120_000;
const FREQUENT_POLL_MS = 15_000;
/** Without a limit, a request on a lost connection would end the polling, even during a closure. */
const RESPONSE_LIMIT_MS = 15_000;

/** Polls the status. Returns a function that stops it. */
export function pollPlatformStatus(
  receive: (status: PlatformStatus) => void,
  { clock = systemClock as Clock, read = fetchStatus } = {},
): () => void {
  let stopped = false;
  let cancelNext = () => {};
  async function poll(): Promise<void> {
    const abort = new AbortController();
    cancelNext = clock.after(RESPONSE_LIMIT_MS, () => abort.abort());
    const status = await read(abort.signal).catch(() => null);
    cancelNext();
    if (stopped) return;
    if (status) receive(status);
    const calm = status?.level === "open" && !status.scheduled;
    cancelNext = clock.after(calm ? NORMAL_POLL_MS : FREQUENT_POLL_MS, poll);
  }
  void poll();
  return () => {
    stopped = true;
    cancelNext();
  };
}

/** Returns null if the response isn't a valid status. */
async function fetchStatus(signal: AbortSignal): Promise<PlatformStatus | null> {
  const { lang } = document.documentElement;
  const response = await fetch(`${API_BASE}/status`, {
    cache: API_CACHE_MODE,
    headers: lang ? { "X-Locale": lang } : {},
    signal,
  });
  return response.ok ? readPlatformStatus(await response.json()) : null;
}

/** Missing or unknown fields get the values of an open platform. */
const readPlatformStatus = recordReader<PlatformStatus>({
  level: or(oneOf("open", "draining", "read_only", "closed"), "open"),
  message: (text) => or(isText, null)(text) || null,
  startsAt: or(isDateText, null),
  endsAt: or(isDateText, null),
  scheduled: or(isFlag, false),
  switchesOff: itemsOf(or(isText, null)),
});
