import { startTransition, useCallback, useEffect, useEffectEvent, useState } from "react";
import { systemClock } from "@/core/clock";
import { createAnswerOrder } from "@/core/requests/answerOrder";
import { CACHE_FRESH_MS, peekCached } from "@/core/requests/readCache";
import type { Alliance } from "@/domain/alliances";
import { allianceApi, allianceDirectoryPath } from "../allianceApi";

const QUIET_MS = 250;

interface Directory {
  /** The path from which these alliances were loaded. */
  path: string | null;
  alliances: readonly Alliance[];
  page: number;
  hasMore: boolean;
  failed: boolean;
  loadingMore: boolean;
  moreFailed: boolean;
}

const NOTHING: Directory = {
  path: null,
  alliances: [],
  page: 1,
  hasMore: false,
  failed: false,
  loadingMore: false,
  moreFailed: false,
};

export interface AllianceDirectoryState extends Omit<Directory, "path" | "page"> {
  loading: boolean;
  reload(): void;
  loadMore(): void;
  /** Reloads one alliance, which may be full now. */
  reread(allianceId: string): void;
}

/** Alliances whose name or tag matches the query, page by page. */
export function useAllianceDirectory(query: string, guest: boolean): AllianceDirectoryState {
  const path = allianceDirectoryPath({ query, guest });
  const [held, setHeld] = useState(NOTHING);
  const [attempt, setAttempt] = useState(0);
  const shown = useEffectEvent(() => held);
  const [order] = useState(createAnswerOrder);

  // biome-ignore lint/correctness/useExhaustiveDependencies: loads again with each attempt.
  useEffect(() => {
    const { path: before, failed } = shown();
    const isShown = before === path && !failed;
    const isUsable = order.beginNew();
    setHeld((now) =>
      now.loadingMore || now.moreFailed ? { ...now, loadingMore: false, moreFailed: false } : now,
    );
    if (isShown && peekCached(path, CACHE_FRESH_MS) !== null) return;
    // No delay when the list opens, because nobody is typing yet.
    const cancel = systemClock.after(before === null || isShown ? 0 : QUIET_MS, async () => {
      const { ok, data } = await allianceApi.discover(query, 1, guest);
      if (!isUsable()) return;
      if (!ok || !data) {
        if (!isShown) setHeld({ ...NOTHING, path, failed: true });
        return;
      }
      // When the player returns to the list, the loaded pages are kept.
      const { alliances, meta } = data;
      setHeld((now) =>
        isShown && now.page > 1
          ? { ...now, alliances: joined(alliances, now.alliances) }
          : { ...NOTHING, path, alliances, ...meta },
      );
    });
    return cancel;
  }, [path, attempt, order]);

  async function loadMore(): Promise<void> {
    if (!held.hasMore || held.loadingMore) return;
    const isUsable = order.begin();
    setHeld({ ...held, loadingMore: true, moreFailed: false });
    const { ok, data } = await allianceApi.discover(query, held.page + 1, guest);
    if (!isUsable()) return;
    // A transition, so that scrolling stays smooth.
    startTransition(() =>
      setHeld((now) => ({
        ...now,
        ...(ok && data && { alliances: joined(now.alliances, data.alliances), ...data.meta }),
        loadingMore: false,
        moreFailed: !ok || !data,
      })),
    );
  }

  const reread = useCallback(async (id: string) => {
    const { ok, data } = await allianceApi.show(id);
    const now = ok && data?.alliance;
    if (!now) return;
    setHeld((before) => ({
      ...before,
      alliances: before.alliances.map((alliance) => (alliance.id === id ? now : alliance)),
    }));
  }, []);

  const { path: of, page, ...shownNow } = held;
  return {
    ...shownNow,
    loading: of !== path,
    reload: () => {
      setHeld(NOTHING);
      setAttempt(attempt + 1);
    },
    loadMore: () => void loadMore(),
    reread,
  };
}

/** Removes duplicates, because alliances can move between pages while the list is read. */
function joined(first: readonly Alliance[], more: readonly Alliance[]): readonly Alliance[] {
  const known = new Set(first.map(({ id }) => id));
  return [...first, ...more.filter(({ id }) => !known.has(id))];
}
