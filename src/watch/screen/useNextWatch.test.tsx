// @vitest-environment happy-dom
import { act } from "react";
import { createRoot } from "react-dom/client";
import { afterEach, expect, it, vi } from "vitest";
import { GamesContext, type GamesState } from "@/catalog/online/useGames";
import { settle } from "@/core/manualClock";
import { useNextWatch } from "./useNextWatch";
import type { WatchPhase } from "./watchedMatch";

// React warns about `act` unless this global flag says that the environment supports it.
Object.assign(globalThis, { IS_REACT_ACT_ENVIRONMENT: true });
afterEach(() => vi.unstubAllGlobals());

/**
 * Holds the result of the latest render, so that the test can read it outside React.
 */
let next: string | undefined;
function Screen({ phase }: { phase: WatchPhase }) {
  next = useNextWatch("shown", null, phase)?.matchId;
  return null;
}

it("keeps the next match if a request fails, except after watching was closed", async () => {
  // With an empty `byId` the hook wouldn't search at all.
  const games = { byId: new Map([["chess", {}]]) } as unknown as GamesState;
  let listed = [{ matchId: "other", gameId: "chess" }];
  vi.stubGlobal("fetch", async () => new Response(JSON.stringify({ matches: listed })));
  const root = createRoot(document.createElement("div"));
  const nextIn = async (phase: WatchPhase) => {
    await act(async () => {
      root.render(
        <GamesContext value={games}>
          <Screen phase={phase} />
        </GamesContext>,
      );
      await settle();
    });
    return next;
  };
  expect(await nextIn("live")).toBe("other");
  listed = [];
  // The new phase starts a search at once, without waiting for the timer, and its empty answer
  // doesn't replace `other`.
  expect(await nextIn("ended")).toBe("other");
  // In this phase the hook accepts null, which `?.` turns into undefined.
  expect(await nextIn("closed")).toBeUndefined();
  await act(async () => root.unmount());
});
