import { onBecomeVisible, unlessHidden } from "@/core/appActivity";
import { type Clock, repeat } from "@/core/clock";
import type { ChannelLease } from "@/core/realtime/lease";
import { watchConnected, watchLive } from "@/core/realtime/live";
import type { ApiRequestOptions, apiRequest } from "@/core/requests/request";
import type { MatchFeed } from "./matchFeed";
import type { ServerClock } from "./serverClock";

/**
 * Monitors the connection of an online table, and reads the match whenever the live channel fails.
 */
export interface ConnectionMonitor {
  /**
   * All requests of the table must use this, because the responses show the state of the
   * connection.
   */
  request: typeof apiRequest;
  /** Starts keeping the match up to date. */
  follow(feed: Pick<MatchFeed, "resync" | "hasMissedState" | "silentMs">): void;
  stop(): void;
}

/**
 * `mute`: only the live channel is down, so the table polls. `cut`: requests get no response
 * either.
 */
export type TableConnection = "good" | "mute" | "cut";

const CHECK_MS = 1000;
/** Each state is reported for at least this long, because players read a message about it. */
const READABLE_MS = 1000;
/** Polling interval while the live channel is unreliable. */
const POLL_MS = 3000;
/**
 * Without any news for this long, the match is read as well: the socket can take half a minute to
 * notice that its connection is dead.
 */
const QUIET_MS = 8000;
/** The connection counts as cut if the server is silent for this long after a request. */
const RESPONSE_LIMIT_MS = 2000;
/** On slow connections, the limit is the usual response time plus this. */
const SLOW_RESPONSE_MARGIN_MS = 1500;

export function monitorConnection(
  echo: ChannelLease,
  onChange: (connection: TableConnection) => void,
  serverClock: Pick<ServerClock, "request" | "answerMs">,
  clock: Clock,
): ConnectionMonitor {
  let isConnected = true;
  let isTrusted = true;
  let connection: TableConnection = "good";
  /** The time of the first request since the server's last message. */
  let unansweredSince: number | null = null;
  let isCut = false;
  let missedSince: number | null = null;
  let reportedAt = Number.NEGATIVE_INFINITY;
  let readAt = clock.now();
  let stops: (() => void)[] = [];

  function hear(): void {
    unansweredSince = null;
    isCut = false;
  }

  function report(): void {
    const next = isCut ? "cut" : isConnected ? "good" : "mute";
    if (next === connection || clock.now() - reportedAt < READABLE_MS) return;
    connection = next;
    reportedAt = clock.now();
    onChange(connection);
  }

  function check({
    resync,
    hasMissedState,
    silentMs,
  }: Parameters<ConnectionMonitor["follow"]>[0]): void {
    const now = clock.now();
    missedSince = hasMissedState() ? (missedSince ?? now) : null;
    const isMute = missedSince !== null && now - missedSince >= POLL_MS;
    // The live channel may deliver a move long before the response to it.
    if (unansweredSince !== null && now - silentMs() > unansweredSince) hear();
    const waitedMs = unansweredSince === null ? 0 : now - unansweredSince;
    const usualMs = serverClock.answerMs() ?? 0;
    const patienceMs = Math.max(RESPONSE_LIMIT_MS, usualMs + SLOW_RESPONSE_MARGIN_MS);
    const isLate = waitedMs >= patienceMs - CHECK_MS;
    // Perhaps only this request is slow, or the page itself was busy. So the connection isn't cut
    // before a later read is unanswered, too.
    const hasReadAgain = unansweredSince !== null && readAt > unansweredSince;
    const sinceRead = now - readAt;
    if (hasReadAgain && sinceRead >= CHECK_MS && waitedMs >= patienceMs) isCut = true;
    // True one check early, because the next check would be too late.
    const isQuiet = silentMs() > QUIET_MS - CHECK_MS;
    const mustPoll = !isTrusted || isMute || isLate || isQuiet;
    if ((isLate && !hasReadAgain) || (mustPoll && sinceRead >= POLL_MS)) {
      readAt = now;
      void resync();
    }
    report();
  }

  return {
    async request<T>(path: string, options?: ApiRequestOptions) {
      unansweredSince ??= clock.now();
      const answer = await serverClock.request<T>(path, options);
      if (answer.status !== 0) hear();
      if (stops.length > 0) report();
      return answer;
    },
    follow(feed) {
      stops = [
        watchConnected(echo, (connected) => {
          isConnected = connected;
          if (connected) report();
        }),
        watchLive(echo, (live) => {
          if (live && !isTrusted) void feed.resync(false, "reconnect");
          isTrusted = live;
        }),
        repeat(
          clock,
          CHECK_MS,
          unlessHidden(() => check(feed)),
        ),
        onBecomeVisible(() => {
          // Requests from before the page was hidden no longer count.
          hear();
          void feed.resync(false, "visible");
        }),
      ];
    },
    stop() {
      for (const stop of stops.splice(0)) stop();
    },
  };
}
