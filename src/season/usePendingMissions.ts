import { useRef, useState } from "react";
import { economyApi } from "@/account/economy/economyApi";
import { isBrowserOffline, useOffline } from "@/core/connection/connectivityContext";
import { sessionToken } from "@/core/session/sessionToken";
import { type Mission, type MissionsResponse, readMissions } from "./missionTypes";

export interface PendingMissions {
  missions: readonly Mission[];
  hasMore: boolean;
  loading: boolean;
  /** The last page did not come. */
  failed: boolean;
  loadMore(): Promise<void>;
}

interface Pages {
  /** The answer that they continue: whatever is read anew begins with its own first page. */
  of: MissionsResponse | null;
  missions: readonly Mission[];
  cursor: string | null;
  loading: boolean;
  failed: boolean;
}

/** The unclaimed rewards of earlier days and weeks, page by page. */
export function usePendingMissions(first: MissionsResponse | null): PendingMissions {
  const offline = useOffline();
  const [held, setHeld] = useState<Pages | null>(null);
  const pages = held?.of === first && held ? held : firstPage(first);
  /** What is continued already; a second press may come before it shows. */
  const continued = useRef<Pages | null>(null);

  async function loadMore(): Promise<void> {
    const { cursor } = pages;
    if (!first || cursor === null || offline || isBrowserOffline()) return;
    if (pages.loading || continued.current === pages) return;
    continued.current = pages;
    const token = sessionToken.get();
    const asked = { ...pages, loading: true, failed: false };
    setHeld(asked);
    const { ok, data } = await economyApi.missions(cursor);
    if (token !== sessionToken.get()) return;
    const next = ok ? withPage(asked, readMissions(data)) : { ...asked, failed: true };
    // Another answer may have taken the place of the one that this page continues.
    setHeld((now) => (now === asked ? { ...next, loading: false } : now));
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
