import { isRecord } from "@/core/isRecord";
import { fieldsOf } from "@/core/reading";
import { LIVE_FILTERS, type LiveFilter } from "./liveMatch";

const WATCH_ORIGINS = ["home", "list", "friends", "profile", "link", "next"] as const;

/** The screen from which the match was opened. */
export type WatchOrigin = (typeof WATCH_ORIGINS)[number];

/** The filters of the list from which the match was opened, also used to find the next one. */
export interface WatchList {
  filter: LiveFilter;
  game: string | null;
}

export interface WatchState {
  watchOrigin: WatchOrigin;
  watchList: WatchList | null;
}

/** Parses the location's state; empty for plain links. */
export function readWatchState(state: unknown): WatchState {
  const { watchOrigin, watchList } = fieldsOf(state);
  const origin = WATCH_ORIGINS.find((known) => known === watchOrigin) ?? "link";
  return { watchOrigin: origin, watchList: readList(watchList) };
}

function readList(list: unknown): WatchList | null {
  if (!isRecord(list)) return null;
  const filter = LIVE_FILTERS.find((known) => known === list.filter);
  return filter ? { filter, game: typeof list.game === "string" ? list.game : null } : null;
}
