import { useCallback, useEffect, useRef, useState } from "react";
import { sessionToken } from "../session/sessionToken";
import { createAnswerOrder } from "./answerOrder";
import { CACHE_FRESH_MS, peekCached } from "./readCache";
import type { ApiResult } from "./request";

export interface ResourceState<T> {
  data: T | null;
  /** The first read runs and there is nothing to show yet. */
  loading: boolean;
  /** A read runs behind the data that is shown. */
  refreshing: boolean;
  failed: boolean;
  /** Reads again. Answers whether new data came, unless another read took this one's place. */
  reload(): Promise<boolean>;
}

export interface ResourceOptions {
  /** Marks a failed refresh too, while the data stays. */
  failOnRefreshError?: boolean;
  /** The session whose data this is; null: nobody's, so nothing is read; absent: any session's. */
  owner?: string | null;
  /** Guests read it as well, so null is an owner like any other. */
  forGuests?: boolean;
  skip?: boolean;
  /** Where the read cache, through which the fetcher reads, keeps the data between screens. */
  cachePath?: string;
}

/** Gets its options for `getCached`. */
type Fetcher<T> = (options: { again: boolean }) => Promise<ApiResult<T>>;

interface Held<T> {
  owner: string | null | undefined;
  /** What brought it: another function reads something else. */
  fetcher: Fetcher<T>;
  data: T | null;
  busy: boolean;
  failed: boolean;
}

/**
 * One read of a screen, painted at once from what is stored. `fetcher` must stay the same function
 * while it reads the same thing: with another one, what the first has brought shows no longer.
 */
export function useResource<T>(
  fetcher: Fetcher<T>,
  options: ResourceOptions = {},
): ResourceState<T> {
  const { failOnRefreshError = false, owner, forGuests = false, skip = false, cachePath } = options;
  const readable = !skip && (owner !== null || forGuests);
  const [held, setHeld] = useState<Held<T>>(() => {
    const mayPeek = readable && cachePath !== undefined && isCurrent(owner);
    return {
      owner,
      fetcher,
      data: mayPeek ? peekCached<T>(cachePath) : null,
      busy: false,
      failed: false,
    };
  });
  const latest = useRef(held);
  const [reads] = useState(createAnswerOrder);

  const show = useCallback((next: Held<T>) => {
    latest.current = next;
    setHeld(next);
  }, []);

  const load = useCallback(
    async (manual: boolean): Promise<boolean> => {
      if (!readable || !isCurrent(owner)) return false;
      const before = isOf(latest.current, owner, fetcher) ? latest.current : null;
      const data = before?.data ?? null;
      const of = { owner, fetcher };
      const copy = !manual && cachePath ? peekCached<T>(cachePath, CACHE_FRESH_MS) : null;
      if (copy !== null) {
        show({ ...of, data: copy, busy: false, failed: false });
        return true;
      }

      // A failure stands until there is better news, and with it the button that asks again.
      show({ ...of, data, busy: true, failed: before?.failed ?? false });
      // Who reads again has changed something, which the reads before have not seen.
      const isNews = reads.askAnew();
      const token = sessionToken.get();
      const result = await fetcher({ again: manual });
      if (!isNews() || token !== sessionToken.get()) return false;

      // An empty answer, such as a hotspot's sign-in page in place of the server's, is a failure.
      if (result.ok && result.data !== null) {
        show({ ...of, data: result.data, busy: false, failed: false });
        return true;
      }
      show({ ...of, data, busy: false, failed: data === null || failOnRefreshError });
      return false;
    },
    [readable, owner, cachePath, fetcher, failOnRefreshError, show, reads],
  );

  useEffect(() => {
    void load(false);
    return reads.renew;
  }, [load, reads]);

  const reload = useCallback(() => load(true), [load]);

  const own = isOf(held, owner, fetcher) && (owner !== null || forGuests);
  const data = own ? held.data : null;
  const failed = own && held.failed;
  return {
    data,
    loading: readable && data === null && !failed,
    refreshing: readable && held.busy && data !== null,
    failed,
    reload,
  };
}

function isOf<T>(
  held: Held<T>,
  owner: ResourceOptions["owner"],
  fetcher: Held<T>["fetcher"],
): boolean {
  return held.owner === owner && held.fetcher === fetcher;
}

function isCurrent(owner: string | null | undefined): boolean {
  return owner === undefined || owner === sessionToken.get();
}
