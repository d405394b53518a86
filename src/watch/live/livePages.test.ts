/*
 * Runs the paged list against scripted answers and a manual clock, then checks the storage of
 * visits. Each scene hands out its answers in order and records which filter and cursor were asked
 * for. Tests start an action, wait with `done`, and compare a short string made of the match
 * letters, the status and the cursor.
 */
import { expect, it } from "vitest";
import { createManualClock } from "@/core/manualClock";
import type { LiveFilter, LiveMatch } from "@/social/watching/liveMatch";
import type { LivePageAnswer } from "./liveMatches";
import { createLivePages, type LiveList, tablesOf } from "./livePages";
import { restoreLiveView, saveLiveScroll, saveLiveView } from "./savedViews";

/** One match per letter. */
const matches = (letters: string) => [...letters].map((matchId) => ({ matchId }) as LiveMatch);

/**
 * A page is given as its letters and next cursor; leaving out the cursor makes it the last page.
 */
type Answer = [letters: string, next?: string | null] | "stale" | "failed";

function createScene(answers: Answer[], saved: Partial<LiveList> | null = null) {
  const clock = createManualClock(1_000_000);
  const asked: string[] = [];
  const request = async (filter: LiveFilter, _game: string | null, cursor: string | null) => {
    asked.push(`${filter} ${cursor}`);
    const answer = answers.shift();
    // An unplanned request fails the load instead of passing unnoticed.
    if (answer === undefined) throw new Error(`Nobody expects ${asked.at(-1)}`);
    if (typeof answer === "string") return { kind: answer } as LivePageAnswer;
    const [letters, next = null] = answer;
    return { kind: "page", page: { matches: matches(letters), cursor: next } } as const;
  };
  // With `saved` the list starts idle with those pages; with null it starts as loading and waits
  // for `open`.
  const list = createLivePages(
    { clock, request },
    saved && { filter: "all", game: null, pages: [], cursor: null, ...saved },
  );
  const shown = () => {
    const view = list.view.get();
    const letters = tablesOf(view).map(({ matchId }) => matchId);
    return `${letters.join("")} ${view.status} ${view.cursor}`;
  };
  // A timer runs after the promise callbacks already queued, so a chain of scripted answers has
  // settled by then.
  return { list, asked, shown, done: () => new Promise((done) => setTimeout(done)) };
}

const page = (from: string | null, letters: string, readAt = 0) => ({
  from,
  readAt,
  matches: matches(letters),
});

// The failed page keeps cursor 1, so `retry` asks for it again, and the repeated "b" is shown
// once. The first "stale" empties the list and reads from the start, giving "x". In the last load
// the restart is itself answered with "stale", which ends in "failed" instead of another round.
it("loads page by page, and starts again once if the cursor has expired", async () => {
  const answers: Answer[] = [
    ["ab", "1"],
    "failed",
    ["bc", "2"],
    "stale",
    ["x", "3"],
    "stale",
    "stale",
  ];
  const { list, shown, done, asked } = createScene(answers);
  list.open();
  await done();
  expect(shown()).toBe("ab idle 1");
  list.loadMore();
  await done();
  expect(shown()).toBe("ab more-failed 1");
  list.retry();
  await done();
  expect(shown()).toBe("abc idle 2");
  list.loadMore();
  await done();
  expect(shown()).toBe("x idle 3");
  list.loadMore();
  await done();
  expect(shown()).toBe(" failed null");
  expect(asked.slice(-2)).toEqual(["all 3", "all null"]);
});

// The first load passes two pages that hold only "a" and stops at "b", after three requests. The
// second finds nothing new and gives up after eight, so 11 requests were made in all. Its cursor
// is kept, so loading can go on from there.
it("skips pages without new matches, up to a limit", async () => {
  const old = (next: number): Answer => ["a", `${next}`];
  const { list, shown, done, asked } = createScene(
    [old(1), old(2), ["b", "3"], ...[4, 5, 6, 7, 8, 9, 10, 11].map(old)],
    { pages: [page(null, "a")], cursor: "0" },
  );
  list.loadMore();
  await done();
  expect(shown()).toBe("ab idle 3");
  list.loadMore();
  await done();
  expect([shown(), asked.length]).toEqual(["ab idle 11", 11]);
});

// `open` takes the first answer and `choose` the second. Choosing starts a new load, which makes
// the answer to the earlier one unusable.
it("shows the last selected filter, whatever responses arrive late", async () => {
  const { list, shown, done } = createScene([["old"], ["new"]]);
  const stop = list.open();
  list.choose("pros", "chess");
  await done();
  expect(shown()).toBe("new idle null");
  stop();
});

it("continues an interrupted load", async () => {
  const { list, shown, done } = createScene([["a"], ["b"]]);
  // Opens and stops at once. The request is already out and uses up "a", but its answer is ignored
  // and the status stays "loading", which is what lets the next `open` load again.
  list.open()();
  await done();
  expect(shown()).toBe(" loading null");
  list.open();
  await done();
  expect(shown()).toBe("b idle null");
});

it.each([
  ["keeps known matches in their places", "all", ["cab", "1"], "abcde idle 2"],
  ["takes the order of a ranking", "popular", ["cab", "1"], "cabde idle 2"],
  ["reads the next page anew when it begins elsewhere", "all", ["a", "9"], "ade idle 2"],
  ["ends where the server's list ends", "all", ["ab"], "ab idle null"],
] as const)("a page that is read again %s", async (_what, filter, fresh, result) => {
  // The clock stands at 1,000,000, so the first page is 10,000 ms old and the second 1 ms.
  const pages = [page(null, "abc", 990_000), page("1", "de", 999_999)];
  const { list, shown, done, asked } = createScene([fresh as never], {
    filter,
    pages,
    cursor: "2",
  });
  // Too young for a limit of 30,000 ms, so nothing is requested.
  list.refresh(new Set("b"), 30_000);
  expect(asked).toEqual([]);
  list.refresh(new Set("b"), 0);
  // The page is already being reloaded, so this call adds no second request. The page with "de"
  // isn't asked for either, as it doesn't contain "b".
  list.refresh(new Set("b"), 0);
  await done();
  expect(asked).toEqual([`${filter} null`]);
  expect(shown()).toBe(result);
  const [, next] = list.view.get().pages;
  // If the fresh first page leads to cursor 9 instead of 1, the next page stays visible but gets
  // age 0, which marks it for reloading. Otherwise its time is left alone.
  if (next) expect(next.readAt).toBe(fresh[1] === "9" ? 0 : 999_999);
});

// A scroll position without a stored view is not kept. Nine views push out key 0. Key 1 is then
// used again, keeping its position of 400, so saving key 9 pushes out key 2 instead.
it("stores the last eight visits with their scroll positions", () => {
  const view = { filter: "all", game: null, pages: [], cursor: null, friendMatches: [] } as const;
  saveLiveScroll("0", 5);
  expect(restoreLiveView("0")).toBeNull();
  for (const key of "012345678") saveLiveView(key, view);
  saveLiveScroll("1", 400);
  saveLiveView("1", { ...view, game: "hex" });
  saveLiveView("9", view);
  expect(restoreLiveView("1")).toMatchObject({ game: "hex", scrollY: 400 });
  expect([..."0123"].map((key) => restoreLiveView(key) !== null)).toEqual([
    false,
    true,
    false,
    true,
  ]);
});
