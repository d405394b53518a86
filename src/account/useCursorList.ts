import { useCallback, useEffect, useEffectEvent, useRef, useState } from "react";
import { onBecomeVisible, unlessHidden } from "@/core/appActivity";
import { useOffline } from "@/core/connection/connectivityContext";
import { listenTo } from "@/core/events";
import type { Reader } from "@/core/reading";
import { createAnswerOrder } from "@/core/requests/answerOrder";
import { readAnswer } from "@/core/requests/readAnswer";
import { apiRequest } from "@/core/requests/request";
import { sessionToken } from "@/core/session/sessionToken";
import { useSessionToken } from "@/core/session/useSession";
import { useUserChannel } from "./useMe";

export interface CursorPage<Entry> {
  entries: Entry[];
  /** Null at the end. */
  nextCursor: string | null;
}

export interface CursorListState<Page> {
  data: Page | null;
  offline: boolean;
  loading: boolean;
  refreshing: boolean;
  loadingMore: boolean;
  failed: boolean;
  moreFailed: boolean;
  reload(): void;
  loadMore(): void;
}

type Part = "first" | "more";

interface Held<Page> {
  /** Session and path of this data. */
  owner: string;
  data: Page | null;
  busy: Part | null;
  failed: Part | null;
  /** The list doesn't exist or isn't allowed for this player. */
  refused: boolean;
}

const PER_PAGE = 12;
const POLL_MS = 60_000;

/** A list that loads page by page. Reloads when the player gets an award of a season. */
export function useCursorList<Entry, Page extends CursorPage<Entry> = CursorPage<Entry>>(
  path: string,
  /** `readPage` and `keyOf` must be stable functions. */
  readPage: Reader<Page>,
  needsSession: boolean,
  keyOf: (entry: Entry) => unknown,
  enabled = true,
): CursorListState<Page> {
  const token = useSessionToken();
  const offline = useOffline();
  const active = enabled && (token !== null || !needsSession);
  const owner = `${token ?? ""}:${path}`;
  const [state, setState] = useState<Held<Page>>(() => nothing(owner));
  const latest = useRef(state);
  const [loads] = useState(createAnswerOrder);

  const load = useCallback(
    async (cursor?: string) => {
      const show = (next: Held<Page>) => {
        latest.current = next;
        setState(next);
      };
      const held = latest.current.owner === owner ? latest.current : nothing<Page>(owner);
      if (!active || offline || held.busy === "more" || token !== sessionToken.get()) return;

      const part = cursor ? "more" : "first";
      show({ ...held, busy: part, failed: null });
      // The response is combined with `held`, so responses to earlier requests must be ignored.
      const isUsable = loads.beginNew();
      const from = cursor ? `&cursor=${encodeURIComponent(cursor)}` : "";
      const result = await readAnswer(apiRequest(`${path}?perPage=${PER_PAGE}${from}`), readPage);
      if (!isUsable() || token !== sessionToken.get()) return;

      const { data } = held;
      if (result.ok && result.data) {
        const combine = cursor ? joinPages : renewFirstPage;
        show({ ...nothing(owner), data: data ? combine(data, result.data, keyOf) : result.data });
      } else if (result.status === 403 || result.status === 404) {
        show({ ...nothing(owner), refused: true });
      } else {
        show({ ...nothing(owner), data, failed: part });
      }
    },
    [active, offline, owner, path, token, readPage, keyOf, loads],
  );

  const reload = useCallback(() => void load(), [load]);

  useEffect(() => {
    reload();
    const stops = [onBecomeVisible(reload), listenTo(window, "online", unlessHidden(reload))];
    return () => {
      for (const stop of stops) stop();
    };
  }, [reload]);

  // The channel can outlive the path for which it was opened.
  const reloadLatest = useEffectEvent(reload);
  useUserChannel(
    active && !offline,
    (channel) => channel.listen(".season.recognized", () => reloadLatest()),
    reload,
    POLL_MS,
  );

  const { data, busy, failed, refused } = state.owner === owner ? state : nothing<Page>(owner);
  return {
    data,
    offline,
    loading: active && !offline && data === null && failed === null && !refused,
    refreshing: busy === "first",
    loadingMore: busy === "more",
    failed: failed === "first",
    moreFailed: failed === "more",
    reload,
    loadMore: () => {
      if (data?.nextCursor) void load(data.nextCursor);
    },
  };
}

function nothing<Page>(owner: string): Held<Page> {
  return { owner, data: null, busy: null, failed: null, refused: false };
}

/**
 * Appends a page without entries that are already there, because lists can change between requests.
 */
export function joinPages<Entry, Page extends CursorPage<Entry>>(
  held: Page,
  next: Page,
  keyOf: (entry: Entry) => unknown,
): Page {
  const known = new Set(held.entries.map(keyOf));
  const added = next.entries.filter((entry) => !known.has(keyOf(entry)));
  return { ...next, entries: [...held.entries, ...added] };
}

/** Replaces the first page. Keeps the entries after it, so that they stay while someone reads them. */
export function renewFirstPage<Entry, Page extends CursorPage<Entry>>(
  held: Page,
  first: Page,
  keyOf: (entry: Entry) => unknown,
): Page {
  const last = first.entries.at(-1);
  const place = held.entries.findIndex((entry) => last && keyOf(entry) === keyOf(last));
  const older = held.entries.slice(place + 1);
  if (place < 0 || older.length === 0 || first.nextCursor === null) return first;
  return { ...first, entries: [...first.entries, ...older], nextCursor: held.nextCursor };
}
