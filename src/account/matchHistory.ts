/*
 * Extends the shared first page of matches with older pages held in component state. The held
 * pages carry the key of the first page they continue, so a changed token or cursor hides them in
 * the same render, without an effect to reset them. `loadMore` continues from the cursor of the
 * joined list.
 */
import { useMemo, useState } from "react";
import { apiRequest } from "@/core/requests/request";
import { useSessionToken } from "@/core/session/useSession";
import {
  MY_MATCHES_PATH,
  type MyMatches,
  type MyMatchesState,
  readMyMatches,
  useMyMatches,
} from "./myMatches";

export interface MatchHistoryState extends MyMatchesState {
  hasMore: boolean;
  loadMore(): void;
  loadingMore: boolean;
  moreFailed: boolean;
}

/** The player's matches, newest first, loaded page by page. */
export function useMatchHistory(): MatchHistoryState {
  const token = useSessionToken();
  const { matches: newest, ...first } = useMyMatches();

  // Older pages belong to one version of the first page; if that changes, they no longer fit.
  const end = `${token} ${newest?.nextCursor}`;
  const [held, setHeld] = useState(NONE);
  // `NONE.after` is null and never equals the string `end`, so the initial state also counts as no
  // older pages.
  const older = held.after === end ? held : NONE;

  const matches = useMemo(
    () =>
      newest && {
        active: newest.active,
        finished: [...newest.finished, ...older.finished],
        nextCursor: older.after === null ? newest.nextCursor : older.nextCursor,
      },
    [newest, older],
  );
  const nextCursor = matches?.nextCursor ?? null;

  async function loadMore(): Promise<void> {
    if (nextCursor === null || older.loading) return;
    const loadingPages = { ...older, after: end, nextCursor, loading: true, failed: false };
    setHeld(loadingPages);
    const answer = await apiRequest(`${MY_MATCHES_PATH}?before=${encodeURIComponent(nextCursor)}`);
    const page = readMyMatches(answer.data);
    // A failure leaves the finished matches and the cursor as they were, so the next call requests
    // the same page.
    const next = answer.ok
      ? { finished: [...loadingPages.finished, ...page.finished], nextCursor: page.nextCursor }
      : { failed: true };
    // Compared by identity: if another `loadMore` has replaced the object meanwhile, this answer
    // is dropped. If only the first page has changed, the answer is stored but stays hidden, since
    // its `after` no longer matches.
    setHeld((now) => (now === loadingPages ? { ...loadingPages, ...next, loading: false } : now));
  }

  return {
    ...first,
    matches,
    hasMore: nextCursor !== null,
    loadMore: () => void loadMore(),
    loadingMore: older.loading,
    moreFailed: older.failed,
  };
}

interface OlderMatches extends Omit<MyMatches, "active"> {
  /** The cursor that they continue; null if there are none. */
  after: string | null;
  loading: boolean;
  failed: boolean;
}

const NONE: OlderMatches = {
  after: null,
  finished: [],
  nextCursor: null,
  loading: false,
  failed: false,
};
