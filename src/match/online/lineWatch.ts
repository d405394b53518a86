import { onBecomeVisible, unlessHidden } from "@/core/appActivity";
import { type Clock, repeat } from "@/core/clock";
import type { ChannelLease } from "@/core/realtime/lease";
import { watchConnected, watchLive } from "@/core/realtime/live";
import type { ApiRequestOptions, apiRequest } from "@/core/requests/request";
import type { MatchFeed } from "./matchFeed";
import type { ServerClock } from "./serverClock";

/** Knows how well a table hears its server, and reads what the live channel fails to tell. */
export interface LineWatch {
  /** Whatever the table asks or sends goes this way: its answers show how the line is. */
  request: typeof apiRequest;
  /** Keeps the match up to date from now on. */
  follow(feed: Pick<MatchFeed, "resync" | "owesNews" | "silentMs">): void;
  stop(): void;
}

/** `mute`: only the live channel is down, so the table asks. `cut`: nobody answers either. */
export type TableLine = "good" | "mute" | "cut";

const LOOK_MS = 1000;
/** How often the match is read while the channel cannot be relied on. */
const POLL_MS = 3000;
/** A connection can die without a word, which takes the socket half a minute to notice. */
const QUIET_MS = 8000;
/** Whoever waits longer for an answer learns that the line is bad, */
const PATIENCE_MS = 2000;
/** or as much longer as a line that is always slow needs. */
const MOST_PATIENCE_MS = 5000;

export function watchTableLine(
  echo: ChannelLease,
  onChange: (line: TableLine) => void,
  serverClock: Pick<ServerClock, "request" | "answerMs">,
  clock: Clock,
): LineWatch {
  let isConnected = true;
  let isTrusted = true;
  let line: TableLine = "good";
  /** When the first of the requests that nothing has answered was sent. */
  let unansweredSince: number | null = null;
  let owedSince: number | null = null;
  let readAt = clock.now();
  let stops: (() => void)[] = [];

  function goesUnanswered(): boolean {
    const patience = Math.min(
      MOST_PATIENCE_MS,
      Math.max(PATIENCE_MS, 2 * (serverClock.answerMs() ?? 0)),
    );
    return unansweredSince !== null && clock.now() - unansweredSince >= patience;
  }

  function judge(): void {
    const next = goesUnanswered() ? "cut" : isConnected ? "good" : "mute";
    if (next === line) return;
    line = next;
    onChange(line);
  }

  function look({ resync, owesNews, silentMs }: Parameters<LineWatch["follow"]>[0]): void {
    const now = clock.now();
    owedSince = owesNews() ? (owedSince ?? now) : null;
    const isMute = owedSince !== null && now - owedSince >= POLL_MS;
    const isReliable = isTrusted && !isMute && !goesUnanswered();
    // The next look would come too late.
    const isQuiet = silentMs() > QUIET_MS - LOOK_MS;
    if (now - readAt >= POLL_MS && (!isReliable || isQuiet)) {
      readAt = now;
      void resync();
    }
    judge();
  }

  return {
    async request<T>(path: string, options?: ApiRequestOptions) {
      unansweredSince ??= clock.now();
      const answer = await serverClock.request<T>(path, options);
      if (answer.status !== 0) unansweredSince = null;
      if (stops.length > 0) judge();
      return answer;
    },
    follow(feed) {
      stops = [
        watchConnected(echo, (connected) => {
          isConnected = connected;
          judge();
        }),
        watchLive(echo, (live) => {
          if (live && !isTrusted) void feed.resync(false, "reconnect");
          isTrusted = live;
        }),
        repeat(
          clock,
          LOOK_MS,
          unlessHidden(() => look(feed)),
        ),
        onBecomeVisible(() => {
          // What was asked before the phone was put away is not awaited any more.
          unansweredSince = null;
          void feed.resync(false, "visible");
        }),
      ];
    },
    stop() {
      for (const stop of stops.splice(0)) stop();
    },
  };
}
