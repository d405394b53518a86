import { useCallback, useEffect, useRef, useState } from "react";
import { useOffline } from "../connection/connectivityContext";
import { sessionToken } from "../session/sessionToken";
import { createAnswerOrder } from "./answerOrder";
import { CACHE_FRESH_MS, peekCached } from "./readCache";
import type { ApiResult } from "./request";

export interface ResourceState<T> {
  data: T | null;
  /** Nothing to show yet, and no failure so far. */
  loading: boolean;
  /** A read is running while older data or a failure is shown. */
  refreshing: boolean;
  failed: boolean;
  /**
   * Reads again. Resolves to whether new data arrived; false also if a later read replaced this
   * one.
   */
  reload(): Promise<boolean>;
}

export interface ResourceOptions {
  /** Also sets `failed` if only a refresh fails. The data stays. */
  failOnRefreshError?: boolean;
  /**
   * Token of the session that owns the data. With null nothing is read; undefined means any
   * session.
   */
  owner?: string | null;
  /** Also reads for guests, whose `owner` is null. */
  forGuests?: boolean;
  skip?: boolean;
  /** The path under which `fetcher` caches its data, which is then shown at once. */
  cachePath?: string;
}

/** Passes its options on to `getCached`. */
type Fetcher<T> = (options: { again: boolean }) => Promise<ApiResult<T>>;

interface Held<T> {
  owner: string | null | undefined;
  /** The function that returned the data. Another function means other data. */
  fetcher: Fetcher<T>;
  data: T | null;
  busy: boolean;
  failed: boolean;
}

/**
 * Reads data for a screen, and shows cached data at once. Reads again after a failure when the
 * connection returns. `fetcher` must be the same function in every render while it reads the same
 * thing: another function discards the data.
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

      // Keep showing the failure and its retry button until the read succeeds.
      show({ ...of, data, busy: true, failed: before?.failed ?? false });
      // A reload often follows a change, which earlier requests may not have seen.
      const isUsable = reads.beginNew();
      const token = sessionToken.get();
      const result = await fetcher({ again: manual });
      if (!isUsable() || token !== sessionToken.get()) return false;

      // An empty response is a failure too, for example the sign-in page of a public hotspot.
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
    return reads.outdateAll;
  }, [load, reads]);

  const offline = useOffline();
  useEffect(() => {
    const { failed, busy } = latest.current;
    if (!offline && failed && !busy) void load(true);
  }, [offline, load]);

  const reload = useCallback(() => load(true), [load]);

  const own = isOf(held, owner, fetcher) && (owner !== null || forGuests);
  const data = own ? held.data : null;
  const failed = own && held.failed;
  return {
    data,
    loading: readable && data === null && !failed,
    refreshing: readable && held.busy && (data !== null || failed),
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
