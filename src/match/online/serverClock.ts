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
   * Time until the server receives a request, by the estimate of its clock; null before the first
   * response. Both estimates may be wrong, but `aheadMs() + sendMs()` is measured.
   */
  sendMs(): number | null;
  /** The usual response time in milliseconds; null before the first response. */
  answerMs(): number | null;
}

/** A pushed message is never delayed by more than this. */
const MAX_DELAYED_MS = 20_000;
/**
 * Assumed drift between the two clocks, which makes an old measurement less accurate than a new
 * one.
 */
const DRIFT = 1 / 2000;

export function createServerClock(clock: Clock, request: typeof apiRequest): ServerClock {
  let aheadMs: number | null = null;
  /** By how much the server's clock could be further ahead when `aheadMs` was measured. */
  let errorMs = Infinity;
  let measuredAt = 0;
  const responseTimes = createUsualTime();
  /** The server's time when it received a request, minus this device's time when it was sent. */
  let arrivals = createUsualTime();

  /**
   * Assumes that the server sent its time halfway through the request, so a quick response gives
   * the more accurate estimate.
   */
  function measure(serverTimeMs: number, sentAt: number): void {
    const now = clock.now();
    const error = (now - sentAt) / 2;
    const ahead = serverTimeMs - now + error;
    const errorNow = errorMs + (now - measuredAt) * DRIFT;
    // If two measurements differ by more than their errors, one of the clocks was set.
    const isSetAnew = aheadMs !== null && Math.abs(ahead - aheadMs) > error + errorNow + 1;
    if (!isSetAnew && error > errorNow) return;
    aheadMs = Math.round(ahead);
    errorMs = error;
    measuredAt = now;
  }

  return {
    async request<T>(path: string, options?: ApiRequestOptions) {
      const sentAt = clock.now();
      const answer = await request<T>(path, options);
      if (answer.status !== 0) responseTimes.add(clock.now() - sentAt);
      const { serverTimeMs } = fieldsOf(answer.data);
      if (isNumber(serverTimeMs)) {
        arrivals.add(serverTimeMs - sentAt);
        measure(serverTimeMs, sentAt);
      }
      return answer;
    },
    hear(serverTimeMs) {
      if (serverTimeMs === undefined) return;
      // The delay of a pushed message is unknown, so its time is only a lower limit.
      const least = serverTimeMs - clock.now();
      if (aheadMs === null) {
        aheadMs = least;
      } else if (least > aheadMs) {
        // The upper limit stays, so the estimate is now more accurate than a slow response.
        errorMs -= least - aheadMs;
        aheadMs = least;
      } else if (aheadMs - least > MAX_DELAYED_MS) {
        aheadMs = least;
        errorMs = Infinity;
        arrivals = createUsualTime();
      }
    },
    aheadMs: () => aheadMs,
    sendMs() {
      const ms = arrivals.get();
      return ms === null || aheadMs === null ? null : ms - aheadMs;
    },
    answerMs: responseTimes.get,
  };
}

/** Returns the smaller one of the last two values, so that a single slow response doesn't count. */
function createUsualTime() {
  let last: number[] = [];
  return {
    add(ms: number) {
      last = [...last.slice(-1), ms];
    },
    get: () => (last.length > 0 ? Math.min(...last) : null),
  };
}
