import type { FriendMatch } from "@/social/watching/liveMatch";
import type { LiveList } from "./livePages";

/** A list as it was when its screen was left. */
export interface SavedLiveView extends ShownLiveList {
  scrollY: number;
}

interface ShownLiveList extends LiveList {
  /** They stand over the list: without them everything below would move up. Null: not known yet. */
  friendMatches: readonly FriendMatch[] | null;
}

const LIVE_VIEW_SLOTS = 8;

/** Visit → view, the one left last at the end. They live as long as the page. */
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

/** Where the page was scrolled to; nothing for a view that was never saved. */
export function saveLiveScroll(key: string, scrollY: number): void {
  const view = views.get(key);
  if (view) views.set(key, { ...view, scrollY });
}
