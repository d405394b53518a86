import { useRef, useState } from "react";
import { economyApi } from "@/account/economy/economyApi";
import { isBrowserOffline, useOffline } from "@/core/connection/connectivityContext";
import { sessionToken } from "@/core/session/sessionToken";
import { type Mission, type MissionsResponse, readMissions } from "./missionTypes";

export interface PendingMissions {
  missions: readonly Mission[];
  hasMore: boolean;
  loading: boolean;
  /** True if the last page failed to load. */
  failed: boolean;
  loadMore(): Promise<void>;
}

interface Pages {
  /** The response with the first page. A newer response discards the other pages. */
  of: MissionsResponse | null;
  missions: readonly Mission[];
  cursor: string | null;
  loading: boolean;
  failed: boolean;
}

/** Unclaimed rewards of earlier days and weeks, loaded page by page. */
export function usePendingMissions(first: MissionsResponse | null): PendingMissions {
  const offline = useOffline();
  const [held, setHeld] = useState<Pages | null>(null);
  const pages = held?.of === first && held ? held : firstPage(first);
  /**
   * The pages that are being continued. Prevents a second request if the player clicks again before
   * the next render.
   */
  const continued = useRef<Pages | null>(null);

  async function loadMore(): Promise<void> {
    const { cursor } = pages;
    if (!first || cursor === null || offline || isBrowserOffline()) return;
    if (pages.loading || continued.current === pages) return;
    continued.current = pages;
    const token = sessionToken.get();
    const loadingPages = { ...pages, loading: true, failed: false };
    setHeld(loadingPages);
    const { ok, data } = await economyApi.missions(cursor);
    if (token !== sessionToken.get()) return;
    const next = ok
      ? withPage(loadingPages, readMissions(data))
      : { ...loadingPages, failed: true };
    // Ignored if a newer response has replaced the first page.
    setHeld((now) => (now === loadingPages ? { ...next, loading: false } : now));
  }

  const { missions, cursor, loading, failed } = pages;
  return { missions, hasMore: cursor !== null, loading, failed, loadMore };
}

function firstPage(of: MissionsResponse | null): Pages {
  const missions = of?.missions.filter(({ deferred }) => deferred) ?? [];
  return { of, missions, cursor: of?.pendingNextCursor ?? null, loading: false, failed: false };
}

function withPage(pages: Pages, page: MissionsResponse): Pages {
  const known = new Set([...pages.missions, ...(pages.of?.missions ?? [])].map(({ id }) => id));
  const fresh = page.missions.filter(({ id, deferred }) => deferred && !known.has(id));
  return {
    ...pages,
    missions: [...pages.missions, ...fresh],
    cursor: page.pendingNextCursor,
  };
}
