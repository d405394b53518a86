// @vitest-environment happy-dom
import { act } from "react";
import { createRoot } from "react-dom/client";
import { afterEach, beforeEach, expect, it, vi } from "vitest";
import { type AllianceDirectoryState, useAllianceDirectory } from "./useAllianceDirectory";

/**
 * The query strings of all requests in order; the first page without a search is logged as "".
 */
let asked: string[];
/** All answers wait for this promise. */
let answered: Promise<void> | undefined;
/**
 * Replaced in each render of `Reader`, so the tests see the hook's latest result.
 */
let directory: AllianceDirectoryState;
let root: ReturnType<typeof createRoot>;

function Reader({ query }: { query: string }) {
  directory = useAllianceDirectory(query, true);
  return null;
}

/** Alliances by page. "b" is on two pages, because it moved while the list was being read. */
const PAGES: Record<string, string[]> = { "1": ["a", "b"], "2": ["b", "c"] };

beforeEach(() => {
  vi.stubGlobal("IS_REACT_ACT_ENVIRONMENT", true);
  vi.useFakeTimers();
  asked = [];
  answered = undefined;
  // Logs the request before waiting, so a test can see that it was sent while its answer is still
  // held back. Only page 1 reports that there is more.
  vi.stubGlobal("fetch", async (url: string) => {
    const { search, searchParams } = new URL(url, "http://localhost");
    asked.push(search);
    await answered;
    const page = searchParams.get("page") ?? "1";
    const alliances = PAGES[page]!.map((id) => ({ id }));
    return Response.json({ alliances, meta: { page: Number(page), hasMore: page === "1" } });
  });
  root = createRoot(document.createElement("div"));
});

afterEach(() => {
  // Unmounts while the fake timers are still installed, so that the hook's cleanup cancels its
  // timer there.
  act(() => root.unmount());
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

const show = (query: string) => act(async () => root.render(<Reader query={query} />));
const wait = (ms: number) => act(() => vi.advanceTimersByTimeAsync(ms));
const listed = () => directory.alliances.map(({ id }) => id);

it("searches when typing pauses, and lists each alliance once even if pages shift", async () => {
  await show("");
  await wait(0);
  expect([listed(), directory.loading]).toEqual([["a", "b"], false]);

  // "x" stays for 100 ms only, less than the pause of 250 ms, so its request is never sent and the
  // log still holds just the first one.
  await show("x");
  expect(directory.loading).toBe(true);
  await wait(100);
  await show("");
  await wait(1000);
  expect([asked, directory.loading]).toEqual([[""], false]);

  await act(async () => directory.loadMore());
  await wait(0);
  expect([listed(), directory.hasMore]).toEqual([["a", "b", "c"], false]);

  // Answers that arrive after the search field was cleared must be ignored.
  let answer = () => {};
  answered = new Promise((resolve) => {
    answer = resolve;
  });
  // After 300 ms the request for "y" is on its way. Clearing the field makes its answer outdated
  // before it arrives.
  await show("y");
  await wait(300);
  await show("");
  answer();
  await wait(0);
  expect([listed(), directory.loading]).toEqual([["a", "b", "c"], false]);
  await show("x");
  await wait(300);
  // The new search replaces the three listed alliances with its own first page instead of joining
  // them.
  expect([asked, listed()]).toEqual([
    ["", "?page=2", "?q=y", "?q=x"],
    ["a", "b"],
  ]);
});
