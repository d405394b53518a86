import { useCallback, useEffect, useRef, useState } from "react";
import { sessionToken } from "../session/sessionToken";
import { CACHE_FRESH_MS, peekCached } from "./readCache";
import type { ApiResult } from "./request";

export interface ResourceState<T> {
  data: T | null;
  /** The first read runs and there is nothing to show yet. */
  loading: boolean;
  /** A read runs behind the data that is shown. */
  refreshing: boolean;
  failed: boolean;
  reload(): void;
}

export interface ResourceOptions {
  /** Marks a failed refresh too, while the data stays. */
  failOnRefreshError?: boolean;
  /** The session whose data this is; null: nobody's, so nothing is read; absent: any session's. */
  owner?: string | null;
  skip?: boolean;
  /** Where the read cache, through which the fetcher reads, keeps the data between screens. */
  cachePath?: string;
}

interface Held<T> {
  owner: string | null | undefined;
  data: T | null;
  busy: boolean;
  failed: boolean;
}

/**
 * One read of a screen, painted at once from what is stored. `fetcher` must stay the same function
 * while it reads the same thing.
 */
export function useResource<T>(
  fetcher: () => Promise<ApiResult<T>>,
  { failOnRefreshError = false, owner, skip = false, cachePath }: ResourceOptions = {},
): ResourceState<T> {
  const readable = !skip && owner !== null;
  const [held, setHeld] = useState<Held<T>>(() => {
    const mayPeek = readable && cachePath !== undefined && isCurrent(owner);
    return { owner, data: mayPeek ? peekCached<T>(cachePath) : null, busy: false, failed: false };
  });
  const latest = useRef(held);
  const reads = useRef(0);

  const show = useCallback((next: Held<T>) => {
    latest.current = next;
    setHeld(next);
  }, []);

  const load = useCallback(
    async (manual: boolean) => {
      if (!readable || !isCurrent(owner)) return;
      const data = latest.current.owner === owner ? latest.current.data : null;
      const copy = !manual && cachePath ? peekCached<T>(cachePath, CACHE_FRESH_MS) : null;
      if (copy !== null) return show({ owner, data: copy, busy: false, failed: false });

      show({ owner, data, busy: true, failed: false });
      reads.current += 1;
      const read = reads.current;
      const token = sessionToken.get();
      const result = await fetcher();
      if (read !== reads.current || token !== sessionToken.get()) return;

      // An empty answer, such as a hotspot's sign-in page in place of the server's, is a failure.
      if (result.ok && result.data !== null) {
        show({ owner, data: result.data, busy: false, failed: false });
      } else {
        show({ owner, data, busy: false, failed: data === null || failOnRefreshError });
      }
    },
    [readable, owner, cachePath, fetcher, failOnRefreshError, show],
  );

  useEffect(() => {
    void load(false);
    return () => {
      reads.current += 1;
    };
  }, [load]);

  const reload = useCallback(() => void load(true), [load]);

  const own = held.owner === owner && owner !== null;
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

function isCurrent(owner: string | null | undefined): boolean {
  return owner === undefined || owner === sessionToken.get();
}
