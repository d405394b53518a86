import type { Clock } from "@/core/clock";
import { createAnswerOrder } from "@/core/requests/answerOrder";
import { createStore, type Store } from "@/core/store";
import type { LiveFilter, LiveMatch } from "@/social/watching/liveMatch";
import {
  keepLiveOrder,
  type LiveListPage,
  type requestLivePage,
  uniqueByMatch,
} from "./liveMatches";

/** The list of live matches, as far as it has loaded. */
export interface LiveView {
  filter: LiveFilter;
  /** Only matches of this game. */
  game: string | null;
  pages: readonly LiveViewPage[];
  /** For loading the next page; null if the list is complete. */
  cursor: string | null;
  status: "idle" | "loading" | "loading-more" | "failed" | "more-failed";
}

export interface LiveViewPage {
  /** The cursor with which the page was loaded; null for the first. */
  from: string | null;
  matches: readonly LiveMatch[];
  /** Epoch milliseconds; 0 if it must be reloaded. */
  readAt: number;
}

/** The part that is kept when the screen is left. */
export type LiveList = Omit<LiveView, "status">;

export interface LivePages {
  view: Pick<Store<LiveView>, "get" | "subscribe">;
  /** Continues an interrupted load. Returns a function that stops; later answers are ignored. */
  open(): () => void;
  choose(filter: LiveFilter, game: string | null): void;
  loadMore(): void;
  /** Repeats a failed load. */
  retry(): void;
  /**
   * Reloads the pages that contain these matches, or the first page if there are none. Skips pages
   * loaded less than `minAgeMs` ago.
   */
  refresh(matchIds: ReadonlySet<string>, minAgeMs: number): void;
}

interface LivePagesWorld {
  clock: Pick<Clock, "now">;
  request: typeof requestLivePage;
}

/** How many pages without new matches one load skips. */
const SKIP_LIMIT = 8;

const EMPTY: LiveList = { filter: "all", game: null, pages: [], cursor: null };

export function createLivePages(
  { clock, request }: LivePagesWorld,
  saved: LiveList | null,
): LivePages {
  const view = createStore<LiveView>(
    saved ? { ...saved, status: "idle" } : { ...EMPTY, status: "loading" },
  );
  const loads = createAnswerOrder();
  const refreshing = new Set<string | null>();

  async function load(list: LiveList): Promise<void> {
    const isUsable = loads.beginNew();
    refreshing.clear();
    const show = (next: LiveList, status: LiveView["status"]) => view.set({ ...next, status });

    let { pages, cursor } = list;
    let restarted = false;
    let skipped = 0;
    show(list, cursor === null ? "loading" : "loading-more");
    while (true) {
      const answer = await request(list.filter, list.game, cursor);
      if (!isUsable()) return;
      if (answer.kind === "stale" && !restarted) {
        restarted = true;
        [pages, cursor, skipped] = [[], null, 0];
        show({ ...list, pages, cursor }, "loading");
        continue;
      }
      if (answer.kind !== "page") {
        const { cursor: from } = view.get();
        return show(view.get(), from === null ? "failed" : "more-failed");
      }
      const { page } = answer;
      const isNew = bringsNews(pages, page);
      if (!isNew) skipped += 1;
      if (isNew || page.cursor === null || skipped === SKIP_LIMIT) {
        const read = { from: cursor, matches: page.matches, readAt: clock.now() };
        return show({ ...list, pages: [...pages, read], cursor: page.cursor }, "idle");
      }
      cursor = page.cursor;
    }
  }

  const reload = () => void load({ ...view.get(), pages: [], cursor: null });

  async function refreshPage(from: string | null): Promise<void> {
    const isUsable = loads.begin();
    const { filter, game } = view.get();
    refreshing.add(from);
    const answer = await request(filter, game, from);
    if (!isUsable()) return;
    refreshing.delete(from);
    if (answer.kind === "stale") return reload();
    const now = view.get();
    if (answer.kind === "page") view.set(withFreshPage(now, from, answer.page, clock.now()));
  }

  return {
    view,
    open() {
      const { status } = view.get();
      if (status.startsWith("loading")) void load(view.get());
      return () => {
        loads.outdateAll();
        refreshing.clear();
      };
    },
    choose: (filter, game) => void load({ ...EMPTY, filter, game }),
    loadMore() {
      const now = view.get();
      if (now.cursor !== null && now.status === "idle") void load(now);
    },
    retry() {
      const now = view.get();
      if (now.status.endsWith("failed")) void load(now);
    },
    refresh(matchIds, minAgeMs) {
      const { pages, status } = view.get();
      if (status !== "idle") return;
      const seen = pages.filter(({ matches }) =>
        matches.some((each) => matchIds.has(each.matchId)),
      );
      for (const { from, readAt } of seen.length > 0 ? seen : pages.slice(0, 1)) {
        const isDue = clock.now() - readAt >= minAgeMs;
        if (isDue && !refreshing.has(from)) void refreshPage(from);
      }
    },
  };
}

function bringsNews(pages: readonly LiveViewPage[], { matches }: LiveListPage): boolean {
  const known = new Set(pages.flatMap((page) => page.matches.map(({ matchId }) => matchId)));
  return matches.some(({ matchId }) => !known.has(matchId));
}

/** Replaces a page with its reloaded version. */
function withFreshPage(
  view: LiveView,
  from: string | null,
  fresh: LiveListPage,
  readAt: number,
): LiveView {
  const at = view.pages.findIndex((page) => page.from === from);
  const old = view.pages[at];
  if (!old) return view;
  // "Popular" is a ranking, so it uses the server's order.
  const isRanking = view.filter === "popular";
  const matches = isRanking ? fresh.matches : keepLiveOrder(old.matches, fresh.matches);
  const page = { from, matches, readAt };

  const before = view.pages.slice(0, at);
  const [next, ...rest] = view.pages.slice(at + 1);
  if (!next || fresh.cursor === null) {
    return { ...view, pages: [...before, page], cursor: fresh.cursor };
  }
  const following = next.from === fresh.cursor ? next : { ...next, from: fresh.cursor, readAt: 0 };
  return { ...view, pages: [...before, page, following, ...rest] };
}

/** All loaded matches without duplicates. */
export function tablesOf({ pages }: Pick<LiveView, "pages">): readonly LiveMatch[] {
  return uniqueByMatch(pages.flatMap(({ matches }) => matches));
}
