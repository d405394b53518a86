import { type RefObject, useEffect, useMemo, useRef, useState } from "react";
import { useAppActive } from "@/core/appActivity";
import { repeat, systemClock } from "@/core/clock";
import { useStore } from "@/core/useStore";
import type { LiveMatch } from "@/social/watching/liveMatch";
import { requestLivePage } from "./liveMatches";
import {
  createLivePages,
  type LiveList,
  type LivePages,
  type LiveView,
  tablesOf,
} from "./livePages";

export const LIVE_REFRESH_MS = 30_000;

export interface LivePagesState extends LiveView, Pick<LivePages, "choose" | "loadMore" | "retry"> {
  /** The element that contains the cards. */
  container: RefObject<HTMLDivElement | null>;
  tables: readonly LiveMatch[];
}

/** Loads the list of live matches page by page, and refreshes the visible part. */
export function useLivePages(saved: LiveList | null): LivePagesState {
  const [list] = useState(() =>
    createLivePages({ clock: systemClock, request: requestLivePage }, saved),
  );
  const view = useStore(list.view);
  const container = useRef<HTMLDivElement>(null);
  useEffect(() => list.open(), [list]);
  useFreshPages(list, view, container, saved !== null);

  const tables = useMemo(() => tablesOf(view), [view]);
  const { choose, loadMore, retry } = list;
  return { ...view, container, tables, choose, loadMore, retry };
}

function useFreshPages(
  list: LivePages,
  { pages, status }: LiveView,
  container: RefObject<HTMLDivElement | null>,
  isRestored: boolean,
): void {
  const active = useAppActive();
  /** A restored list may be outdated, so it is refreshed immediately. */
  const overdue = useRef(isRestored);
  useEffect(() => {
    if (!active) overdue.current = true;
  }, [active]);

  // biome-ignore lint/correctness/useExhaustiveDependencies: observes the cards again when the pages change.
  useEffect(() => {
    if (!active || status !== "idle") return;
    const cards = container.current?.querySelectorAll<HTMLElement>("[data-table]") ?? [];
    const onScreen = new Set<string>();
    const look = () => {
      list.refresh(onScreen, overdue.current ? 0 : LIVE_REFRESH_MS);
      overdue.current = false;
    };
    const observer = new IntersectionObserver((entries) => {
      for (const { target, isIntersecting } of entries) {
        const { table = "" } = (target as HTMLElement).dataset;
        if (isIntersecting) onScreen.add(table);
        else onScreen.delete(table);
      }
      look();
    });
    for (const card of cards) observer.observe(card);
    if (cards.length === 0) look();
    const stop = repeat(systemClock, LIVE_REFRESH_MS, () => list.refresh(onScreen, 0));
    return () => {
      observer.disconnect();
      stop();
    };
  }, [active, status, pages, list, container]);
}
