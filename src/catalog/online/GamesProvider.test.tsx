// @vitest-environment happy-dom
import { act, type ReactNode } from "react";
import { createRoot } from "react-dom/client";
import { afterEach, beforeEach, expect, it, vi } from "vitest";
import { ConnectivityContext } from "@/core/connection/connectivityContext";
import { invalidateCached, putCached } from "@/core/requests/readCache";
import { sessionToken } from "@/core/session/sessionToken";
import { GamesProvider } from "./GamesProvider";
import { type GamesState, useGames } from "./useGames";

/** The read cache takes its clock when it is imported, so the clock is replaced before. */
const clock = vi.hoisted(() => {
  // Tests only add to this and nothing resets it, so time never jumps back between them.
  const ahead = { ms: 0 };
  // Keeps the real function, because the replacement would otherwise call itself without end.
  const { now } = Date;
  Date.now = () => now() + ahead.ms;
  return ahead;
});

const answers = vi.fn<() => Promise<Response>>();
let games: GamesState;
let unmount = () => {};

const listOf = (...ids: string[]) => ({ games: ids.map((id) => ({ id, modes: [] })) });
const ids = () => games.profiles.map((game) => game.id);

/**
 * Copies the context value out on each render, so tests can read the latest state from `games`.
 */
function Probe() {
  games = useGames();
  return null;
}

/**
 * Mounts the provider and returns a function that renders the same tree with another offline
 * state, which keeps the provider's state and refs.
 */
async function show(offline = false) {
  const root = createRoot(document.createElement("div"));
  const under = (state: boolean): ReactNode => (
    <ConnectivityContext value={{ offline: state, probing: false, retry() {} }}>
      <GamesProvider>
        <Probe />
      </GamesProvider>
    </ConnectivityContext>
  );
  unmount = () => act(() => root.unmount());
  await act(async () => root.render(under(offline)));
  return (next: boolean) => act(async () => root.render(under(next)));
}

beforeEach(() => {
  vi.stubGlobal("IS_REACT_ACT_ENVIRONMENT", true);
  vi.stubGlobal("fetch", answers);
});

// Unmounts first, so that clearing the cache and the session does not reach a provider that is
// still mounted.
afterEach(() => {
  unmount();
  answers.mockReset();
  invalidateCached(() => true);
  sessionToken.clear();
  vi.unstubAllGlobals();
});

it("uses a recent list without a request, and shows an older one while reloading", async () => {
  putCached("/games", listOf("chess"));
  // After 20 seconds the copy still counts as fresh; the second step makes it 40 seconds old,
  // which is too old to skip the request but still good enough to show.
  clock.ms += 20_000;
  await show();
  expect(ids()).toEqual(["chess"]);
  expect(answers).not.toHaveBeenCalled();
  unmount();

  clock.ms += 20_000;
  // A promise that never settles holds the provider in its refreshing state.
  answers.mockReturnValue(new Promise(() => {}));
  await show();
  expect(games).toMatchObject({ refreshing: true, loading: false });
  expect(ids()).toEqual(["chess"]);
});

it("drops the response to an earlier session's request", async () => {
  let answerFirst = (_: Response) => {};
  answers.mockReturnValueOnce(new Promise((resolve) => (answerFirst = resolve)));
  await show();
  expect(games.loading).toBe(true);

  // Must be set before the token changes, because the change itself starts the second request.
  answers.mockResolvedValueOnce(Response.json(listOf("hex")));
  await act(async () => void sessionToken.set("7|secret"));
  // The first session's answer arrives last and must not replace "hex".
  await act(async () => answerFirst(Response.json(listOf("chess"))));
  expect(ids()).toEqual(["hex"]);
});

it("reloads when the connection returns", async () => {
  const setOffline = await show(true);
  expect(answers).not.toHaveBeenCalled();
  // The second id is not in the client's catalog, so readGameProfiles skips it.
  answers.mockResolvedValue(Response.json(listOf("hex", "a-game-of-tomorrow")));
  await setOffline(false);
  // Waits for one timer turn, so that the response can be read and put into state.
  await act(() => new Promise((resolve) => setTimeout(resolve)));
  expect(ids()).toEqual(["hex"]);
  expect(games).toMatchObject({ loading: false, failed: false });
});
