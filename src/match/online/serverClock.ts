import { isNumber } from "@/core/checks";
import type { Clock } from "@/core/clock";
import { fieldsOf } from "@/core/reading";
import type { ApiRequestOptions, apiRequest } from "@/core/requests/request";

/** What a table knows of the server's clock, and of the way there. */
export interface ServerClock {
  /** Sends a request, and learns from the time that its answer tells. */
  request: typeof apiRequest;
  /** Takes the time that pushed news tell. */
  hear(serverTimeMs: number | undefined): void;
  /** How far the server's clock is ahead of this device's; null until it has told its time. */
  aheadMs(): number | null;
  /**
   * How long answers take, there and back; null before the first. It is the shorter time of the last two:
   * a single late answer was an accident.
   */
  answerMs(): number | null;
}

/** A greater difference is a clock that was set anew. */
const CLOCK_SET_MS = 20_000;
/** Two clocks drift apart by such a part of the time: an old answer is worth less than a new one. */
const DRIFT = 1 / 1000;

export function createServerClock(clock: Clock, request: typeof apiRequest): ServerClock {
  let aheadMs: number | null = null;
  let lastTook: number[] = [];
  /** The answer that `aheadMs` comes from. */
  let best = { tookMs: Infinity, at: 0 };

  /** The server told its time halfway, so a short answer can mislead by less than a long one. */
  function learn(serverTimeMs: number, askedAt: number): void {
    const now = clock.now();
    const tookMs = now - askedAt;
    const ahead = serverTimeMs - now + tookMs / 2;
    const isSetAnew = aheadMs !== null && Math.abs(ahead - aheadMs) > CLOCK_SET_MS + tookMs;
    if (!isSetAnew && tookMs > best.tookMs + (now - best.at) * DRIFT) return;
    aheadMs = Math.round(ahead);
    best = { tookMs, at: now };
  }

  return {
    async request<T>(path: string, options?: ApiRequestOptions) {
      const askedAt = clock.now();
      const answer = await request<T>(path, options);
      if (answer.status !== 0) lastTook = [...lastTook.slice(-1), clock.now() - askedAt];
      const { serverTimeMs } = fieldsOf(answer.data);
      if (isNumber(serverTimeMs)) learn(serverTimeMs, askedAt);
      return answer;
    },
    hear(serverTimeMs) {
      if (serverTimeMs === undefined) return;
      // How long news were on their way is unknown: the server's clock shows this time or a later one.
      const least = serverTimeMs - clock.now();
      if (aheadMs === null || least > aheadMs) {
        aheadMs = least;
      } else if (aheadMs - least > CLOCK_SET_MS) {
        aheadMs = least;
        best.tookMs = Infinity;
      }
    },
    aheadMs: () => aheadMs,
    answerMs: () => (lastTook.length > 0 ? Math.min(...lastTook) : null),
  };
}
