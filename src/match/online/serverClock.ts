import { isNumber } from "@/core/checks";
import type { Clock } from "@/core/clock";
import { fieldsOf } from "@/core/reading";
import type { ApiRequestOptions, apiRequest } from "@/core/requests/request";

/** Estimates the server's clock and the response time. */
export interface ServerClock {
  /** Sends a request, and updates the estimate from the time in its response. */
  request: typeof apiRequest;
  /** Updates the estimate from the time in a pushed message. */
  hear(serverTimeMs: number | undefined): void;
  /**
   * How far the server's clock is ahead of this device's; null until the server has sent its time.
   */
  aheadMs(): number | null;
  /**
   * The usual response time in milliseconds; null before the first response. It's the shorter one
   * of the last two, so that a single slow response doesn't count.
   */
  answerMs(): number | null;
}

/** A pushed message is never delayed by more than this. */
const MAX_DELAYED_MS = 20_000;
/**
 * Assumed drift between the two clocks, which makes an old measurement less accurate than a new
 * one.
 */
const DRIFT = 1 / 1000;

export function createServerClock(clock: Clock, request: typeof apiRequest): ServerClock {
  let aheadMs: number | null = null;
  let lastTook: number[] = [];
  /** The measurement from which `aheadMs` was computed. */
  let best = { tookMs: Infinity, at: 0 };

  /**
   * Assumes that the server sent its time halfway through the request, so a quick response gives
   * the more accurate estimate.
   */
  function learn(serverTimeMs: number, askedAt: number): void {
    const now = clock.now();
    const tookMs = now - askedAt;
    const ahead = serverTimeMs - now + tookMs / 2;
    const bestNow = best.tookMs + (now - best.at) * DRIFT;
    // Each measurement can be wrong by half of its response time. If two of them differ by more,
    // one of the clocks was set.
    const isSetAnew = aheadMs !== null && Math.abs(ahead - aheadMs) > (tookMs + bestNow) / 2 + 1;
    if (!isSetAnew && tookMs > bestNow) return;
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
      // The delay of a pushed message is unknown, so its time is only a lower limit.
      const least = serverTimeMs - clock.now();
      if (aheadMs === null || least > aheadMs) {
        aheadMs = least;
      } else if (aheadMs - least > MAX_DELAYED_MS) {
        aheadMs = least;
        best.tookMs = Infinity;
      }
    },
    aheadMs: () => aheadMs,
    answerMs: () => (lastTook.length > 0 ? Math.min(...lastTook) : null),
  };
}
