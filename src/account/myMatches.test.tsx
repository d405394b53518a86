// @vitest-environment happy-dom
import { act } from "react";
import { createRoot } from "react-dom/client";
import { afterEach, expect, it, vi } from "vitest";
import { settle } from "@/core/manualClock";
import { sessionToken } from "@/core/session/sessionToken";
import { type MatchHistoryState, useMatchHistory } from "./matchHistory";
import { primaryActiveMatch, recentGameIds } from "./myMatches";

// React warns about `act` unless this global flag is set.
Object.assign(globalThis, { IS_REACT_ACT_ENVIRONMENT: true });
afterEach(() => vi.unstubAllGlobals());

/**
 * The smallest rows that `readMyMatches` keeps: a text `gameId` and two lists of people.
 */
const finished = (...ids: string[]) =>
  ids.map((id) => ({ id, gameId: id, partners: [], opponents: [] }));
const shownIds = () => shown.matches?.finished.map(({ id }) => id).join("");

/**
 * The hook's result from the latest render of `Screen`. Read it again after each `act`, because an
 * older reference keeps its old values and callbacks.
 */
let shown: MatchHistoryState;
function Screen() {
  shown = useMatchHistory();
  return null;
}

/** A server whose answers the test controls, by path. */
function createServer() {
  const waiting: { path: string; answer: (response: Response) => void }[] = [];
  vi.stubGlobal("fetch", (url: string) => {
    const path = url.slice(url.indexOf("/matches/"));
    // Stays pending until the test calls `answer`, so that several requests can be open at once
    // and be answered in another order.
    return new Promise<Response>((answer) => waiting.push({ path, answer }));
  });
  return {
    waiting: () => waiting.map(({ path }) => path),
    answer: (body: unknown, status = 200, at = 0) =>
      act(async () => {
        // Removes the request from the list while answering it; `at` counts from the oldest one
        // still waiting. Throws if there is none.
        waiting.splice(at, 1)[0]!.answer(new Response(JSON.stringify(body), { status }));
        await settle();
      }),
  };
}

async function open() {
  const root = createRoot(document.createElement("div"));
  await act(async () => root.render(<Screen />));
  return () => act(async () => root.unmount());
}

it("loads older matches page by page, and drops a page that a newer list has outdated", async () => {
  const server = createServer();
  sessionToken.set("1|a");
  const close = await open();
  expect(shown).toMatchObject({ matches: null, loading: true, hasMore: false });
  // The cursor contains "&" so that the next request shows whether it is encoded.
  await server.answer({ active: [], finished: finished("a"), nextCursor: "a&" });
  expect(shown).toMatchObject({ loading: false, hasMore: true });

  await act(async () => shown.loadMore());
  expect(server.waiting()).toEqual(["/matches/mine?before=a%26"]);
  await server.answer({}, 500);
  expect(shown).toMatchObject({ moreFailed: true, loadingMore: false, hasMore: true });
  await act(async () => shown.loadMore());
  expect(shown).toMatchObject({ moreFailed: false, loadingMore: true });
  // The row without a `gameId` is left out, and "b" is appended to "a".
  await server.answer({ finished: [{ id: "without a game" }, ...finished("b")], nextCursor: "b" });
  expect(shownIds()).toBe("ab");

  await act(async () => shown.loadMore());
  // Reloads the first page while the older page is still on its way, which leaves two requests
  // open.
  await act(async () => void shown.reload());
  expect(server.waiting()).toEqual(["/matches/mine?before=b", "/matches/mine"]);
  // Position 1 is the reload, so it is answered before the older page. Its cursor "n" replaces
  // "a&", and the pages held for "a&" no longer fit.
  await server.answer({ active: [], finished: finished("n"), nextCursor: "n" }, 200, 1);
  // Arrives late and belongs to the outdated list: "c" must not appear after "n", and `hasMore`
  // comes from the new first page.
  await server.answer({ finished: finished("c") });
  expect([shownIds(), shown.hasMore]).toEqual(["n", true]);
  await close();
});

it("shares one list between screens, but never between players", async () => {
  const server = createServer();
  sessionToken.set("2|b");
  const close = await open();
  await server.answer({ active: [], finished: finished("x") });
  await close();
  // The new screen shows "x" with no request waiting, so the list outlives the screen that loaded
  // it.
  await open();
  expect([shownIds(), shown.hasMore, server.waiting()]).toEqual(["x", false, []]);
  // Without a session the list disappears at once, and nothing is requested.
  await act(async () => void sessionToken.clear());
  expect(shown).toMatchObject({ matches: null, loading: false });
  expect(server.waiting()).toEqual([]);
});

it("suggests the match in which it is the player's turn before newer ones", () => {
  const match = (id: string, myTurn: boolean, startedAt: string | null) => ({
    id,
    myTurn,
    startedAt,
    gameId: "chess",
    rated: true,
    partners: [],
    opponents: [],
  });
  const list = { finished: [], nextCursor: null };
  // "old" began earlier but waits for the player, so it wins. Once it is removed, nobody's turn
  // decides and the start date does.
  const active = [match("old", true, "2026-01-01"), match("new", false, "2026-02-01")];
  expect(primaryActiveMatch({ ...list, active })?.id).toBe("old");
  expect(primaryActiveMatch({ ...list, active: active.slice(1) })?.id).toBe("new");
  expect(primaryActiveMatch({ ...list, active: [] })).toBeNull();
});

it("lists each game once, those with running matches first", () => {
  // The cast is enough because `recentGameIds` reads nothing but `gameId`.
  const of = (...ids: string[]) => ids.map((gameId) => ({ gameId })) as never;
  const matches = {
    active: of("chess", "hokm", "chess"),
    finished: of("dominoes", "ludo", "hex", "morris", "pool"),
    nextCursor: null,
  };
  // The second "chess" is dropped, which leaves seven games; the default limit of 6 cuts off
  // "pool".
  expect(recentGameIds(matches).join()).toBe("chess,hokm,dominoes,ludo,hex,morris");
});
