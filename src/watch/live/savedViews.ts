import type { FriendMatch } from "@/social/watching/liveMatch";
import type { LiveList } from "./livePages";

/** State of the list when its screen was left. */
export interface SavedLiveView extends ShownLiveList {
  scrollY: number;
}

interface ShownLiveList extends LiveList {
  /**
   * Stored too, because they are above the list and affect its position. Null if not loaded yet.
   */
  friendMatches: readonly FriendMatch[] | null;
}

const LIVE_VIEW_SLOTS = 8;

/** Maps a visit to its state, latest last. Lives as long as the page. */
const views = new Map<string, SavedLiveView>();

export function restoreLiveView(key: string): SavedLiveView | null {
  return views.get(key) ?? null;
}

export function saveLiveView(key: string, list: ShownLiveList): void {
  const scrollY = views.get(key)?.scrollY ?? 0;
  views.delete(key);
  views.set(key, { ...list, scrollY });
  if (views.size > LIVE_VIEW_SLOTS) views.delete(views.keys().next().value as string);
}

/** Does nothing for views that were never saved. */
export function saveLiveScroll(key: string, scrollY: number): void {
  const view = views.get(key);
  if (view) views.set(key, { ...view, scrollY });
}
