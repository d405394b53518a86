// @vitest-environment happy-dom
import { act } from "react";
import { createRoot } from "react-dom/client";
import { expect, test, vi } from "vitest";
import { settle } from "../manualClock";
import { sessionToken } from "../session/sessionToken";
import { useSessionToken } from "../session/useSession";
import { getCached, invalidateCached } from "./readCache";
import { type ResourceState, useResource } from "./useResource";

// React expects this flag wherever `act` is used, and warns without it.
Object.assign(globalThis, { IS_REACT_ACT_ENVIRONMENT: true });

/**
 * Requests waiting for a response, oldest first. An empty list proves that no read is open, and
 * `answer` throws if there is none to answer.
 */
const answers: ((response: Response) => void)[] = [];
vi.stubGlobal("fetch", () => new Promise<Response>((resolve) => answers.push(resolve)));
/**
 * Defined outside the component, because a new function in each render would make `useResource`
 * discard its data.
 */
const fetcher = () => getCached<string>("/store");
let shown: ResourceState<string>;

function Screen() {
  shown = useResource(fetcher, { owner: useSessionToken(), cachePath: "/store" });
  return null;
}

const answer = (status: number, data: string | null) =>
  act(async () => {
    answers.shift()!(new Response(JSON.stringify(data), { status }));
    await settle();
  });

async function open() {
  const root = createRoot(document.createElement("div"));
  await act(async () => root.render(<Screen />));
  return root;
}

test("shows cached data first, keeps it after failures, and never shows another session's", async () => {
  sessionToken.set("1|a");
  const first = await open();
  expect(shown).toMatchObject({ data: null, loading: true });
  await answer(200, "Sara's shop");
  // `void` keeps `act` from waiting for the reload, which can't finish before the `answer` below.
  await act(async () => void shown.reload());
  expect(shown).toMatchObject({ data: "Sara's shop", loading: false, refreshing: true });
  await answer(500, null);
  expect(shown).toMatchObject({ data: "Sara's shop", refreshing: false, failed: false });
  await act(async () => first.unmount());

  // The same session finds the earlier data in the cache, still fresh enough that no request
  // starts.
  const second = await open();
  expect(shown).toMatchObject({ data: "Sara's shop", loading: false });
  expect(answers).toHaveLength(0);

  // This reload is still open when the session changes, so two requests wait afterwards: the old
  // session's, then the new one's.
  await act(async () => void shown.reload());
  await act(async () => void sessionToken.set("2|b"));
  expect(shown).toMatchObject({ data: null, loading: true });
  // Goes to the old session's request, so its data must not appear. The 500 below answers the new
  // session's.
  await answer(200, "Sara's new shop");
  expect(shown).toMatchObject({ data: null, loading: true });
  await answer(500, null);
  expect(shown).toMatchObject({ data: null, loading: false, failed: true });
  await act(async () => second.unmount());
});

test("keeps showing a failure until there is newer data", async () => {
  sessionToken.set("4|d");
  const root = await open();
  await answer(500, null);
  // With no data, `failed` is what turns this read into a refresh instead of a first load, so the
  // failure stays visible.
  await act(async () => void shown.reload());
  expect(shown).toMatchObject({ failed: true, loading: false, refreshing: true });
  await answer(200, "Sara's shop");
  expect(shown).toMatchObject({ failed: false, data: "Sara's shop" });
  await act(async () => root.unmount());
});

test("reads again when the connection returns, but only after a failure", async () => {
  sessionToken.set("5|e");
  const online = vi.spyOn(navigator, "onLine", "get");
  const connect = (isOnline: boolean) =>
    act(async () => {
      // Set before the event, so that listeners which read `onLine` see the new state.
      online.mockReturnValue(isOnline);
      window.dispatchEvent(new Event(isOnline ? "online" : "offline"));
    });
  const root = await open();
  await connect(false);
  // The read began online but fails offline, so the retry has to wait for the connection.
  await answer(500, null);
  expect(shown).toMatchObject({ failed: true });
  await connect(true);
  await answer(200, "Sara's shop");
  expect(shown).toMatchObject({ failed: false, data: "Sara's shop" });
  await connect(false);
  await connect(true);
  expect(answers).toHaveLength(0);
  await act(async () => root.unmount());
});

test("doesn't show outdated data again after a change", async () => {
  sessionToken.set("3|c");
  const first = await open();
  // Invalidated while the read is running: the open screen may still show its result, but the next
  // one must not get it from the cache.
  invalidateCached("/store");
  await answer(200, "Before the purchase");
  expect(shown).toMatchObject({ data: "Before the purchase" });
  await act(async () => first.unmount());

  await open();
  expect(shown).toMatchObject({ data: null, loading: true });
  await answer(200, "After the purchase");
  expect(shown).toMatchObject({ data: "After the purchase" });
});

/**
 * One fixed function per list. Guests all have the owner null, so the function is what tells the
 * two lists apart in `useResource`.
 */
const boards = {
  chess: () => getCached<string>("/boards/chess"),
  hex: () => getCached<string>("/boards/hex"),
};

function Board({ game }: { game: keyof typeof boards }) {
  const cachePath = `/boards/${game}`;
  shown = useResource(boards[game], { owner: useSessionToken(), forGuests: true, cachePath });
  return null;
}

test("never shows one list's data for another, even for guests", async () => {
  await act(async () => sessionToken.clear());
  const root = createRoot(document.createElement("div"));
  const pick = (game: keyof typeof boards) => act(async () => root.render(<Board game={game} />));

  await pick("chess");
  await answer(200, "Chess players");
  expect(shown).toMatchObject({ data: "Chess players" });
  await pick("hex");
  expect(shown).toMatchObject({ data: null, loading: true });
  // The chess data comes from the cache without a request, which leaves the hex read as the only
  // one open. Its late answer must not replace the chess data.
  await pick("chess");
  await answer(200, "Hex players");
  expect(shown).toMatchObject({ data: "Chess players" });
  await act(async () => root.unmount());
});
